import './bill'
import './capsule'
import './certificate'
import './memberCard'

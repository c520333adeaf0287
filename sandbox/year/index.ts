import './bill'
import './capsule'
import './certificate'

import './bill'
import './capsule'

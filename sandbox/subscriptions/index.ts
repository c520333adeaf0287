import './choice'
import './places'

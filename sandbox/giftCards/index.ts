import './buying'
import './giving'

import './bill'

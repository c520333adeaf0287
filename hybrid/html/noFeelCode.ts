import { createApp } from 'vue'
import NoFeelCode from './NoFeelCode.vue'
import '@/styles/base.css'

createApp(NoFeelCode).mount('#app')

import type { Component } from 'vue'
import type { Route } from './pageTable'
import Home from './pages/index/index/index.vue'
import { HOME } from './pageTable'

const built = import.meta.glob<{ default: Component }>(['./pages/**/[a-z]*.vue', './package*/pages/**/[a-z]*.vue', '!./pages/index/index/index.vue'])

/** A page's screen lies in the folder of its route. Nearly every start shows the home tab, so that one comes with the app. */
export function screenOf(route: Route): Component | Promise<Component> {
  if (route === HOME) return Home
  const load = built[`./${route}.vue`] ?? (() => import('./pages/NotBuilt.vue'))
  return load().then(module => module.default)
}

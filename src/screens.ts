import type { Component } from 'vue'
import type { Route } from './pageTable'
import Home from './pages/index/index/index.vue'
import { HOME } from './pageTable'

/** The screen of a page, found by its route. The home tab is part of the app's main code, since nearly every start needs it. */
export function screenOf(route: Route): Component | Promise<Component> {
  return route === HOME ? Home : load(route)
}

async function load(route: Route): Promise<Component> {
  // many links lead there, and its code needn't wait for the list of all pages
  if (route === 'packageOrder/pages/goodsList/goodsList') return (await import('./packageOrder/pages/goodsList/goodsList.vue')).default
  const { built } = await import('./builtScreens')
  return (await built[`./${route}.vue`]!()).default
}

import type { Component } from 'vue'
import type { Route } from './pageTable'
import Home from './pages/index/index/index.vue'
import { HOME } from './pageTable'

/** A page's screen lies in the folder of its route. Nearly every start shows the home tab, so that one comes with the app. */
export function screenOf(route: Route): Component | Promise<Component> {
  return route === HOME ? Home : load(route)
}

async function load(route: Route): Promise<Component> {
  const { built } = await import('./builtScreens')
  return (await built[`./${route}.vue`]!()).default
}

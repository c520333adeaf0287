import type { Component } from 'vue'
import type { Route } from './pageTable'
import Home from './pages/index/index/index.vue'
import { HOME } from './pageTable'

/** The screen of a page, found by its route. The home tab is part of the app's main code, since nearly every start needs it. */
export function screenOf(route: Route): Component | Promise<Component> {
  return route === HOME ? Home : load(route)
}

async function load(route: Route): Promise<Component> {
  const { built } = await import('./builtScreens')
  return (await built[`./${route}.vue`]!()).default
}

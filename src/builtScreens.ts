import type { Component } from 'vue'

/** The code of every page, each fetched when it is asked for. A chunk of its own: it names all of them. */
export const built = import.meta.glob<{ default: Component }>(['./pages/**/[a-z]*.vue', './package*/pages/**/[a-z]*.vue', '!./pages/index/index/index.vue'])

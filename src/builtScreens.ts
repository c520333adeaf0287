import type { Component } from 'vue'

/** The screens of all pages, each loaded when needed. In a file of its own, since the list is long. */
export const built = import.meta.glob<{ default: Component }>(['./pages/**/[a-z]*.vue', './package*/pages/**/[a-z]*.vue', '!./pages/index/index/index.vue'])

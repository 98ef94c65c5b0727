import type { Component } from 'vue'

/**
 * Every screen but the home tab, by its file. The names of all their files make a long list, which the first view does
 * without. A screen's file is its route; files that begin with a capital are parts of a screen.
 */
export const screens = import.meta.glob<{ default: Component }>(['./pages/**/*.vue', './page-*/**/*.vue', '!./pages/index/index.vue', '!./**/[A-Z]*.vue'])

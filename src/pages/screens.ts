import type { Component } from 'vue'

/** The screens of this folder, by file. The home tab is missing, because it is part of the main bundle. */
export default import.meta.glob<{ default: Component }>(['./**/*.vue', '!./index/index.vue', '!./**/[A-Z]*.vue'])

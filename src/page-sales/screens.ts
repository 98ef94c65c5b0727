import type { Component } from 'vue'

/** The screens of this folder, by file. */
export default import.meta.glob<{ default: Component }>(['./**/*.vue', '!./**/[A-Z]*.vue'])

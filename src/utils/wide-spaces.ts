/** Keeps several spaces in a row, which HTML would collapse, except in front of a tag. */
export const withWideSpaces = (html: string) =>
  html.replace(
    /(^|\S)( {2,})(?=[^\s<])(?![^<]*>)/g,
    (_all, before: string, spaces: string) => before + '\u2003'.repeat(spaces.length)
  )

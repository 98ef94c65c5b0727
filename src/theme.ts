import { computed } from 'vue'
import { state } from './store'

/** The service's colours as CSS variables. `app.css` has the defaults until they are loaded. */
export const themeVariables = computed(() => {
  const colours = {
    '--master': state.MasterColor,
    '--button': state.ButtonColor,
    '--button-aa': state.ButtonAAColor,
    '--button-ab': state.ButtonABColor,
    '--button-ba': state.ButtonBAColor,
    '--button-bb': state.ButtonBBColor,
    // three numbers, so that each place can add its own opacity
    '--tag-rgb': state.TagBackgroundColor
  }
  return {
    ...Object.fromEntries(Object.entries(colours).filter(([, colour]) => colour)),
    // Many web views also cover the strip behind the phone's status bar.
    '--status-bar': `max(${state.statusBarHeight}px, env(safe-area-inset-top))`,
    '--top-safe': 'calc(44px + var(--status-bar))'
  }
})

/** Returns a campaign's colour as CSS variables, for the campaign's screens and popups. */
export const campaignColours = (colour: string) => ({
  '--master': colour,
  '--button-aa': colour,
  '--button-ab': colour,
  '--tag': `${colour}1a`
})

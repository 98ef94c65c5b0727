import { computed } from 'vue'
import { state } from './store'

/** The service's colours as CSS variables. Until they have arrived, those of app.css hold. */
export const themeVariables = computed(() => {
  const colours = {
    '--master': state.MasterColor,
    '--button': state.ButtonColor,
    '--button-aa': state.ButtonAAColor,
    '--button-ab': state.ButtonABColor,
    '--button-ba': state.ButtonBAColor,
    '--button-bb': state.ButtonBBColor,
    // three numbers, so that each place can take it as strong as it needs
    '--tag-rgb': state.TagBackgroundColor
  }
  return {
    ...Object.fromEntries(Object.entries(colours).filter(([, colour]) => colour)),
    '--status-bar': `${state.statusBarHeight}px`,
    '--top-safe': `${state.topSafeHeight || 44}px`
  }
})

/** A campaign's colour as CSS variables, for a screen or popup that belongs to the campaign. */
export const campaignColours = (colour: string) => ({
  '--master': colour,
  '--button-aa': colour,
  '--button-ab': colour,
  '--tag': `${colour}1a`
})

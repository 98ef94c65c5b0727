import { createApp } from 'vue'
import Sheet from './Sheet.vue'

/** A question of the simulated phone to the developer. */
export interface Question {
  title: string
  lines?: string[]
  picture?: string
  /** a phone number, which can be edited */
  number?: string
  /** must be ticked before the first button works */
  consent?: string
}

/** Shows the question and returns the value of the chosen button, and the number. */
export function ask<Value>(
  question: Question,
  choices: Record<string, Value>
): Promise<{ choice: Value; number: string }> {
  return new Promise(resolve => {
    const place = document.querySelector('.app')!.appendChild(document.createElement('div'))
    const sheet = createApp(Sheet, {
      question,
      choices: Object.keys(choices),
      onAnswer: (name: string, number: string) => {
        sheet.unmount()
        place.remove()
        resolve({ choice: choices[name]!, number })
      }
    })
    sheet.mount(place)
  })
}

import { createApp } from 'vue'
import Sheet from './Sheet.vue'

/** What the simulated phone asks the person who plays it. */
export interface Question {
  title: string
  lines?: string[]
  picture?: string
  /** a phone number that he may change */
  number?: string
  /** to be ticked before the first choice */
  consent?: string
}

/** Completes with the value of the chosen button, and with the number. */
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

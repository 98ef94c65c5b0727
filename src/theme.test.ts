import { expect, test } from 'vitest'
import { openApp } from '../test/app'

test('theme: a coupon uses the master colour on a tint of the tag colour', async () => {
  const app = await openApp('/page-mall/coupon-center/coupon-center', {
    as: 'farmer',
    answers: {
      'quelmora.systemversion.theme.get': {
        reply: {
          Data: {
            Config: { BusinessName: 'verdaqo' },
            ThemeInfo: {
              ThemeImageVisitPath: 'src',
              ThemeImagePath: 'theme',
              ThemeConfigMap: { MasterColor: '#0B5CAD', TagBackgroundColor: '11,92,173' }
            }
          }
        }
      }
    }
  })
  const value = app.screen.getByRole('listitem').filter({ hasText: '立即领取' }).locator('.value').first()
  const colours = () =>
    value.evaluate(element => {
      const { color, backgroundColor } = getComputedStyle(element)
      return [color, backgroundColor]
    })
  await expect.poll(colours).toEqual(['rgb(11, 92, 173)', 'rgba(11, 92, 173, 0.1)'])
})

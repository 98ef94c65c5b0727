/*
 * Works out a fertiliser mix from raw materials and draws a poster of a mix. The two answers share
 * no state: the poster prints the weights that the request brings and does not calculate them
 * again.
 */
import { getBlendPoster, solveBlend } from '../../src/api/farm/calculator'
import { answer, refuse } from '../host/answer'
import { sheet } from '../pictures/makers'

/**
 * Returns how many kilograms of each material give 100 kg with the `target` shares, or come closest to it. Adjusts one
 * weight after the other, in many rounds.
 */
function blend(target: number[], materials: number[][]): number[] {
  const weights = materials.map(() => 0)
  // Counted in percent times kilograms: a target of 20% in 100 kg starts at 2000, and a material
  // with 46% alone closes that with 2000 / 46 = 43.5 kg.
  const missing = target.map(share => share * 100)
  for (let round = 0; round < 20000; round++) {
    materials.forEach((contents, index) => {
      const square = contents.reduce((sum, share) => sum + share * share, 0)
      // A material without any nutrient would cause a division by zero; it keeps weight 0.
      if (!square) return
      // The lower bound stops a weight from falling below 0.
      const step = Math.max(
        -weights[index]!,
        contents.reduce((sum, share, place) => sum + share * missing[place]!, 0) / square
      )
      weights[index]! += step
      contents.forEach((share, place) => {
        missing[place]! -= share * step
      })
    })
  }
  // A gap of 10 is 0.1 percentage points in 100 kg.
  if (missing.some(share => Math.abs(share) > 10)) throw refuse('所选原料配不出这个比例，请更换或增加原料')
  if (weights.reduce((sum, weight) => sum + weight, 0) > 100.05) throw refuse('所选原料含量太低，配不出这么高的比例')
  return weights
}

answer(solveBlend, ({ TargetContentList, MaterialList }) => {
  const weights = blend(
    TargetContentList.map(Number),
    MaterialList.map(({ ContentList }) => ContentList.map(Number))
  )
  return {
    MaterialList: MaterialList.map(({ MaterialName }, index) => ({ MaterialName, Weight: weights[index]!.toFixed(1) }))
  }
})

const escaped = (text: unknown) => String(text).replace(/[<>&|]/g, sign => `&#${sign.charCodeAt(0)};`)

answer(getBlendPoster, ({ Nitrogen, Phosphorus, Potassium, RawList }, { world }) => {
  const ImagePath = `upload/${world.files.size + 1}.svg`
  const lines = [
    `氮 ${Nitrogen}% 磷 ${Phosphorus}% 钾 ${Potassium}%`,
    ...RawList.map(({ RawKey, RawVal }) => `${RawKey} ${RawVal} kg`),
    '每100公斤用量，其余加水或填料'
  ]
  world.files.set(ImagePath, {
    type: 'image/svg+xml',
    bytes: Buffer.from(sheet('大量元素配比方案', lines.map(escaped))())
  })
  return { ImagePath }
})

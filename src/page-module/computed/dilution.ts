/** An input field. `missing` is the message if it is empty. */
interface DilutionField {
  label: string
  hint: string
  missing: string
}
interface DilutionForm {
  fields: DilutionField[]
  result: string
  compute: (...values: number[]) => number
}

const field = (label: string, name: string, missing = `请输入${name}`): DilutionField => ({
  label,
  hint: `点击输入${name}`,
  missing
})
const ppm = field('PPM(百万分之一)', '目标PPM')
const times = field('稀释倍数(倍)', '稀释倍数')
const water = field('兑水量(升)', '兑水量')
const used = field('用药量(毫升或克)', '用药量', '输入用药量')
const knownFields = [field('已知用药量(毫升或克)', '已知用药量'), field('已知兑水量(升)', '已知兑水量')]

/** The forms by kind (1 to 3) and direction (1: how much pesticide, 2: how much water). Water is in litres, pesticide in millilitres or grams. */
export const forms: Record<number, Record<number, DilutionForm>> = {
  1: {
    1: {
      fields: [ppm, field('药剂含量(%)', '药剂含量'), water],
      result: '用药量(毫升或克)',
      compute: (target, content, litres) => (1000 * litres! * target!) / (10000 * content!)
    },
    // Up to 100-fold the pesticide counts as part of the mixture. The factor allows for rounding errors at exactly 100-fold.
    2: {
      fields: [ppm, field('药剂含量(%)', '药剂含量', '输入制剂含量'), used],
      result: '兑水量(升)',
      compute: (target, content, dose) =>
        ((dose! / 1000) * (content! * 10000 - (content! * 100 <= target! * (1 + 1e-9) ? target! : 0))) / target!
    }
  },
  2: {
    1: { fields: [times, water], result: '用药量(毫升或克)', compute: (fold, litres) => (litres! / fold!) * 1000 },
    2: {
      fields: [times, used],
      result: '兑水量(升)',
      compute: (fold, dose) => (dose! / 1000) * (fold! <= 100 ? fold! - 1 : fold!)
    }
  },
  3: {
    1: {
      fields: [...knownFields, field('目标兑水量(升)', '目标兑水量')],
      result: '目标用药量(毫升或克)',
      compute: (dose, litres, target) => (target! / litres!) * dose!
    },
    2: {
      fields: [...knownFields, field('目标用药量(毫升或克)', '目标用药量')],
      result: '目标兑水量(升)',
      compute: (dose, litres, target) => (target! / dose!) * litres!
    }
  }
}

/** Returns a result with at most one decimal, or "0.0" if there is none because of a division by zero. */
export function resultText(value: number): string {
  if (!Number.isFinite(value)) return '0.0'
  // The factor rounds up a half that is computed as slightly less.
  const tenths = Math.round(Math.abs(value) * 10 * (1 + Number.EPSILON * 4))
  return tenths ? String((Math.sign(value) * tenths) / 10) : '0.0'
}

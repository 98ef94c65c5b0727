import { green, orange, red } from '../draw'
import { disc, sheet, stamp, type Drawing } from '../makers'

export default {
  invoice_wait: stamp('待开票', orange),
  invoice_already: stamp('已开票', green),
  invoiced: stamp('已开票', green),
  notinvoiced: stamp('未开票', orange),
  waitImg: disc('clock', orange),
  alreadyImg: disc('check', green),
  invoice_sheet: sheet('电子发票（普通发票）', ['购买方：王大山', '项目：农资 × 1', '金额：¥ 128.00', '税额：¥ 0.00', '价税合计：壹佰贰拾捌元整'], red)
} satisfies Record<string, Drawing>

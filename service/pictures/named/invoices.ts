import { green, orange, red } from '../draw'
import { disc, sheet, stamp, type Drawing } from '../makers'

export default {
  invoice_wait: stamp('待开票', orange),
  invoice_already: stamp('已开票', green),
  invoiced: stamp('已开票', green),
  notinvoiced: stamp('未开票', orange),
  waitImg: disc('clock', orange),
  alreadyImg: disc('check', green),
  invoice_sheet: sheet(
    '电子发票（普通发票）',
    ['购买方：王大山', '项目：农资 × 1', '金额：¥ 128.00', '税额：¥ 0.00', '价税合计：壹佰贰拾捌元整'],
    red
  ),
  business_license: sheet(
    '营业执照',
    ['名称：寿光市三元朱果蔬专业合作社', '类型：农民专业合作社', '住所：山东省寿光市孙家集街道三元朱村'],
    red
  ),
  bank_permit: sheet('开户许可证', ['存款人：寿光市三元朱果蔬专业合作社', '开户银行：寿光农商银行孙家集支行'], red)
} satisfies Record<string, Drawing>

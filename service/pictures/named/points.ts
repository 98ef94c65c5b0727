import { emoji, glyph, gold, green, leaf, orange, red, sky, svg, teal, text, violet, white } from '../draw'
import { art, ground, hills, line, rank, tile, wide, type Drawing } from '../makers'

export default {
  account_bg: ground(702, 300, ['#1E9E4A', '#6CC787'], hills(702, 300), 'across'),
  bg_question: line('circle-question-mark', white),
  member_rank1: rank('#8B9198', 'seedling'),
  member_rank2: rank('#95AED5', 'herb'),
  member_rank3: rank('#F69127', 'sunflower'),
  member_rank4: rank('#80B1F4', 'wheat'),
  member_rank5: rank('#A487F0', 'trophy'),
  member_rank6: rank('#E4B692', 'crown'),
  rank_badge1: art('seedling'),
  rank_badge2: art('herb'),
  rank_badge3: art('sunflower'),
  rank_badge4: art('wheat'),
  rank_badge5: art('trophy'),
  rank_badge6: art('crown'),
  rank_icon1: tile('bell-plus', green),
  rank_icon2: tile('sprout', leaf),
  rank_icon3: tile('user-round-pen', sky),
  rank_icon4: tile('map-pin', red),
  rank_icon5: tile('send', orange),
  rank_icon7: tile('star', gold),
  rank_icon8: tile('users-round', violet),
  rank_icon9: tile('notebook-pen', teal),
  rank_icon10: tile('user-round-plus', red),
  rank_rules: () =>
    svg(
      702,
      110,
      `<rect width="702" height="110" rx="20" fill="#FFF3DF"/>${emoji('scroll', 24, 20, 70)}${text('等级规则', 114, 52, 32, '#8A5A1E', 'start')}${text('看看怎样升级、有什么权益', 114, 88, 23, '#B58A52', 'start', 400)}${glyph('chevron-right', 636, 35, 40, '#B58A52')}`
    ),
  invite_bgimg: wide(750, 420, '邀请好友', '一起种好田，各得积分', 'party-popper', green),
  invite_share: wide(220, 180, '农技分享', '', 'seedling', leaf),
  invite_diary: wide(220, 180, '种植日记', '', 'notebook-with-decorative-cover', teal),
  invite_consult: wide(220, 180, '专家咨询', '', 'man-teacher-light', orange),
  invite_chat: wide(220, 180, '交流群', '', 'speech-balloon', sky),
  invite_calculator: wide(220, 180, '计算器', '', 'abacus', violet)
} satisfies Record<string, Drawing>

/*
 * Holds the conversation data of the crop groups: who they are, what was said in them earlier and
 * today, and phrases for new chatter. A message is written as a `Line`, mostly through the helpers
 * `text` and `picture`, while audio, video and cards are spelled out as objects. The key in
 * `newestTalk` is the `ChatGroupID` of the group. Groups 4 to 6 have no entry there, so looking
 * them up gives undefined and a reader has to allow for that.
 */
import type { MessageBody } from '../../src/api/chat/message'

/** The crop groups. In groups with an odd id an admin approves new members; the other groups admit everybody. */
export const groupSeeds = [
  {
    ChatGroupID: 1,
    GroupName: '寿光番茄交流群',
    CategoryID: 101,
    size: 286,
    GroupNotice: '欢迎各位农友！请勿发布广告。提问时带上照片、地点和最近一次用药，老师每天上午九点答疑。'
  },
  {
    ChatGroupID: 2,
    GroupName: '黄瓜种植技术群',
    CategoryID: 102,
    size: 158,
    GroupNotice: '专聊黄瓜：育苗、落蔓、霜霉病。'
  },
  { ChatGroupID: 3, GroupName: '设施蔬菜交流群', CategoryID: 103, size: 93, GroupNotice: '大棚种菜的都来聊聊。' },
  { ChatGroupID: 4, GroupName: '西瓜高产交流群', CategoryID: 302, size: 67, GroupNotice: '' },
  {
    ChatGroupID: 5,
    GroupName: '水稻种植交流群',
    CategoryID: 402,
    size: 74,
    GroupNotice: '育秧、插秧、防稻瘟病，都可以问。'
  },
  { ChatGroupID: 6, GroupName: '柑橘果农交流群', CategoryID: 203, size: 112, GroupNotice: '控梢、保果、防冻都来聊。' }
]

/**
 * `by` holds a nickname, not a `MemberID`. Each name used here also occurs as a `Nickname` in
 * members.ts, so renaming a member there means changing the lines here too. `seconds` is given for
 * audio and video lines only.
 */
export type Line = { by: string; seconds?: number } & Pick<MessageBody, 'format' | 'body'> & Partial<MessageBody>
/**
 * This helper and the next are constants that the arrays below call while the module loads, so
 * they have to stay above them.
 */
const text = (by: string, body: string): Line => ({ by, format: 'text', body })
/**
 * Here `body` is the path of the image instead of words.
 */
const picture = (by: string, body: string): Line => ({ by, format: 'picture', body })

/** The older messages of the tomato group, which are repeated every week. */
export const olderWeek: Line[] = [
  text('孙长河', '早上好，今天棚里又是一层露水。'),
  text('刘桂芳', '我家番茄第二穗果开始转色了，给大家看看。'),
  picture('刘桂芳', 'photo/tomato-2.jpg'),
  text('马小军', '长得真好！用的什么肥？'),
  text('刘桂芳', '高钾水溶肥，七天一次，别浇太大。'),
  text('李春梅', '我的叶子往上卷，是缺水还是病毒病？'),
  picture('李春梅', 'photo/tomato-5.jpg'),
  { by: '陈老师', format: 'audio', body: 'audio/voice-2.mp3', seconds: 12 },
  text('陈老师', '中午温度高，卷叶是自我保护。傍晚能展开就不是病，注意遮阳。'),
  text('何青山', '学到了，谢谢陈老师。'),
  { by: '张铁柱', format: 'video', body: 'video/field-1.webm', ThumbImagePath: 'photo/tomato-3.jpg', seconds: 6 },
  text('冯彩霞', '这水带装得整齐，一亩地花多少钱？'),
  text('张铁柱', '材料三百多，自己装的。'),
  { by: '陈老师', format: 'card', body: '' },
  text('宋玉兰', '这个我家用过，补钾挺快。'),
  text('王大山', '今天市场番茄两块八一斤，比昨天涨了两毛。'),
  picture('王大山', 'photo/market-1.jpg')
]

/** Today's messages, by group. */
export const newestTalk: Record<number, Line[]> = {
  1: [
    text('孙长河', '预报说后天降温，大家晚上早点盖棉被。'),
    text('刘桂芳', '收到，今天就把风口关小。'),
    text('马小军', '地膜下面有点返潮，要不要揭？'),
    text('何青山', '先别揭，揭了地温掉得快。'),
    text('冯彩霞', '@陈老师 灰霉病刚冒头，先打药还是先通风？'),
    picture('冯彩霞', 'photo/disease-2.jpg'),
    text('宋玉兰', '我都是先通风，再摘病叶。'),
    text('张铁柱', '@王大山 你家那个收番茄的电话还有吗？'),
    picture('张铁柱', 'photo/tomato-7.jpg'),
    text('刘桂芳', '我也想要一个。'),
    text('孙长河', '今年价钱比去年强。'),
    text('李春梅', '陈老师，叶子背面有白毛是什么病？')
  ],
  2: [
    text('刘桂芳', '黄瓜弯的多，是不是缺肥？'),
    text('马小军', '多半是水没跟上。'),
    { by: '张铁柱', format: 'audio', body: 'audio/voice-2.mp3', seconds: 12 }
  ],
  3: [text('何青山', '辣椒落花怎么办？'), picture('吴满仓', 'photo/pepper-1.jpg')]
}

/** Messages that arrive in an opened group while one of its farmers has the app open. */
export const chatter = [
  '刚从棚里回来，今天长势不错。',
  '有没有一起拼车去农资市场的？',
  '晚上好像要起风，棚膜压好。',
  '大家今天浇水了没？',
  '照片里这个虫我家也有，粘虫板挺管用。'
]

/*
 * Turns compact, handwritten rows into posts and comments in the form that replies need. Each row
 * passes through two separate mappings: `posts` takes its fields and has `contentOf` split the
 * body into content items, while `comments` flattens its discussion into one list. The two are
 * linked only by the `PostID`, which both compute from the position of the row. Inserting or
 * moving a row therefore renumbers the posts after it, together with their comments. All this
 * happens once, when the module loads, so a malformed row fails at once and not on a request.
 */
import type { PostContentItem } from '../../src/api/posts/post'
import { media } from '../pictures/media'

/**
 * All fields but three are optional, yet each row also needs at least one photo, because `posts`
 * takes the cover from `photos[0]` without a check.
 */
interface Row {
  /** id of the author */
  by: number
  /**
   * Becomes the `CategoryID` of the post, from the same numbering as the crops that teachers serve
   * in members.ts.
   */
  crop: number
  /**
   * Without it the post gets an empty title, as the short posts about wheat or peanuts do.
   */
  title?: string
  /**
   * Without it an ordinary post has no text item at all, instead of an empty one. It is ignored
   * when `html` is set.
   */
  text?: string
  /** photos by subject, number and size; the first one is the cover */
  photos?: string[]
  /**
   * The first photo becomes its cover and also supplies its width and height, so the two should
   * have the same proportions. In the rows below, field-1 goes with 360x640 and field-2 with
   * 640x360.
   */
  video?: 'field-1.webm' | 'field-2.webm'
  /**
   * Takes precedence over `video`, `isLesson` and `isRead` when the content is built, so those
   * would add no items to a post with a voice.
   */
  voice?: 'voice-1.mp3' | 'voice-2.mp3'
  /** the text can be listened to */
  isRead?: boolean
  /** the body of an article, instead of text and photos */
  html?: string
  /** a teacher's lesson with a video and a recording */
  isLesson?: boolean
  /**
   * Independent of `isLesson`: a plain post with text or voice can be marked too, and the mark
   * doesn't change the content items.
   */
  isKnowledge?: boolean
  /** hours since it was published */
  hours: number
  /**
   * The number of likes at the start; 0 if missing.
   */
  likes?: number
  favorites?: number
  /** 11: featured; 21 to 23: pinned */
  rank?: number
  /** products that the author recommends, by the beginning of their names */
  goods?: string[]
  /** 1: under review; 2: approved (if missing); 3: rejected for `reason` */
  status?: 1 | 2 | 3
  /**
   * Copied whatever the status is, so it belongs only in rows with status 3.
   */
  reason?: string
  /**
   * Their order matters: the position of a comment determines both its id and its age.
   */
  comments?: CommentRow[]
}
/**
 * The values are told apart by position, so `likes` has to be written, even as 0, before any
 * replies. Replies have no likes of their own and cannot be nested. A comment can take at most
 * nine of them, since its ids advance in steps of ten.
 */
type CommentRow = [by: number, text: string, likes?: number, replies?: [by: number, text: string][]]

/**
 * Ages are counted in hours, so `6 * day + 5` is 149. The older lessons are spaced a day apart
 * from `9 * day`: the first is 216 hours old and the eleventh 456.
 */
const day = 24
/**
 * Used as the replies to a single comment, with the authors 1201 to 1208 in turn. Its eight
 * entries are close to the limit of nine replies.
 */
const shortDiscussion = [
  '记下了。',
  '老师，硝酸钙行不行？',
  '我用的就是硝酸钙，管用。',
  '几天喷一次？',
  '一周一次，避开中午。',
  '叶面喷还是冲施？',
  '两样一起来。',
  '谢谢各位！'
]
/**
 * Top-level comments without replies. With 24 texts and `place % 12`, members 1201 to 1212 speak
 * twice each, in the same order; the likes run from 0 to 4 and start again. Text 13, at place 12,
 * is by 1201 again and has 2 likes.
 */
const longDiscussion = [
  '我家也有这个毛病，明天就去买钙肥。',
  '滴灌多少钱一亩？',
  '水管住了，病就少一半。',
  '学习了。',
  '我这边是沙土地，三天就得浇一次。',
  '大棚里湿度多少合适？',
  '已经烂了的果要不要摘掉？',
  '赶紧摘，留着白耗养分。',
  '写得实在，比看书管用。',
  '去年我丢了两千斤，早看到就好了。',
  '品种也有关系，大果的更容易得。',
  '请问用的什么牌子的钙？',
  '我用的糖醇钙，吸收快。',
  '蘸花的时候也能加一点。',
  '我去年也是果脐发黑，一开始当成炭疽病治，连着打了三遍药都不见好，后来才知道是缺钙。',
  '收藏了。',
  '铵态氮别用多了，和钙抢路。',
  '这个要顶！',
  '甜椒也这样，一个道理。',
  '土壤太咸也会。',
  '老师还讲过，根不好什么都白搭。',
  '给根浇点腐植酸。',
  '谢谢分享。',
  '祝丰收！'
].map((text, place): CommentRow => [1201 + (place % 12), text, place % 5])
/** Older lessons, newest first. */
const lessons: [by: number, crop: number, title: string, text: string, photo: string][] = [
  [
    2001,
    101,
    '番茄整枝打杈，留几个穗最划算',
    '早熟品种留三到四穗，越冬茬留六到八穗。杈子长到五厘米再打，选晴天上午，伤口干得快。',
    'tomato-3-360x640'
  ],
  [2002, 203, '柑橘控梢保果的三个时间点', '春梢抹掉三分之一，夏梢全抹，秋梢统一放。', 'citrus-1-640x360'],
  [
    2001,
    103,
    '辣椒育苗，温度比肥料重要',
    '出苗前保持二十八度，出苗后降到二十二度，夜里不低于十五度。',
    'pepper-2-360x640'
  ],
  [2002, 202, '葡萄疏花疏果一次讲透', '一根结果枝留一串，一串留六十到八十粒，先剪肩、再剪尖。', 'grape-2-640x360'],
  [
    2001,
    102,
    '黄瓜霜霉病，看背面就知道',
    '早上看叶子背面，有灰黑色的霉层就是它。先降湿度，再用药。',
    'cucumber-2-360x640'
  ],
  [2002, 201, '苹果套袋前的最后一遍药', '套袋前一到两天打完，药液干透再套，别用乳油。', 'apple-3-640x360'],
  [2001, 301, '草莓匍匐茎什么时候摘', '结果期见一根摘一根，育苗的另外留母株。', 'strawberry-3-360x640'],
  [2002, 206, '樱桃裂果怎么防', '转色以后水要少量多次，下雨前拉好避雨棚，果面补两遍钙。', 'cherry-1-640x360'],
  [2001, 104, '茄子不着色，多半是缺光', '把挡住果子的老叶摘掉，棚膜擦干净，三五天就能看出来。', 'eggplant-1-360x640'],
  [2002, 201, '果园生草，草留多高', '长到四十厘米就割，留十厘米，割下的草盖在树盘上。', 'apple-4-640x360'],
  [2001, 101, '秋茬番茄定植后的头十天', '头三天遮阴，第五天浇缓苗水，第十天中耕，别急着追肥。', 'tomato-5-360x640']
]

/** The posts of farmers and teachers, oldest first, followed by the older `lessons`. */
const rows: Row[] = [
  {
    by: 1001,
    crop: 101,
    title: '育了一棚番茄苗，长势不错',
    hours: 9 * day,
    likes: 35,
    favorites: 6,
    rank: 11,
    text: '今年自己配的营养土：草炭、蛭石、珍珠岩按3:1:1，加了点腐熟羊粪。出苗第5天开始控水，夜里温度保持在12度以上，苗子茎秆粗，不徒长。再过一周就能定植了，想要苗子的乡亲可以来看看。',
    photos: ['seedling-1-720x960', 'tomato-3-720x540', 'greenhouse-2-720x540'],
    comments: [
      [
        2001,
        '苗龄刚好，定植前一天浇一遍甲基托布津，带药下地。',
        12,
        [
          [1001, '好的，谢谢老师提醒！'],
          [1002, '我也记下了。']
        ]
      ],
      [1001, '苗期别急着浇水，先看看土有多湿。', 5],
      [1204, '能留500棵给我吗？我后天过去拉。', 1, [[1001, '给你留着，来之前打个电话。']]]
    ]
  },
  {
    by: 1001,
    crop: 302,
    title: '西瓜授粉第25天',
    text: '翻个身，让瓜受光均匀，坐瓜的一面也不发黄。',
    hours: 8 * day,
    likes: 22,
    favorites: 4,
    photos: ['watermelon-1-720x720'],
    comments: [[1207, '这瓜个头真匀称！', 2]]
  },
  {
    by: 1203,
    crop: 401,
    text: '冬前小麦三叶一心，正好打除草剂。记住三个点：气温别低于10度、没有露水、不刮大风。',
    hours: 7 * day,
    likes: 18,
    photos: ['wheat-3-720x480']
  },
  {
    by: 1002,
    crop: 102,
    title: '黄瓜叶子上这种黄斑是什么病？',
    hours: 6 * day + 5,
    likes: 9,
    text: '叶子正面是黄斑，背面早上有一层灰黑色的毛，请老师们帮忙看看。',
    photos: ['disease-2-720x960', 'disease-5-720x960', 'cucumber-3-720x540'],
    comments: [
      [
        2001,
        '典型的霜霉病。先摘掉病叶带出棚，傍晚喷烯酰吗啉，7天后再喷一次；白天多放风，把湿度降下来。',
        27,
        [
          [1002, '已经喷上了，谢谢陈老师！'],
          [1206, '烯酰吗啉和百菌清能一起用吗？'],
          [2001, '可以混用，现配现用。']
        ]
      ]
    ]
  },
  {
    by: 1001,
    crop: 101,
    text: '低价出售各种农药，加微信私聊',
    hours: 6 * day,
    status: 3,
    reason: '含有广告和联系方式，请修改后重新发布',
    photos: ['market-1-720x540']
  },
  {
    by: 2002,
    crop: 201,
    title: '苹果树冬季修剪：先看树，再动剪',
    hours: 6 * day,
    likes: 168,
    favorites: 92,
    rank: 11,
    isKnowledge: true,
    goods: ['SK5修枝剪'],
    html: `<h3>一看、二定、三剪</h3><p>很多果园一进园就剪，剪完才发现主枝留多了。正确的顺序是先绕树走一圈，<b>定下三到四个主枝</b>，再去掉多余的。</p>
      <p><img src="photo/apple-3-720x480.jpg"></p><h3>哪些枝必须去掉</h3><ol><li>背上直立的徒长枝；</li><li>交叉、重叠、往里长的枝；</li><li>病虫枝和干枯枝，剪下后带出果园烧掉。</li></ol>
      <p>剪口要平，直径超过两厘米的伤口<b>当天涂上愈合剂</b>，否则开春容易得腐烂病。</p>`,
    photos: ['apple-3-720x480'],
    comments: [
      [1209, '终于有人把顺序讲明白了。', 15],
      [1211, '周教授，十年以上的老树也是留三四个主枝吗？', 3, [[2002, '老树不要一次改完，分两三年慢慢疏。']]]
    ]
  },
  {
    by: 1205,
    crop: 301,
    title: '第一茬草莓上市了',
    text: '红颜，个大味甜，早上五点摘的，七点就被批发商拉走了。',
    hours: 5 * day + 3,
    likes: 56,
    favorites: 3,
    photos: ['strawberry-1-720x1080', 'strawberry-2-720x540']
  },
  {
    by: 1208,
    crop: 403,
    title: '今年玉米亩产一千四，说说我的做法',
    isRead: true,
    hours: 5 * day,
    likes: 73,
    favorites: 41,
    rank: 11,
    text: '头一条是密度，我从每亩四千株加到五千二，选的是耐密品种。第二条是肥，底肥少用三分之一，省下来的在大喇叭口期随水追上。第三条是一喷多促，抽雄前后无人机飞了两遍，杀虫、杀菌、叶面肥一起上。今年雨水多，隔壁地块倒了不少，我这边提前化控，一株没倒。成本算下来每亩多花了六十块，多收了两百多斤，值。明年打算再试试浅埋滴灌，有做过的朋友欢迎留言交流，我把今年的投入账也整理出来了，需要的可以找我要。',
    photos: ['corn-2-720x540', 'harvest-1-720x720'],
    comments: [[1203, '化控用的什么药？什么时候打的？', 4, [[1208, '乙烯利·羟烯腺嘌呤，8到10片叶的时候。']]]]
  },
  {
    by: 2001,
    crop: 101,
    title: '番茄叶子发黄，先分清老叶还是新叶',
    hours: 4 * day + 8,
    likes: 211,
    favorites: 130,
    rank: 11,
    isKnowledge: true,
    voice: 'voice-2.mp3',
    text: '老叶先黄，多半是缺氮或缺镁；新叶先黄，多半是缺铁。',
    photos: ['tomato-2-720x720', 'disease-3-720x720', 'tomato-4-720x720'],
    comments: [
      [1001, '讲得清楚，听了两遍。', 8],
      [1210, '我家的是新叶发黄，补了螯合铁，一周就绿了。', 6]
    ]
  },
  {
    by: 1202,
    crop: 501,
    text: '花生晒了三天，今天装袋。帮忙干活的都是老邻居，中午管饺子。',
    hours: 4 * day,
    likes: 31,
    photos: ['peanut-2-720x960']
  },
  {
    by: 1206,
    crop: 103,
    title: '辣椒秧子补光对比',
    text: '左边每天补光4小时，右边没补，二十天差出一片叶子。',
    hours: 3 * day + 20,
    likes: 14,
    video: 'field-1.webm',
    photos: ['pepper-3-360x640'],
    comments: [[1212, '一晚上电费多少？', 1]]
  },
  {
    by: 2002,
    crop: 202,
    title: '葡萄清园要做好这三步',
    text: '一扫：落叶、病果、枯枝清出园；二剥：老翘皮刮掉，虫卵多藏在里面；三喷：萌芽前喷一遍3到5度石硫合剂，枝干、架材、地面都要喷到。',
    hours: 3 * day + 12,
    likes: 87,
    favorites: 52,
    isKnowledge: true,
    photos: ['grape-3-720x480', 'grape-1-720x480'],
    goods: ['80%代森锰锌']
  },
  {
    by: 1211,
    crop: 402,
    title: '稻田养鸭第三年',
    text: '鸭子吃虫除草，稻子不打药，鸭蛋比稻子还抢手。',
    hours: 3 * day + 4,
    likes: 64,
    favorites: 19,
    photos: ['rice-3-720x480', 'field-2-720x720']
  },
  {
    by: 1002,
    crop: 301,
    title: '草莓棚里放了两箱蜜蜂',
    hours: 3 * day,
    likes: 27,
    favorites: 5,
    photos: ['strawberry-3-720x540'],
    text: '畸形果明显少了。放蜂期间千万别打杀虫剂，打了也要先把蜂箱搬出去。'
  },
  {
    by: 2001,
    crop: 102,
    title: '【十分钟学会】大棚黄瓜冬季水肥管理',
    text: '低温期浇水要看天、看地、看苗，用滴灌带少量多次。跟着镜头进棚，一步一步讲给您听。',
    hours: 2 * day + 18,
    likes: 302,
    favorites: 215,
    rank: 21,
    isKnowledge: true,
    isLesson: true,
    video: 'field-2.webm',
    photos: ['cucumber-1-640x360'],
    goods: ['大量元素水溶肥 平衡型', '海藻酸叶面肥'],
    comments: [
      [1206, '老师，阴天可以冲肥吗？', 5, [[2001, '连阴天不冲，等晴天上午，小水带肥。']]],
      [1001, '收藏了，明天照着做。', 3]
    ]
  },
  {
    by: 1209,
    crop: 201,
    text: '给苹果树刷白，防冻又防虫。石灰10斤、盐1斤、石硫合剂原液1斤，兑水40斤。',
    hours: 2 * day + 10,
    likes: 45,
    favorites: 38,
    photos: ['apple-1-720x1080']
  },
  {
    by: 1204,
    crop: 101,
    title: '问一下，番茄卖到三块二算高吗？',
    text: '收购的明天来，大家那边什么价？',
    hours: 2 * day + 6,
    likes: 6,
    photos: ['market-2-720x540'],
    comments: [
      [1201, '我们这边三块五，再等等。', 4],
      [1207, '看品相，硬粉能到三块八。', 2]
    ]
  },
  {
    by: 1212,
    crop: 106,
    title: '马铃薯机播一天四十亩',
    text: '开沟、施肥、下种、覆土、铺膜一次完成，省了八个人工。',
    hours: 2 * day,
    likes: 38,
    favorites: 9,
    video: 'field-2.webm',
    photos: ['tractor-1-640x360']
  },
  {
    by: 2002,
    crop: 203,
    title: '柑橘冻害怎么防？出发前、来时、过后各做什么',
    hours: day + 20,
    likes: 96,
    favorites: 71,
    rank: 11,
    isKnowledge: true,
    html: `<p>寒潮来前<b>三天</b>浇一次透水，土壤湿润，降温就慢。树盘盖稻草，幼树整株套上无纺布。</p><p><img src="photo/citrus-3-720x960.jpg"></p>
      <p>夜里低于零下三度，在上风口熏烟，从凌晨两点熏到日出。</p><p>冻过之后<b>不要急着剪</b>，等春天分清死活枝再动手。</p>`,
    photos: ['citrus-3-720x960'],
    goods: ['海藻酸叶面肥']
  },
  {
    by: 1207,
    crop: 108,
    text: '大蒜越冬前最后一遍水，浇完就等开春了。',
    hours: day + 15,
    likes: 12,
    photos: ['irrigation-1-720x540']
  },
  {
    by: 1201,
    crop: 105,
    title: '白菜丰收，可是没人要怎么办',
    text: '五亩白菜，一棵能有八斤。有需要的食堂、单位联系我，可以送货。',
    hours: day + 12,
    likes: 103,
    favorites: 8,
    rank: 23,
    photos: ['cabbage-2-720x960', 'cabbage-1-720x720'],
    comments: [
      [1205, '转到我们镇上的群里了，加油！', 21],
      [1208, '可以腌酸菜，冬天好卖。', 9]
    ]
  },
  {
    by: 2001,
    crop: 103,
    title: '辣椒落花落果，八成是这个原因',
    text: '夜温高于20度或低于13度，花粉就没了活力。先调温度，再谈用药。',
    hours: day + 8,
    likes: 134,
    favorites: 88,
    rank: 11,
    isKnowledge: true,
    voice: 'voice-2.mp3',
    photos: ['pepper-1-720x960', 'pepper-2-720x960']
  },
  {
    by: 1210,
    crop: 503,
    title: '棉花打顶用上了无人机',
    text: '一百亩地，两个小时。',
    hours: day + 4,
    likes: 29,
    video: 'field-1.webm',
    photos: ['cotton-3-360x640']
  },
  {
    by: 1002,
    crop: 101,
    title: '跟着陈老师的方法，番茄脐腐病控制住了',
    isRead: true,
    hours: day + 1,
    likes: 48,
    favorites: 17,
    rank: 11,
    text: '前半个月果脐发黑，掰开里面是干的，愁得睡不着。老师说是缺钙，不是缺肥，是水忽大忽小，根吸不上来。我改成每天滴半小时，叶面补了三遍钙，现在新坐的果一个黑的都没有。写出来给遇到同样问题的朋友参考。',
    photos: ['tomato-1-720x540', 'tomato-5-720x540'],
    comments: [
      [2001, '总结得很到位，后期注意别偏施钾肥。', 14, shortDiscussion.map((text, place) => [1201 + place, text])],
      ...longDiscussion
    ]
  },
  {
    by: 1203,
    crop: 401,
    text: '下雪了，麦盖三层被，来年枕着馒头睡。',
    hours: 22,
    likes: 88,
    favorites: 2,
    photos: ['rain-1-720x480']
  },
  {
    by: 1206,
    crop: 101,
    title: '自己搭的育苗棚，花了不到八百块',
    text: '竹片、旧膜、几捆草绳，一下午搭好。',
    hours: 19,
    likes: 41,
    favorites: 33,
    photos: ['greenhouse-1-720x720', 'greenhouse-3-720x540']
  },
  {
    by: 1001,
    crop: 101,
    title: '番茄转色期，停氮补钾',
    text: '高钾肥每亩5公斤，随水冲，7天一次。',
    hours: 16,
    status: 1,
    photos: ['tomato-6-720x540']
  },
  {
    by: 2002,
    crop: 201,
    title: '【果园课堂】腐烂病刮治的正确手法',
    text: '刮到露白、边缘成梭形、当天涂药，这三点做到，复发率能降一大半。',
    hours: 14,
    likes: 76,
    favorites: 60,
    isKnowledge: true,
    isLesson: true,
    video: 'field-1.webm',
    photos: ['apple-2-360x640']
  },
  {
    by: 1211,
    crop: 504,
    title: '采茶要趁早',
    text: '一芽一叶，带露水的不采。',
    hours: 11,
    likes: 53,
    favorites: 11,
    photos: ['tea-3-720x1080']
  },
  { by: 1208, crop: 403, text: '新换的拖拉机，比老伙计有劲多了。', hours: 9, likes: 67, photos: ['tractor-2-720x540'] },
  {
    by: 1212,
    crop: 104,
    title: '谁知道这是什么虫子？',
    text: '茄子叶背面一片一片的，手一碰就飞。',
    hours: 7,
    likes: 4,
    photos: ['pest-1-720x720'],
    comments: [[2001, '白粉虱。先挂黄板，每亩30张，再用噻虫嗪喷叶背。', 11]]
  },
  {
    by: 2001,
    crop: 101,
    title: '寒潮要来了，大棚番茄今晚做好这五件事',
    hours: 5,
    likes: 119,
    favorites: 84,
    rank: 22,
    isKnowledge: true,
    goods: ['PO大棚膜', '海藻酸叶面肥'],
    text: '一、下午三点前关好风口，把热量留住；二、草帘外面再加一层旧膜，压紧；三、棚内拉二道幕，离植株半米；四、准备好增温块，夜里低于6度再点，注意通风防中毒；五、明天早上别急着揭帘，等太阳照到棚面再揭。受冻的苗先遮阴，慢慢回温，千万别直接晒。棚里返潮容易得番茄晚疫病，回暖后及时放风。',
    photos: ['greenhouse-4-720x480', 'tomato-7-720x540'],
    comments: [
      [1001, '草帘已经加好了，谢谢老师！', 7],
      [1002, '二道幕用地膜行吗？', 2, [[2001, '可以，应急没问题。']]]
    ]
  },
  {
    by: 1209,
    crop: 206,
    text: '樱桃树下种紫云英，既养地又好看。',
    hours: 3,
    likes: 25,
    favorites: 7,
    photos: ['cherry-3-720x960']
  },
  { by: 1205, crop: 301, title: '草莓早上好', hours: 2, likes: 16, photos: ['strawberry-4-720x480'] },
  {
    by: 1002,
    crop: 102,
    title: '今天第一次直播卖黄瓜，紧张死了',
    text: '卖了六十多斤，虽然不多，但是挺高兴的！',
    hours: 1,
    likes: 19,
    video: 'field-1.webm',
    photos: ['cucumber-2-360x640'],
    comments: [[1204, '嫂子厉害，下次我也来买！', 3]]
  },
  ...lessons.map(([by, crop, title, text, photo], place): Row => ({
    by,
    crop,
    title,
    text,
    hours: (9 + place) * day,
    likes: 90 - place * 7,
    favorites: 40 - place * 3,
    isKnowledge: true,
    isLesson: true,
    video: photo.endsWith('360x640') ? 'field-1.webm' : 'field-2.webm',
    photos: [photo]
  }))
]

/**
 * Defaults for a content item, so that each one has all of these fields whatever its type. They
 * are spread before the item, whose own values win; even an explicit undefined in the item would
 * replace a default.
 */
export const nothing = {
  PostContent: '',
  MediaPath: '',
  ThumbImagePath: '',
  MediaDuration: 0,
  MediaWidth: 0,
  MediaHeight: 0,
  MediaPlayPosition: 0
}
/**
 * Only the type of content is required here, as `posts` fills in the other fields and the ids.
 */
type Item = Partial<PostContentItem> & { ContentTypeID: number }

/**
 * Chooses one of three layouts, and the first that applies wins: an article, then a voice post,
 * then the ordinary sequence of text, recording and pictures. `posts` tests `html` and `voice` in
 * the same order for `PostFormatID`, so both places have to change together. The order of the
 * returned items determines their ids.
 */
function contentOf({ text = '', photos = [], video, voice, html, isLesson, isRead }: Row): Item[] {
  // Prepared before the layouts part, because each of them uses the pictures: as cover, as slides,
  // or as items of their own.
  const pictures = photos.map(name => {
    // The size is read from the end of the name: `seedling-1-720x960` gives 720 and 960, and the 1
    // is passed over because no x follows it. The empty first place skips the whole match, which
    // is not a number. A name without a size makes this throw while the module loads.
    const [, MediaWidth, MediaHeight] = name.match(/(\d+)x(\d+)$/)!.map(Number)
    // The full picture serves as its own thumbnail, so both paths are the same.
    return { MediaPath: `photo/${name}.jpg`, ThumbImagePath: `photo/${name}.jpg`, MediaWidth, MediaHeight }
  })
  // An article is a single item. It keeps the thumbnail and size of the first photo, but the empty
  // `MediaPath` has to come after the spread to remove the path of the photo. Further photos would
  // be dropped; pictures inside the article are part of its markup.
  if (html) return [{ ...pictures[0], ContentTypeID: 5, MediaPath: '', PostContent: html }]
  // Makes an item for a recording, with the text of the post beside it. The name must be a key of
  // `media`, which supplies the duration.
  const sound = (name: keyof typeof media) => ({
    ContentTypeID: 3,
    MediaPath: `voice/${name}`,
    MediaDuration: media[name].duration,
    PostContent: text
  })
  // The recording comes first and the pictures follow as items of type 6. Only the first picture
  // repeats the text, so a post with three photos yields the types 3, 6, 6, 6 with the text in the
  // first two.
  if (voice)
    return [
      sound(voice),
      ...pictures.map((picture, place) => ({ ...picture, ContentTypeID: 6, PostContent: place ? '' : text }))
    ]
  // Up to three kinds of items, in a fixed order. The lesson row about winter cucumbers has a
  // text, the lesson recording and one photo, so it yields the types 1, 3 and 4. A video takes the
  // place of the first photo, and any others stay pictures of type 2. Since the video is attached
  // to that photo, it would disappear from a row without photos.
  return [
    ...(text ? [{ ContentTypeID: 1, PostContent: text, MediaPath: isRead ? 'voice/voice-1.mp3' : '' }] : []),
    ...(isLesson ? [{ ...sound('lesson-1.mp3'), ThumbImagePath: pictures[0]?.ThumbImagePath }] : []),
    ...pictures.map((picture, place) =>
      video && !place
        ? { ...picture, ContentTypeID: 4, MediaPath: `video/${video}`, MediaDuration: media[video].duration }
        : { ...picture, ContentTypeID: 2 }
    )
  ]
}

/**
 * Fills the gaps of each row with defaults, so that readers need no checks: no rank is 0 and no
 * status is 2. `hours` remains an age and is not turned into a date here.
 */
export const posts = rows.map((row, index) => {
  // The ids follow the order of the rows, not the age of the posts: the lessons at the end have
  // the highest ids but are among the oldest. Sort by `hours` to get the newest first.
  const PostID = 3001 + index
  // `PostContentID` appends the place of the item to the `PostID`: post 3004 has a text and three
  // photos, numbered 30040 to 30043. This leaves room for ten items; an eleventh would take the
  // first id of the next post. Both ids are set after the item is spread, so an item cannot
  // override them.
  return {
    PostID,
    MemberID: row.by,
    CategoryID: row.crop,
    PostTitle: row.title ?? '',
    PostFormatID: row.html ? 1 : row.voice ? 3 : 2,
    PostTypeID: row.isLesson ? 3 : 1,
    PostContentList: contentOf(row).map((item, place): PostContentItem => ({
      ...nothing,
      ...item,
      PostID,
      PostContentID: PostID * 10 + place
    })),
    ThumbImagePath: `photo/${row.photos![0]}.jpg`,
    RecommendRankID: row.rank ?? 0,
    PostStatusID: row.status ?? 2,
    RejectReason: row.reason ?? '',
    isKnowledge: row.isKnowledge ?? false,
    hours: row.hours,
    goods: row.goods ?? [],
    likes: row.likes ?? 0,
    favorites: row.favorites ?? 0
  }
})
/**
 * Inferred from the mapping above, so a field added there appears here by itself.
 */
export type Post = (typeof posts)[number]

/** Each comment is followed by its replies. */
export const comments = rows.flatMap(({ comments: under = [], hours: age }, index) =>
  under.flatMap(([by, text, likes = 0, replies = []], place) => {
    // Must remain the same formula as in `posts`, over the same unfiltered `rows`, or comments
    // would end up under other posts.
    const PostID = 3001 + index
    // Leaves ten ids for each comment, itself included. In post 3001 the first comment is 3001000
    // with the replies 3001001 and 3001002, and the third is 3001020. A post can hold 100 comments
    // before the ids run into those of the next post.
    const first = PostID * 1000 + place * 10
    // Keeps a comment younger than its post, and later ones younger still. The first post is 216
    // hours old, so its comments are 108, 72 and 54 hours old. Replies divide the age of their
    // comment in the same way: those to the first are 54 and 36 hours old.
    const hours = age / (place + 2)
    // A `RootID` of 0 marks a top-level comment. Replies carry the id of that comment as `RootID`
    // however long the exchange gets, while the parent moves along: the first reply points to
    // `first`, the second to `first + 1`.
    return [
      {
        PostCommentID: first,
        PostID,
        MemberID: by,
        CommentContent: text,
        likes,
        hours,
        RootID: 0,
        ParentPostCommentID: 0
      },
      // Each reply answers the one before it.
      ...replies.map(([MemberID, CommentContent], reply) => ({
        PostCommentID: first + reply + 1,
        PostID,
        MemberID,
        CommentContent,
        likes: 0,
        hours: hours / (reply + 2),
        RootID: first,
        ParentPostCommentID: first + reply
      }))
    ]
  })
)
/**
 * Has the same name as a type of the DOM, so a module that uses it without importing it may get
 * that one instead.
 */
export type Comment = (typeof comments)[number]

/** What authors write about themselves on their public pages. */
export const authors: Record<
  number,
  { PersonalIntroduction: string; DouyinNumber?: string; KuaishouNumber?: string } | undefined
> = {
  1001: { PersonalIntroduction: '寿光种番茄十二年，三个大棚。' },
  1002: { PersonalIntroduction: '种黄瓜和番茄，也在网上卖自家的菜。', KuaishouNumber: 'chunmei_cai' },
  2001: {
    PersonalIntroduction:
      '高级农艺师，从事设施蔬菜病虫害防治二十三年，跑遍了胶东的大棚。每天早上在棚里，下午回答大家的问题，看到就会回。',
    DouyinNumber: 'chenlaoshi_cai'
  },
  2002: { PersonalIntroduction: '果树栽培学教授，讲修剪，也讲怎么少花钱。' }
}

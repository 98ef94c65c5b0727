/*
 * Serves the farming diary: it fills each world with sample entries and lets members list, read,
 * write, extend and delete their own. Entries and the notes appended to them lie in one array per
 * world, linked by `ParentID`. Requests find entries through `entriesOf` or `needEntry`, which
 * both check the owner, and `detailOf` turns a stored entry into the reply. What members write
 * passes through `recordOf` first, so stored ids are numbers and times have one format, on which
 * the filters and the sorting rely.
 */
import { readFileSync } from 'node:fs'
import {
  addDiary,
  appendDiary,
  deleteDiary,
  getBoughtInputs,
  getCropStat,
  getDiary,
  getDiaryCrops,
  getDiaryList,
  getLastPlace,
  modifyDiary,
  type DiaryContentItem,
  type DiaryDetail,
  type DiaryGoodsEntry,
  type DiaryRecord
} from '../../src/api/farm/diary'
import { $formatDateTimeS, dateText, parseDateTime } from '../../src/utils/dates'
import { cropOf } from '../content/crops'
import { findGoods, products } from '../content/goods'
import { regionName } from '../content/regions'
import { answer, page, refuse } from '../host/answer'
import { addMovement } from '../money/wallet'
import { perWorld, type World } from '../host/world'
import { ordersOf } from '../orders/order-book'
import { weatherOn } from './weather'

interface Entry extends Omit<DiaryRecord, 'Latitude'> {
  DiaryID: number
  MemberID: number
  /**
   * 0 for an entry of its own, otherwise the `DiaryID` of the entry that it was appended to.
   */
  ParentID: number
}

type Row = [
  daysAgo: number,
  time: string,
  crop: number,
  text: string,
  more?: {
    photos?: string[]
    video?: string
    /** duration in seconds, and the spoken text */
    voice?: [seconds: number, words: string]
    /**
     * Beginnings of product names, which `goodsIdsOf` looks up. A name that fits no product throws
     * while the diary is being filled.
     */
    goods?: string[]
    /**
     * The days count forward from the entry, so 1 day after an entry of 2 days ago is yesterday.
     */
    later?: [daysAfter: number, text: string, photos?: string[]][]
  }
]

/** The farmer's diary of one season. The entries appear twice: for this season and for the same season a year ago. */
const season: Row[] = [
  [0, '07:40', 101, '早上给番茄浇水，每垄滴灌40分钟，棚里温度18度。', { photos: ['tomato-1', 'tomato-2'] }],
  [
    2,
    '08:20',
    101,
    '番茄打药，防早疫病。',
    {
      goods: ['80%代森锰锌', '25%嘧菌酯'],
      photos: ['tomato-3'],
      voice: [12, '一桶水兑二十毫升，叶子正反两面都要打到，打完六个小时没下雨。'],
      later: [
        [
          1,
          '第二天看，病斑没有再扩大，下部老叶摘掉了十来片，装袋带出了棚外，免得再传染。过五天还要再打一遍，换一种药。',
          ['tomato-4']
        ],
        [2, '新叶干净']
      ]
    }
  ],
  [2, '10:00', 102, '黄瓜绑蔓，摘掉卷须和下部黄叶。', { photos: ['cucumber-1'] }],
  [2, '16:30', 301, '草莓放蜂，棚里放了一箱。', { video: 'field-1.webm' }],
  [5, '06:50', 102, '采黄瓜，上午卖了180斤，每斤2块6。', { voice: [5, '今天价钱还行。'] }],
  [8, '20:10', 101, '夜里降温，棚里加了一层膜。', { goods: ['PO大棚膜'] }],
  [
    12,
    '09:00',
    101,
    '追肥：高钾水溶肥，一亩10斤。',
    {
      goods: ['大量元素水溶肥 高钾型'],
      voice: [36, '这次用的高钾型，一亩地十斤，分两次冲。先浇清水十分钟，再冲肥，最后再用清水洗管子。']
    }
  ],
  [19, '15:00', 301, '草莓摘老叶，疏花疏果。'],
  [26, '08:00', 101, '番茄点花，每天上午八点到十点。', { photos: ['tomato-5'] }],
  [33, '07:30', 102, '黄瓜定植，株距30厘米，浇了定根水。', { photos: ['seedling-1'] }],
  [47, '14:00', 101, '番茄定植，一棚2400棵。', { video: 'field-2.webm', goods: ['生根粉'] }],
  [60, '09:30', 301, '草莓苗定植，弓背朝外，深不埋心。'],
  [75, '08:00', 101, '整地施底肥，每亩羊粪3方。', { goods: ['腐熟羊粪有机肥'] }],
  [110, '10:00', 301, '扣棚膜前高温闷棚，地面盖膜灌水。']
]

const village = { ProvinceID: 370000, CityID: 370700, CountyID: 370783, Location: '村东3号大棚' }
const goodsIdsOf = (names: string[] = []) =>
  names.map(begin => products.find(({ name }) => name.startsWith(begin))!.goods[0]!.GoodsID)
const text = (DiaryContent: string) => ({ ContentTypeID: 1, DiaryContent })
const photo = (name: string) => ({
  ContentTypeID: 2,
  MediaPath: `photo/${name}.jpg`,
  ThumbImagePath: `photo/${name}.jpg`
})
/**
 * `photo` supplies the still picture as thumbnail; the fields after it must stay there to replace
 * its type and path.
 */
const videoItem = (name: string) => ({
  ...photo(name === 'field-2.webm' ? 'tractor-1' : 'greenhouse-1'),
  ContentTypeID: 4,
  MediaPath: `video/${name}`,
  MediaDuration: 6
})
/**
 * The length picks the recording, and the later test overrides the earlier one: 5 seconds give
 * `voice-1`, 12 give `voice-2` and 36 give `long`.
 */
function voiceItem(MediaDuration: number, DiaryContent: string) {
  let name = 'voice-1'
  if (MediaDuration > 10) name = 'voice-2'
  if (MediaDuration > 30) name = 'long'
  return { ContentTypeID: 3, MediaPath: `voice/${name}.mp3`, MediaDuration, DiaryContent }
}
const timeOf = (daysAgo: number, time: string) => `${dateText(new Date(Date.now() - daysAgo * 86400000))} ${time}:00`

const diaries = perWorld(world => {
  // The long recording consists of a shorter one, repeated three times.
  const sound = readFileSync(new URL('../pictures/media/voice-2.mp3', import.meta.url))
  // `voiceItem` refers to this path for recordings of more than 30 seconds, so the file has to be
  // in the world along with the entries.
  world.files.set('voice/long.mp3', { type: 'audio/mpeg', bytes: Buffer.concat([sound, sound, sound]) })
  const entries: Entry[] = []
  const write = (
    DiaryTime: string,
    CategoryID: number,
    DiaryContentList: Partial<DiaryContentItem>[],
    more: Partial<Entry> = {}
  ) => {
    // `more` comes last so that it can replace the defaults, such as `ParentID` 0. Counting the
    // entries gives unique ids here because none is removed while the array is being filled.
    entries.push({
      ...village,
      DiaryID: 7001 + entries.length,
      MemberID: 1001,
      ParentID: 0,
      CategoryID,
      DiaryTime,
      DiaryContentList,
      ...more
    })
    return entries.at(-1)!.DiaryID
  }
  // Last year comes first, so ids rise with the seasons: 14 entries and 2 appended notes take 7001
  // to 7016, and this year starts at 7017.
  for (const yearsAgo of [365, 0]) {
    for (const [days, time, crop, words, { photos = [], video, voice, goods, later = [] } = {}] of season) {
      const ParentID = write(
        timeOf(days + yearsAgo, time),
        crop,
        [
          text(words),
          ...photos.map(photo),
          ...(video ? [videoItem(video)] : []),
          ...(voice ? [voiceItem(...voice)] : [])
        ],
        { OrderGoodsIDList: goodsIdsOf(goods) }
      )
      for (const [after, added, shots = []] of later)
        write(timeOf(days + yearsAgo - after, '17:00'), crop, [text(added), ...shots.map(photo)], { ParentID })
    }
  }
  return entries
})

/**
 * Returns a list so that `flatMap` drops ids for which no goods are found.
 */
function inputOf(GoodsID: number): DiaryGoodsEntry[] {
  const found = findGoods(GoodsID)
  if (!found) return []
  const { goods, product } = found
  return [
    {
      GoodsID: goods.GoodsID,
      GoodsAliasName: product.name,
      GoodsImagePath: goods.ThumbImagePath,
      GoodsAttributeList: goods.values.map(AttributeValue => ({ AttributeValue }))
    }
  ]
}

/**
 * Takes `MemberID` and the raw lists out of `entry`, so that they do not get into the reply.
 * Appended entries are built by the same method but get no `AppendedDiaryList`, which ends the
 * recursion.
 */
function detailOf(
  world: World,
  { OrderGoodsIDList = [], DiaryContentList, CategoryID, MemberID: _member, ParentID, ...entry }: Entry
): DiaryDetail {
  const time = parseDateTime(entry.DiaryTime)
  const appended = diaries(world).filter(other => other.ParentID === entry.DiaryID)
  // Hours 6 to 17 count as day: 06:50 is `Day`, 20:10 is `Night`. Each content item gets the
  // defaults first and its own values over them. Its id is the entry's id times 100 plus its
  // place, so the third item of 7001 is 700102; this stays unique up to 100 items per entry.
  return {
    ...entry,
    CategoryDetail: cropOf(CategoryID)!,
    TimeRange: time.getHours() >= 6 && time.getHours() < 18 ? 'Day' : 'Night',
    ProvinceAliasName: regionName(entry.ProvinceID),
    CityAliasName: regionName(entry.CityID),
    CountyAliasName: regionName(entry.CountyID),
    WeatherDetail: weatherOn(Math.round((time.getTime() - Date.now()) / 86400000)),
    ContentList: DiaryContentList.map((item, place) => ({
      ContentTypeID: 1,
      DiaryContent: '',
      MediaPath: '',
      ThumbImagePath: '',
      MediaDuration: 0,
      ...item,
      DiaryContentID: entry.DiaryID * 100 + place
    })),
    DiaryGoodsList: OrderGoodsIDList.flatMap(inputOf),
    ...(!ParentID && { AppendedDiaryList: appended.map(other => detailOf(world, other)) })
  }
}

/** A member's entries, newest first, without those that were appended to others. */
const entriesOf = (world: World, MemberID?: number) =>
  diaries(world)
    .filter(entry => entry.MemberID === MemberID && !entry.ParentID)
    .sort((a, b) => b.DiaryTime.localeCompare(a.DiaryTime))

/**
 * An entry of another member is refused just like a missing one. The result is the stored object
 * itself, so changes to it are kept.
 */
function needEntry(world: World, MemberID: number, id: number | string): Entry {
  const entry = diaries(world).find(({ DiaryID, MemberID: owner }) => DiaryID === Number(id) && owner === MemberID)
  if (!entry) throw refuse('日记已被删除')
  return entry
}

answer(getDiaryList, ({ PageID, PageSize, SingleDate, StartDate, EndDate, CategoryID, Keyword }, { world, member }) => {
  const found = entriesOf(world, member.MemberID).filter(entry => {
    const day = entry.DiaryTime.slice(0, 10)
    // The keyword is also looked for in the notes appended to an entry, and a hit there returns
    // the entry. Spoken text counts too, since `voiceItem` puts it into `DiaryContent`.
    const written = diaries(world)
      .filter(({ DiaryID, ParentID }) => [DiaryID, ParentID].includes(entry.DiaryID))
      .flatMap(({ DiaryContentList }) => DiaryContentList)
    // Days are compared as text, and both ends of the range are included. An empty filter, or a
    // `CategoryID` of 0, lets every entry pass.
    return (
      (!SingleDate || day === SingleDate) &&
      (!StartDate || day >= StartDate.trim()) &&
      (!EndDate || day <= EndDate.trim()) &&
      (!Number(CategoryID) || entry.CategoryID === Number(CategoryID)) &&
      (!Keyword || written.some(({ DiaryContent }) => DiaryContent?.includes(Keyword)))
    )
  })
  return { DiaryList: page(found, PageID, PageSize).map(entry => detailOf(world, entry)) }
})
answer(getDiary, ({ DiaryID }, { world, member }) => ({
  DiaryDetail: detailOf(world, needEntry(world, member.MemberID, DiaryID))
}))
answer(deleteDiary, ({ DiaryID }, { world, member }) => {
  const { DiaryID: removed } = needEntry(world, member.MemberID, DiaryID)
  const all = diaries(world)
  // Changes the array in place, because it is the one that `diaries` returns to the other methods.
  // Notes appended to the entry go with it; otherwise they would stay behind without a parent.
  all.splice(0, all.length, ...all.filter(entry => entry.DiaryID !== removed && entry.ParentID !== removed))
})

answer(getCropStat, ({ Year }, { world, member }) => {
  const days = new Map<string, Set<number>>()
  for (const { DiaryTime, CategoryID } of entriesOf(world, member.MemberID)) {
    const day = DiaryTime.slice(0, 10)
    // A set counts a crop once per day, however many entries it has. As entries come newest first,
    // the first crop in it is that of the day's latest entry, and its icon stands for the day: the
    // sample day with tomato, cucumber and, at 16:30, strawberry gives a count of 3 and the
    // strawberry icon.
    if (day.startsWith(`${Year}-`)) days.set(day, (days.get(day) ?? new Set()).add(CategoryID))
  }
  return {
    DailyCropStat: [...days].map(([DiaryDate, crops]) => ({
      DiaryDate,
      IconPath: cropOf([...crops][0]!)!.IconPath,
      CropCount: crops.size
    }))
  }
})
// The crops come in the order of their latest entries. Without a login no entry matches, and the
// list is empty.
answer(getDiaryCrops, (_params, { world, visitor }) => ({
  DiaryCategoryList: [...new Set(entriesOf(world, visitor?.MemberID).map(({ CategoryID }) => CategoryID))].map(id =>
    cropOf(id)!
  )
}))
answer(getLastPlace, ({ CategoryID }, { world, member }) => {
  // The first match is the latest entry, as `entriesOf` sorts newest first.
  const last = entriesOf(world, member.MemberID).find(entry => entry.CategoryID === Number(CategoryID))
  return last
    ? { ProvinceID: last.ProvinceID, CityID: last.CityID, CountyID: last.CountyID, Location: last.Location }
    : {}
})

/**
 * Checks and converts the fields that a member may set. Owner, `DiaryID` and `ParentID` are left
 * out, so a request cannot change them through `modifyDiary`.
 */
function recordOf({
  CategoryID,
  ProvinceID,
  CityID,
  CountyID,
  Location,
  DiaryTime,
  DiaryContentList,
  OrderGoodsIDList
}: DiaryRecord) {
  if (!cropOf(CategoryID)) throw refuse('请选择作物')
  if (!DiaryContentList?.length) throw refuse('请添加内容')
  return {
    CategoryID: Number(CategoryID),
    ProvinceID: Number(ProvinceID),
    CityID: Number(CityID),
    CountyID: Number(CountyID),
    Location,
    DiaryTime: $formatDateTimeS(parseDateTime(DiaryTime).getTime()),
    DiaryContentList,
    OrderGoodsIDList
  }
}
function storeEntry(world: World, MemberID: number, record: DiaryRecord, ParentID = 0): void {
  // Goes by the highest id and not by the count, which could repeat an existing id after a
  // deletion. With no entries left, the next id is 7001.
  const DiaryID = Math.max(7000, ...diaries(world).map(entry => entry.DiaryID)) + 1
  diaries(world).push({ ...recordOf(record), DiaryID, MemberID, ParentID })
}
answer(addDiary, (record, { world, member }) => {
  addMovement(world, member.MemberID, 'experience', 10, '写种植日记')
  return storeEntry(world, member.MemberID, record)
})
// `needEntry` runs before anything is stored, so a note can be appended just to an entry of the
// same member.
answer(appendDiary, (record, { world, member }) =>
  storeEntry(world, member.MemberID, record, needEntry(world, member.MemberID, record.ParentID).DiaryID)
)
answer(modifyDiary, (record, { world, member }) => {
  Object.assign(needEntry(world, member.MemberID, record.DiaryID), recordOf(record))
})

answer(getBoughtInputs, ({ CategoryID, Keyword, PageID, PageSize }, { world, member }) => {
  // Goods count once they are paid for, and the set keeps those bought several times from being
  // listed twice.
  const ids = new Set(
    ordersOf(world, member.MemberID)
      .filter(({ paidAt }) => paidAt)
      .flatMap(({ lines }) => lines.map(({ GoodsID }) => GoodsID))
  )
  const bought = [...ids].filter(id => {
    const { name, crops } = findGoods(id)!.product
    // A product without `crops` suits every crop.
    return (!CategoryID || !crops || crops.includes(Number(CategoryID))) && name.includes(Keyword || '')
  })
  // The count covers all matches, not just this page.
  return { AgrGoodsList: page(bought, PageID, PageSize).flatMap(inputOf), AgrGoodsCount: bought.length }
})

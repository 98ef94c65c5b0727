/*
 * Builds the members that the rest of the service refers to by `MemberID`. Everyone is made by
 * `member`, which derives the avatar and chat account from the id, and teachers also get a profile
 * from `teacher`. `members` joins the three groups but holds the same objects as `people` and
 * `villagers`, so a change made through one is seen through the others. The id ranges (1001 and
 * 2001 upwards, 1201 to 1212, 1301 to 1580) must not overlap.
 */
import type { TeacherInfo } from '../../src/api/member/member'
import { familiesWith } from './crops'

/** A member of the stand-in service. Tests sign in as one of `people`, by its key. */
export interface Member {
  MemberID: number
  MobileNumber: string
  Nickname: string
  ImagePath: string
  /** 1 normal, 2 blocked, 3 closed by the member */
  MemberStatusID: number
  ImUser: string
  ImPass: string
  TeacherInfo?: TeacherInfo
  ProvinceName: string
}

/**
 * Ordinary members get avatars 1 to 30: 1001 % 30 is 11, which gives 12.jpg. Teachers count from
 * 30 by the last digit of their id, so 2001 gets 31.jpg. An undefined province falls back to the
 * default.
 */
export const member = (
  MemberID: number,
  MobileNumber: string,
  Nickname: string,
  TeacherInfo?: TeacherInfo,
  ProvinceName = '山东省'
): Member => ({
  MemberID,
  MobileNumber,
  Nickname,
  ImagePath: `avatar/${TeacherInfo ? 30 + (MemberID % 10) : (MemberID % 30) + 1}.jpg`,
  MemberStatusID: 1,
  ImUser: `m${MemberID}`,
  ImPass: `pass-${MemberID}`,
  TeacherInfo,
  ProvinceName
})
/**
 * `familiesWith` runs while this module loads, so crops.ts must not import this module in turn.
 * The count is the number of ids passed in, so an id given twice would count twice.
 */
const teacher = (TeacherID: number, crops: number[]): TeacherInfo => ({
  TeacherID,
  IsWork: 1,
  IsInWork: 1,
  WorkStartMinute: '08:00',
  WorkEndMinute: '20:00',
  ServiceTypeID: 1,
  ServiceRoleID: 1,
  IconPath: 'static/teacher_icon.png',
  ServeCategoryList: familiesWith(({ CategoryID }) => crops.includes(CategoryID)),
  ServeCategoryCount: crops.length
})

export const people = {
  farmer: member(1001, '13800000001', '王大山'),
  neighbour: member(1002, '13800000002', '李春梅'),
  newcomer: member(1003, '13800000003', '赵小禾'),
  teacher: member(2001, '13900000001', '陈老师', teacher(51, [101, 102])),
  professor: member(2002, '13900000002', '周教授', teacher(52, [201, 202]))
}
export type Person = keyof typeof people

/** Other members, who write posts, comments and messages. */
const others = [
  ['孙长河'],
  ['刘桂芳'],
  ['张铁柱', '河南省'],
  ['郑秀英'],
  ['马小军', '辽宁省'],
  ['宋玉兰'],
  ['吴满仓'],
  ['冯彩霞', '河北省'],
  ['何青山', '陕西省'],
  ['田小雨'],
  ['杜建国', '四川省'],
  ['许家慧']
].map(([name, province], index) => member(1201 + index, `1370000${1201 + index}`, name!, undefined, province))

/** Members who fill the large groups. */
const [families, names] = [
  '赵钱孙李周吴郑王冯陈卫蒋沈韩杨朱秦许何吕',
  ['建军', '秀兰', '志强', '桂英', '国庆', '玉梅', '海涛', '春花', '德胜', '小芳', '铁山', '丽华', '长贵', '巧云']
] as const
/**
 * The family name changes with each member and the given name after every 20, so the 20 × 14 pairs
 * give 280 different nicknames. Index 21 takes the second of both. A greater length would run out
 * of given names.
 */
export const villagers = Array.from({ length: 280 }, (_, index) =>
  member(1301 + index, `1360000${1301 + index}`, families[index % 20]! + names[Math.floor(index / 20)])
)

export const members: Member[] = [...Object.values(people), ...others, ...villagers]

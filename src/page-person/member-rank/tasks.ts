/** The picture, colour and badge colour of each rank. */
export const ranks: Record<number, { picture: string; colour: string; badge: string }> = {
  1001: { picture: 'member_rank1.png', colour: '#8b9198', badge: '#7f848a' },
  1002: { picture: 'member_rank2.png', colour: '#95aed5', badge: '#8190a6' },
  1003: { picture: 'member_rank3.png', colour: '#f69127', badge: '#ad7528' },
  1004: { picture: 'member_rank4.png', colour: '#80b1f4', badge: '#4d79ad' },
  1005: { picture: 'member_rank5.png', colour: '#a487f0', badge: '#6c50ac' },
  1006: { picture: 'member_rank6.png', colour: '#e4b692', badge: '#9e7d64' }
}

/** A task that raises the experience; `link` is the screen that it opens. */
export interface Task {
  memo: string
  button: string
  icon: string
  link?: string
}
export const tasks: Record<string, Task> = {
  FollowOfficialAccount: { memo: '关注完成', button: '去关注', icon: 'rank_icon1.png' },
  FollowCategory: {
    memo: '关注作物',
    button: '去关注',
    icon: 'rank_icon2.png',
    link: '/page-person/follow-crop/follow-crop?pageType=follow-crop'
  },
  CompleteProfile: {
    memo: '设置完成',
    button: '去设置',
    icon: 'rank_icon3.png',
    link: '/page-person/user-info/user-info'
  },
  AllowLocation: { memo: '授权完成', button: '去授权', icon: 'rank_icon4.png' },
  CreatePost: { memo: '每分享一篇', button: '去发布', icon: 'rank_icon5.png', link: '/pages/share/share' },
  PostLiked: {
    memo: '每获赞一次',
    button: '去分享',
    icon: 'rank_icon5.png',
    link: '/page-person/my-group/my-group?pageType=likes'
  },
  PostFavorited: {
    memo: '每被收藏一篇分享',
    button: '去分享',
    icon: 'rank_icon7.png',
    link: '/page-person/my-group/my-group?pageType=collect'
  },
  MemberFollowed: {
    memo: '每增加一名粉丝',
    button: '去分享',
    icon: 'rank_icon8.png',
    link: '/page-person/my-group/my-group?pageType=fans'
  },
  CreateDiary: {
    memo: '每天写日记',
    button: '去记录',
    icon: 'rank_icon9.png',
    link: '/page-share/note/note?pageType=note'
  },
  InviteMember: {
    memo: '每邀请一位好友',
    button: '去邀请',
    icon: 'rank_icon10.png',
    link: '/page-module/invite/invite?pageType=invite'
  }
}

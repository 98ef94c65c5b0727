import { getJoinedChatGroups } from '../src/api/chatgroup'
import { answer } from './host/answer'

answer(getJoinedChatGroups, (_params, { visitor }) => (visitor
  ? [{ ChatGroupID: 1, GroupName: '寿光番茄交流群', GroupTag: 'group1', GroupMemberTag: visitor.ImUser, LastMessage: { ChatGroupMessageID: 10 } }]
  : []))

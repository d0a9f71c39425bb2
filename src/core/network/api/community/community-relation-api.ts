/*
 * Reads and changes what the user has set for another person: blocking, muting a conversation, and
 * a remark. Each request names the person by targetUserId, listed once in digits; two small shared
 * objects supply the bodies, one with a boolean status and one without.
 */
import { flag, type RecordOf, record } from '../../../json/record';
import { type ApiOf, post } from '../endpoint';

export const CommunityRelationBlockStatusDto = record({ blockedByMe: flag, blockedMe: flag });
export type CommunityRelationBlockStatusDto = RecordOf<typeof CommunityRelationBlockStatusDto>;

type Somebody = { targetUserId: string };

const digits = ['targetUserId'];
const ofSomebody = { digits, body: ({ targetUserId }: Somebody) => ({ targetUserId }) };
/** True blocks or mutes, false takes it back. */
const operated = {
  digits,
  // The status is sent as a plain boolean here, not as a code from a table.
  body: ({ targetUserId, status }: Somebody & { status: boolean }) => ({ targetUserId, status }),
};

/** What the user has decided about somebody else. */
export const communityRelationRows = {
  fetchBlockStatus: post('/p/community/relation/block/status', {
    ...ofSomebody,
    read: CommunityRelationBlockStatusDto.fromJson,
  }),
  operateBlock: post('/p/community/relation/block/operate', operated),
  operateConversationMute: post('/p/community/relation/conversation/mute/operate', operated),
  saveRemark: post('/p/community/relation/remark/save', {
    digits,
    // The remark goes out as given, without trimming.
    body: ({ targetUserId, remark }: Somebody & { remark: string }) => ({ targetUserId, remark }),
  }),
  clearRemark: post('/p/community/relation/remark/clear', ofSomebody),
};

export type CommunityRelationApi = ApiOf<typeof communityRelationRows>;

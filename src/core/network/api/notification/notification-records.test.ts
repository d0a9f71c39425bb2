/*
 * Checks how notification pages, category overviews, single items and interaction actors are read
 * from the loose forms in which they are sent. Each row of the table names a reader, the JSON it
 * is given and the fields that must come out; fields that a row leaves out of its expectation are
 * not its subject. The test after the table covers the helpers that judge an actor's avatar, an
 * actor's label and a comment's status.
 */
import { expect, it } from 'vitest';
import { testReadings } from '../test-records';
import { AppNotificationOverviewDto, AppNotificationPageDto } from './app-notification-api';
import { AppNotificationItem } from './app-notification-item';
import {
  AppNotificationInteractionActor,
  canShowAvatar,
  isCommentDeleted,
  isGenericInteractionActorLabel,
} from './interaction-meta';

const interaction = (fields: object) => ({ category: 'INTERACTION', ...fields });

// Null gives way to the other name but empty text doesn't: with "biz_id" 55, a null "bizId" reads
// as "55" and '' stays ''. Where "jumpPayload" says like and "ext" says FOLLOW, "ext" wins, yet
// the actor is still found in "jumpPayload".
testReadings([
  [AppNotificationPageDto, { current: '3', size: 10.0, records: ['x', { id: 7 }] }, { current: 3, size: 10 }],
  [AppNotificationPageDto, {}, { current: 1, size: 20, total: 0, records: [] }],
  [
    AppNotificationOverviewDto,
    {
      categories: [
        { category: 'CHAT', available: 'false' },
        { category: 'chat', available: false },
      ],
    },
    {
      categories: [
        { category: 'CHAT', available: true },
        { category: null, available: false },
      ],
    },
  ],
  [AppNotificationItem, { bizId: null, biz_id: 55 }, { bizId: '55' }],
  [AppNotificationItem, { bizId: '', biz_id: 55, jumpPayload: '  ' }, { bizId: '', jumpPayload: null }],
  [
    AppNotificationItem,
    { jumpPayload: { postId: '1234567890123456789' }, ext: [1] },
    { jumpPayload: '{"postId":"1234567890123456789"}', ext: '[1]', interactionMeta: null },
  ],
  [
    AppNotificationItem,
    { category: 'interaction', jumpPayload: { interactionType: 'like', actorId: 7 } },
    { category: 'SYSTEM', interactionMeta: { type: 'LIKE', actors: [{ userId: '7' }] } },
  ],
  [
    AppNotificationItem,
    interaction({
      jumpPayload: '{"interactionType":"like","actorId":"7","nickName":"A"}',
      ext: '{"interactionType":"FOLLOW"}',
    }),
    { interactionMeta: { type: 'FOLLOW', actors: [{ userId: '7', nickname: 'A' }] } },
  ],
  // Who reads it has done nothing.
  [
    AppNotificationItem,
    interaction({ sourceType: ' community_like', ext: { userId: '5', recipientUserId: '5' } }),
    { interactionMeta: { type: 'LIKE', actors: [] } },
  ],
  [
    AppNotificationItem,
    { sourceType: 'COMMUNITY_REPLY', sourceName: '小鹿' },
    { interactionMeta: { type: 'REPLY', actors: [{ userId: '', nickname: '小鹿' }] } },
  ],
  [
    AppNotificationItem,
    { sourceType: 'COMMUNITY_LIKE', sourceName: '有用户赞了你' },
    { interactionMeta: { actors: [] } },
  ],
  [
    AppNotificationItem,
    interaction({
      ext: { jumpParams: '{"commentId":9,"commentStatus":4}', actors: '[{"uid":1,"status":"DISABLED"},2]' },
    }),
    {
      interactionMeta: {
        targetType: 'COMMENT',
        commentId: '9',
        commentStatus: 'DELETED',
        actors: [{ userId: '1', userStatus: 0 }],
      },
    },
  ],
  [AppNotificationItem, interaction({ ext: '{"broken' }), { interactionMeta: null }],
  [
    AppNotificationInteractionActor,
    { sex: 'f', userStatus: true, fromAvatar: ' a.png ' },
    { gender: 2, userStatus: 1 },
  ],
  [
    AppNotificationInteractionActor,
    { gender: '1', sex: 'F', is_deleted: true },
    { gender: 1, userStatus: 0 },
  ],
]);

it('shows no face of who is gone, and knows what is no name', () => {
  // Leaving out the status must count as being there: face() shows the avatar, as status 1 does,
  // while "DISABLED" and 3 hide it.
  const face = (status?: unknown) =>
    canShowAvatar(AppNotificationInteractionActor.fromJson({ avatar: 'a.png', status }));
  expect([face(), face('DISABLED'), face(1), face(3)]).toEqual([true, false, true, false]);
  // A blank label and a stock sentence in either language are no names.
  expect([' ', 'New Like', '有用户关注了你', '小鹿'].map(isGenericInteractionActorLabel)).toEqual([
    true,
    true,
    true,
    false,
  ]);
  // The number 4 arrives here as text and still means deleted, and the word counts in lower case
  // too. An unknown status or null leaves the comment standing.
  const deleted = ['deleted', '4', 'PENDING', null].map((commentStatus) =>
    isCommentDeleted({ commentStatus }),
  );
  expect(deleted).toEqual([true, true, false, false]);
});

/*
 * Checks the exact requests that the community calls send, and that calls with a bad identifier
 * send none. The calls run through the API from the shared container, and the recorded requests
 * are compared as text.
 */
import { expect, it } from 'vitest';
import { container, ID, requests, testRequests } from '../test-requests';
import { communityApiProvider } from './community-api';

const community = container.read(communityApiProvider);
const post = { type: 'post', targetId: ID } as const;

// The order of keys counts, so moving a field in a body breaks a case. Identifiers appear without
// quotes because those listed in digits are written as numbers, and 'abc' as actorId shows up as
// 0. The blank eventUrl falls back to the usual address.
testRequests([
  [
    () => community.post.publishPost({ content: ' hi ', imageUrls: ['a', 'b'] }),
    'POST /p/community/post/publish {"content":"hi","visibility":1,"mediaList":[{"mediaType":1,"url":"a","sort":0},{"mediaType":1,"url":"b","sort":1}]}',
  ],
  [
    () => community.comment.pageTargetComments({ target: post, pageNo: 1, actorId: 'abc' }),
    `POST /p/community/comment/page {"targetType":"POST","targetId":${ID},"pageNo":1,"pageSize":20,"actorId":0}`,
  ],
  [
    () => community.follow.operateFollow({ followeeId: ID, status: 'following', liveRecordId: ' ' }),
    `POST /p/community/follow/operate {"followeeId":${ID},"targetStatus":"FOLLOWING"}`,
  ],
  [
    () =>
      community.report.createReport({
        target: post,
        reportType: 'verbalAttack',
        reportContent: ' ',
        evidenceUrl: null,
      }),
    `POST /p/community/report/create {"targetType":"POST","targetId":${ID},"reportType":"VERBAL_ATTACK"}`,
  ],
  [
    () => community.stats.queryInteractionSnapshots({ targets: [post] }),
    `POST /p/community/interaction/snapshot/query {"items":[{"targetType":4,"targetId":${ID}}],"modules":[1],"statFields":[1,2,3,4]}`,
  ],
  [
    () => community.textImage.watchEvents({ generationId: 'a/b', eventUrl: ' ', lastEventId: ' 17 ' }).next(),
    'GET /p/community/text-image/generations/a/b/events  17',
  ],
]);

it('sends nothing where an identifier is none or there is nothing to do', async () => {
  // The array is shared with the cases above, so it has to be emptied before the last check can
  // mean anything.
  requests.length = 0;
  await expect(community.comment.deleteComment({ commentId: '12a' })).rejects.toThrow('12a');
  // The generator runs nothing until next is called, so the refusal shows up there.
  await expect(community.textImage.watchEvents({ generationId: '..' }).next()).rejects.toThrow('..');
  expect(requests).toEqual([]);
});

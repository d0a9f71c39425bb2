/*
 * Answers the calls by which a signed-in person blocks, mutes, remarks on or reports somebody. The
 * relation endpoints take the other person from otherIn, which refuses unknown people and the
 * caller, and then read or write the world's relations under the two ids. A report goes another
 * way: its target comes out of the body through targetIn, and the record is pushed to a list that
 * a dev endpoint reads back.
 */
import { clock } from '@/core/async/clock';
import { BusinessError } from '../../business-error';
import { type Call, type Family, get, post } from '../../endpoint';
import { follows } from '../../world/community/follows';
import { reports } from '../../world/community/reports';
import { ownerOf } from '../../world/community/target';
import { type Person, people } from '../../world/people/people';
import { relations } from '../../world/people/relations';
import { targetIn } from './community-comment';

const LONGEST_REMARK = 30;

function otherIn({ world, user, body }: Call<Person>): string {
  const id = body.string('targetUserId');
  // Existence is checked first, so an unknown id ends in 404 and a known one can still get the 400
  // for being the caller's own.
  if (!world.get(people).has(id)) throw new BusinessError('404', '用户不存在');
  if (id === user.id) throw new BusinessError('400', '不能对自己操作');
  return id;
}

/** What people decide about others, and what they report. */
export const communityRelation: Family = {
  endpoints: [
    post('/p/community/relation/block/status', 'user', (call) => {
      const [all, other] = [call.world.get(relations), otherIn(call)];
      return {
        blockedByMe: all.hasBlocked(call.user.id, other),
        blockedMe: all.hasBlocked(other, call.user.id),
      };
    }),
    /** Whoever blocks somebody stops following them, and is no longer followed. */
    post('/p/community/relation/block/operate', 'user', (call) => {
      const { world, user, body } = call;
      const other = otherIn(call);
      world.get(relations).setBlocked(user.id, other, body.boolValue('status'));
      // Lifting a block ends here: the follows that it removed do not come back.
      if (!body.boolValue('status')) return;
      world.get(follows).unfollow(user.id, other);
      world.get(follows).unfollow(other, user.id);
    }),
    post('/p/community/relation/conversation/mute/operate', 'user', (call) => {
      call.world.get(relations).setMuted(call.user.id, otherIn(call), call.body.boolValue('status'));
    }),
    post('/p/community/relation/remark/save', 'user', (call) => {
      const remark = call.body.string('remark').trim();
      // Counted after trimming and in UTF-16 units: 30 pass, 31 are refused, and an emoji outside
      // the basic plane takes two.
      if (remark.length > LONGEST_REMARK) throw new BusinessError('400', `备注最多${LONGEST_REMARK}个字`);
      call.world.get(relations).setRemark(call.user.id, otherIn(call), remark);
    }),
    post('/p/community/relation/remark/clear', 'user', (call) => {
      // Clearing stores an empty remark, just as saving nothing but blanks does.
      call.world.get(relations).setRemark(call.user.id, otherIn(call), '');
    }),

    post('/p/community/report/create', 'user', ({ world, user, body }) => {
      const target = targetIn(body);
      // The owner is not used, but a throw here comes before anything is pushed.
      ownerOf(world, target);
      world.get(reports).push({
        ...target,
        reporterId: user.id,
        reason: body.string('reportType'),
        content: body.string('reportContent'),
        evidence: body.string('evidenceUrl'),
        at: clock.now(),
      });
    }),
    get('/dev/reports', 'anybody', ({ world }) => world.get(reports)),
  ],
};

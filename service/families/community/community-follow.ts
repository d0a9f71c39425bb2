/*
 * Follows and unfollows people, and lists who follows whom. Changes go through one endpoint that
 * sets the wanted state and answers with the state and counts that hold afterwards. The three
 * lists differ only in which relations they pick; a shared helper pages them and turns them into
 * records. In the calls on `follows`, the follower comes before the followed.
 */
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Call, type Family, post } from '../../endpoint';
import { follows } from '../../world/community/follows';
import { type Person, people } from '../../world/people/people';
import { displayOf } from './community-comment';
import { areApart, somePage } from './community-post';

/**
 * The other person in the relation and when it began, as `follows` hands it out.
 */
type Row = [id: string, since: number];

/** Rows of people; `isFollower` says on which side of the relation they stand. */
function rows({ world, user, body }: Call<Person | null>, found: readonly Row[], isFollower: boolean) {
  // The person whose list is asked for fills one side of each row, and the listed person the
  // other. `status` is a different matter: it tells how the caller stands to the listed person,
  // whoever owns the list.
  const owner = body.string('userId');
  return somePage(found, body).map(([id, since]) => ({
    user: displayOf(world, id),
    followerId: isFollower ? id : owner,
    followeeId: isFollower ? owner : id,
    status: world.get(follows).statusOf(user?.id, id),
    createdAt: beijingTime(since),
    updatedAt: beijingTime(since),
  }));
}

export const communityFollow: Family = {
  digits: ['followerId', 'followeeId', 'userId'],
  endpoints: [
    post('/p/community/follow/relation', 'user', ({ world, user, body }) => {
      const followeeId = body.string('followeeId');
      return { followerId: user.id, followeeId, status: world.get(follows).statusOf(user.id, followeeId) };
    }),
    post('/p/community/follow/operate', 'user', ({ world, user, body }) => {
      const followeeId = body.string('followeeId');
      if (!world.get(people).has(followeeId)) throw new BusinessError('404', '用户不存在');
      if (followeeId === user.id) throw new BusinessError('400', '不能关注自己');
      const all = world.get(follows);
      // Any status but FOLLOWING unfollows. Blocks are looked at only when following, so somebody
      // can still unfollow a person after one has blocked the other.
      if (body.string('targetStatus') !== 'FOLLOWING') all.unfollow(user.id, followeeId);
      else if (areApart(world, user.id, followeeId)) throw new BusinessError('403', '暂时无法关注');
      else all.follow(user.id, followeeId);
      // The two counts belong to different people: how many the caller follows, and how many
      // follow the other one.
      return {
        followerId: user.id,
        followeeId,
        status: all.statusOf(user.id, followeeId),
        followingCount: all.followedBy(user.id).length,
        followerCount: all.followersOf(followeeId).length,
      };
    }),
    post('/p/community/follow/following/page', 'anybody', (call) =>
      rows(call, call.world.get(follows).followedBy(call.body.string('userId')), false),
    ),
    post('/p/community/follow/follower/page', 'anybody', (call) =>
      rows(call, call.world.get(follows).followersOf(call.body.string('userId')), true),
    ),
    post('/p/community/follow/mutual/page', 'anybody', (call) => {
      // Starts from those the owner follows and keeps the ones who follow back, so each row's time
      // is when the owner began to follow.
      const owner = call.body.string('userId');
      const all = call.world.get(follows);
      return rows(
        call,
        all.followedBy(owner).filter(([id]) => all.has(id, owner)),
        false,
      );
    }),
  ],
};

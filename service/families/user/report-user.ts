import { BusinessError } from '../../business-error';
import { type Family, get, post } from '../../endpoint';
import { people } from '../../world/people/people';
import { worldPart } from '../../world/world';

/** Whom people have reported and don't want to hear of, by the id of who has. */
const reportedUsers = worldPart('reportedUsers', () => new Map<string, Set<string>>());

export const reportUser: Family = {
  endpoints: [
    get('/p/report-user/list', 'user', ({ world, user }) => [
      ...(world.get(reportedUsers).get(user.id) ?? []),
    ]),
    post('/p/report-user/add', 'user', ({ world, user, query }) => {
      const id = query.string('reportUserId');
      if (!world.get(people).has(id)) throw new BusinessError('404', '用户不存在');
      const all = world.get(reportedUsers);
      all.set(user.id, (all.get(user.id) ?? new Set()).add(id));
    }),
  ],
};

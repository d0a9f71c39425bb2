import { cloudIdOf } from '../messaging/cloud-ids';
import { sendOverCloud } from '../messaging/messaging-cloud';
import { happenings } from '../world/happenings';
import type { Running } from './running';

/** What somebody has changed of themselves on one phone shows on the others. */
export const changedProfiles: Running = {
  begin: ({ world, hub }) =>
    world.get(happenings).hear({
      profileChanged: (personId) =>
        sendOverCloud(hub, {
          to: cloudIdOf(personId),
          kind: 'mv_command',
          data: JSON.stringify({ cmd: 'profileChanged', param: {} }),
        }),
    }),
};

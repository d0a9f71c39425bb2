import { cloudIdOf } from '../messaging/cloud-ids';
import { sendOverCloud } from '../messaging/messaging-cloud';
import { happenings } from '../world/happenings';
import type { Running } from './running';

/** What somebody has changed of themselves on one phone shows on the others, and what the platform has decided of them on all. */
export const accountChanges: Running = {
  begin({ world, hub }) {
    const command = (cmd: string) => (personId: string) =>
      sendOverCloud(hub, {
        to: cloudIdOf(personId),
        kind: 'mv_command',
        data: JSON.stringify({ cmd, param: {} }),
      });
    return world
      .get(happenings)
      .hear({ profileChanged: command('profileChanged'), muteChanged: command('userMuteChanged') });
  },
};

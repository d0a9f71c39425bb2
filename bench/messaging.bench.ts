/**
 * One room in which 300 people write 300 texts a second: what that costs the service, how many of the texts reach all of
 * them, and after how long.
 */
import { fork } from 'node:child_process';
import { fileURLToPath } from 'node:url';
import { cloudIdOf } from '../service/messaging/cloud-ids.ts';
import { signatureOf } from '../service/messaging/signatures.ts';
import { startService } from '../service/start-service.ts';
import { broadcasts } from '../service/world/live/broadcasts.ts';
import { people } from '../service/world/people/people.ts';
import type { CrowdOrder, CrowdReport } from './messaging-crowd.ts';

const MEMBERS = 300;
const SECONDS = 10;

const service = await startService({ port: 0, app: null });
const everybody = [...service.world.get(people).keys()];
const [broadcast] = service.world.get(broadcasts).all();
const order: CrowdOrder = {
  address: `${service.addresses.api.replace('http', 'ws')}/messaging`,
  groupId: broadcast?.room.channelId ?? '',
  // Whoever comes more than once has more than one phone.
  members: Array.from({ length: MEMBERS }, (_, at) => {
    const id = everybody[at % everybody.length] ?? '';
    return { userId: cloudIdOf(id), userSig: signatureOf(id).userSig };
  }),
  seconds: SECONDS,
};
// The crowd's own work doesn't count.
const crowd = fork(fileURLToPath(new URL('messaging-crowd.ts', import.meta.url)), {
  execArgv: ['--import', 'tsx'],
});
crowd.send(order);
const told = () => new Promise<CrowdReport>((resolve) => crowd.once('message', resolve as never));
await told();
const before = process.cpuUsage();
const { sent, heard, missed, median, worst } = await told();
const { user, system } = process.cpuUsage(before);
crowd.kill();
await service.stop();

console.log(
  `${(sent / SECONDS).toFixed(0)} texts a second into a room with ${MEMBERS} members, ${SECONDS} s`,
);
console.log(`heard ${heard} times, ${missed} missing; after ${median} ms, in the worst case ${worst} ms`);
console.log(`the service: ${((user + system) / 1e4 / SECONDS).toFixed(0)} % of one core`);

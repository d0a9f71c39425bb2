import type { LiveRecordSourceModeV2 as Source } from '@/core/network/api/live/live-record-runtime-v2-api';
import { BusinessError } from '../../business-error';
import { type Call, type Family, get, post } from '../../endpoint';
import { picturePath } from '../../picture-path';
import { doneRequests } from '../../world/done-requests';
import { anchorBans } from '../../world/live/anchor-bans';
import { type Broadcast, broadcasts } from '../../world/live/broadcasts';
import { type Control, controlWith, grantControl } from '../../world/live/controls';
import { liveTypes, openRoom, roomOf } from '../../world/live/rooms';
import { tickets } from '../../world/live/tickets';
import { anchorAuths } from '../../world/people/anchor-auths';
import type { Person } from '../../world/people/people';
import {
  endBroadcast,
  giveUpTakeover,
  pictureCame,
  pictureLost,
  resume,
  takeOver,
} from './live-broadcasting';
import { tellDirty } from './live-room-news';
import { grantRecord, snapshotRecord, stopRecord, wireStatus } from './live-runtime-record';

const LONGEST_TITLE = 100;

type AnchorCall = Call<Person, '/:id/'>;

/** Commands carry a number that stays the same for each attempt at one of them. */
function once<T>(
  { world, user, header }: Call<Person>,
  command: string,
  act: () => T,
  stands?: (done: T) => boolean,
): T {
  const number = header('X-Request-No');
  return number ? world.get(doneRequests).once(`${user.id}/${command}/${number}`, act, stands) : act();
}

const tokenOf = ({ header }: Call<Person>) => header('X-Live-Control-Token');
const noControl = () => new BusinessError('1019011001', '直播控制凭证无效');
const outdated = () => new BusinessError('1019011003', '接管请求已失效，请重新发起');

function ownBroadcast({ world, user, path }: AnchorCall): Broadcast {
  const broadcast = world.get(broadcasts).find(path.id);
  if (broadcast?.room.anchorId !== user.id) throw new BusinessError('1019002001', '直播已结束');
  return broadcast;
}

/** What the asking device holds of the broadcast. */
function ownControl(call: AnchorCall, broadcast: Broadcast): Control {
  const control = controlWith(broadcast, tokenOf(call));
  if (!control) throw noControl();
  if (control.status === 'WITHDRAWN') throw outdated();
  return control;
}

function readSource({ body }: Call<Person>): Source {
  const source = body.string('sourceMode');
  if (source !== 'MOBILE_SDK' && source !== 'OBS') throw new BusinessError('400', '未知的直播来源');
  return source;
}

interface Opened {
  resultType: string;
  broadcast: Broadcast;
  control: Control | null;
}

/**
 * Nobody can do anything with a broadcast that is over, or with a control that another device has now. Where none was
 * granted nothing was done, and things may stand otherwise by now.
 */
const stillStands = ({ broadcast, control }: Opened) =>
  broadcast.state !== 'ENDED' && wireStatus(control) !== 'NONE';

const openedRecord = (call: Call<Person>, { resultType, broadcast, control }: Opened) => ({
  resultType,
  activeRecord: snapshotRecord(call, broadcast),
  controlGrant: control && grantRecord(call, broadcast, control),
});

function start(call: Call<Person>): Opened {
  const { world, user, body } = call;
  const source = readSource(call);
  if (!world.get(anchorAuths).admits(user.id)) throw new BusinessError('403', '请先完成主播认证');
  if (world.get(anchorBans).of(user.id)) throw new BusinessError('403', '你已被限制开播');
  const room = roomOf(world, user.id) ?? openRoom(world, user.id);
  if (room.id !== body.string('roomId')) throw new BusinessError('403', '这不是你的直播间');

  const cover = picturePath(body.string('coverUrl').trim() || room.cover || user.avatar);

  const open = world.get(broadcasts).of(room.id);
  if (open && !body.boolValue('restartCurrent'))
    return { resultType: 'ACTIVE_RECORD_EXISTS', broadcast: open, control: null };
  if (open) endBroadcast(call, open, 'RESTARTED');

  const category = body.intValue('category', room.category);
  Object.assign(room, {
    title: body.string('title').trim().slice(0, LONGEST_TITLE) || room.title || `${user.nickName}的直播间`,
    cover,
    category: liveTypes.some(({ code }) => code === category) ? category : room.category,
  });
  // A ticket's price holds for one broadcast.
  world.get(tickets).settingOf(room).single = null;
  const broadcast = world.get(broadcasts).begin(room, source);
  const control = grantControl(broadcast, 'ACTIVE');
  tellDirty(call, broadcast);
  return { resultType: 'CREATED', broadcast, control };
}

/** The device that runs the broadcast just goes on; another one takes over, once the anchor has agreed to it. */
function goOn(call: AnchorCall): Opened {
  const { body, streams } = call;
  const broadcast = ownBroadcast(call);
  if (broadcast.state === 'ENDED') throw new BusinessError('1019002001', '直播已结束');
  if (readSource(call) !== broadcast.source) throw new BusinessError('409', '不能在同一场直播中切换来源');
  const held = controlWith(broadcast, tokenOf(call));
  if (held?.status === 'WITHDRAWN') throw outdated();

  const isHeld = held?.status === 'ACTIVE' || held?.status === 'PENDING';
  if (!isHeld && !body.boolValue('takeoverConfirmed'))
    return { resultType: 'TAKEOVER_CONFIRMATION_REQUIRED', broadcast, control: null };
  const control = isHeld ? held : grantControl(broadcast, 'PENDING', sharedStream(broadcast));
  // An encoder goes on sending whichever phone commands the broadcast.
  if (broadcast.source === 'OBS' && control.status === 'PENDING') takeOver(call, broadcast, control);
  if (!streams.isRunning(broadcast.streamId)) resume(call, broadcast);
  return { resultType: isHeld ? 'CONTINUED' : 'TAKEN_OVER', broadcast, control };
}

const sharedStream = ({ source, streamId }: Broadcast) => (source === 'OBS' ? streamId : undefined);

/** The asking device's own view: what is on, and whether it holds it. */
function currentRecord(call: Call<Person>, broadcast: Broadcast | null) {
  if (!broadcast || broadcast.state === 'ENDED') return { snapshot: null, controlStatus: 'NONE' };
  const control = controlWith(broadcast, tokenOf(call));
  const status = wireStatus(control);
  const held = status === 'NONE' ? null : control;
  return {
    snapshot: snapshotRecord(call, broadcast),
    controlStatus: status,
    controlTokenId: held?.id,
    sourceMode: broadcast.source,
    publishStreamName: held?.streamId,
  };
}

/**
 * How an anchor's devices start, continue, hand over and end a broadcast, and how viewers learn what is on and where its
 * picture is.
 */
export const liveRuntime: Family = {
  endpoints: [
    post('/p/live/runtime/v2/records/start', 'user', (call) =>
      openedRecord(
        call,
        once(call, 'start', () => start(call), stillStands),
      ),
    ),
    post('/p/live/runtime/v2/records/:id/continue', 'user', (call) =>
      openedRecord(
        call,
        once(call, `continue ${call.path.id}`, () => goOn(call), stillStands),
      ),
    ),
    /** Looks at the relay at once, in case its word hasn't come yet. */
    post('/p/live/runtime/v2/records/:id/media-check', 'user', (call) => {
      const broadcast = ownBroadcast(call);
      const control = ownControl(call, broadcast);
      if (call.streams.isRunning(control.streamId)) pictureCame(call, broadcast, control);
      else pictureLost(call, broadcast, control);
      return currentRecord(call, broadcast);
    }),
    post('/p/live/runtime/v2/records/:id/takeover/cancel', 'user', (call) => {
      const broadcast = ownBroadcast(call);
      const isCancelled = once(call, `cancel ${broadcast.id}`, () => {
        const control = ownControl(call, broadcast);
        if (control.status === 'REVOKED') throw noControl();
        if (control.status === 'ACTIVE') return false;
        giveUpTakeover(call, broadcast, control);
        return true;
      });
      return {
        resultType: isCancelled ? 'CANCELLED' : 'ALREADY_ACTIVATED',
        cancelled: isCancelled,
        controlStatus: isCancelled ? 'NONE' : 'ACTIVE',
        liveRecordId: broadcast.id,
      };
    }),
    /** Also of one that has ended by itself: its anchor gets to see what it was. */
    post('/p/live/runtime/v2/records/:id/stop', 'user', (call) => {
      const broadcast = ownBroadcast(call);
      if (ownControl(call, broadcast).status !== 'ACTIVE') throw noControl();
      endBroadcast(call, broadcast, 'ANCHOR_STOPPED');
      return stopRecord(call.world, broadcast);
    }),

    get('/p/live/runtime/v2/anchors/me/current', 'user', (call) =>
      currentRecord(call, call.world.get(broadcasts).of(call.user.id)),
    ),
    get('/p/live/runtime/v2/rooms/:id/snapshot', 'anybody', (call) => {
      const broadcast = call.world.get(broadcasts).of(call.path.id);
      return broadcast && snapshotRecord(call, broadcast);
    }),
  ],
};

/*
 * Asks whether a viewer may record a room's screen, and reports that recording has started. Both
 * rows name the room in the same way; the status row also reads the answer into a record and fails
 * when there is no data.
 */
import { type RecordOf, record, trimmedFlag } from '../../../json/record';
import { provide } from '../../../state/provider';
import { missing, objectOr } from '../answer-shapes';
import { type ApiOf, apiOf, get, post } from '../endpoint';

/** Whether the viewer may record the room's screen. */
export const LiveRoomRecordPermissionStatusDto = record({ hasRecordPermission: trimmedFlag });
export type LiveRoomRecordPermissionStatusDto = RecordOf<typeof LiveRoomRecordPermissionStatusDto>;

/**
 * Spread into getStatus and used whole by reportUse, so even that POST carries the trimmed roomId
 * in its query.
 */
const ofRoom = { query: ({ roomId }: { roomId: string }) => ({ roomId: roomId.trim() }) };

const rows = {
  getStatus: get('/p/live/access/record-permission/status', {
    ...ofRoom,
    read: objectOr('getRecordPermissionStatus: data 为空或不是对象', LiveRoomRecordPermissionStatusDto),
    empty: missing('查询直播间录屏权限失败：data 为空'),
  }),
  /** A recording has begun. */
  reportUse: post('/p/live/access/record-permission/use', ofRoom),
};

export type LiveRoomRecordPermissionApi = ApiOf<typeof rows>;

export const liveRoomRecordPermissionApiProvider = provide(
  'liveRoomRecordPermissionApiProvider',
  (ref): LiveRoomRecordPermissionApi => apiOf(ref, rows),
  { keep: 'app' },
);

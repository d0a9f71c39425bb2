/*
 * Defines the calls that lock a live room with a password, check a password, and read the lock's
 * status and the permission to use it. Each row shapes its own query or body, and apiOf turns the
 * rows into the methods that the provider hands out. The two reading rows turn the answer into a
 * record and name an error for absent data.
 */
import { type RecordOf, record, text, trimmedFlag, whole } from '../../../json/record';
import { provide } from '../../../state/provider';
import { missing, objectOr } from '../answer-shapes';
import { type ApiOf, apiOf, get, post, put } from '../endpoint';

export const LiveRoomEncryptStatusDto = record({
  roomId: text,
  encryptEnabled: trimmedFlag,
  encryptRequired: trimmedFlag,
  hasEncryptPermission: trimmedFlag,
  passwordMasked: text,
  passwordVersion: whole,
});
export type LiveRoomEncryptStatusDto = RecordOf<typeof LiveRoomEncryptStatusDto>;

/** Whether an anchor may lock rooms at all. */
export const LiveRoomEncryptFeaturePermissionDto = record({ hasEncryptPermission: trimmedFlag });
export type LiveRoomEncryptFeaturePermissionDto = RecordOf<typeof LiveRoomEncryptFeaturePermissionDto>;

interface InRoom {
  readonly roomId: string;
}

/** Rooms that only those enter who know the password. */
const rows = {
  config: put('/p/live/liveRoom/encrypt/config', {
    // A blank password becomes undefined and drops out of the JSON: ' r1 ' with password ' ' sends
    // just roomId "r1" and encryptEnabled.
    body: ({
      roomId,
      encryptEnabled,
      password,
    }: InRoom & { encryptEnabled: boolean; password?: string }) => ({
      roomId,
      encryptEnabled,
      password: password?.trim() || undefined,
    }),
    digitsIfWhole: ['roomId'],
  }),
  /** Fails for a wrong password. */
  verify: post('/p/live/liveRoom/encrypt/verify', {
    // roomId ' 1024 ' goes out as the number 1024, but the password stays a string, so ' 0420 '
    // keeps its leading zero as "0420".
    body: ({ roomId, password }: InRoom & { password: string }) => ({
      roomId,
      password: password.trim(),
    }),
    digitsIfWhole: ['roomId'],
  }),
  getStatus: get('/p/live/liveRoom/encrypt/status', {
    // Trimmed here because this row has no digitsIfWhole.
    query: ({ roomId }: InRoom) => ({ roomId: roomId.trim() }),
    read: objectOr('getEncryptStatus: data 为空或不是对象', LiveRoomEncryptStatusDto),
    empty: missing('查询直播间加密状态失败：data 为空'),
  }),
  getPermission: get('/p/live/liveRoom/encrypt/permission', {
    read: objectOr('getEncryptPermission: data 为空或不是对象', LiveRoomEncryptFeaturePermissionDto),
    empty: missing('查询加密直播功能权限失败：data 为空'),
  }),
};

export type LiveRoomEncryptApi = ApiOf<typeof rows>;

export const liveRoomEncryptApiProvider = provide(
  'liveRoomEncryptApiProvider',
  (ref): LiveRoomEncryptApi => apiOf(ref, rows),
  { keep: 'app' },
);

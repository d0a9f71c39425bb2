import { Log } from '@/core/log/log';
import { provideAsync } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { screenSecurityServiceProvider } from '@/shared/device/screen-security-service';
import { liveRoomRecordPermissionRepositoryProvider } from '../../room/data/live-room-record-permission-repository';
import { currentVisitProvider } from '../../room/visit/current-visit';

/**
 * Whether the viewer may record this room's screen. False, also when nobody can say, keeps the room out of recordings;
 * one that begins all the same is reported, once in a visit.
 */
export const recordPermissionProvider = provideAsync<boolean>(
  'recordPermission',
  async (ref) => {
    const { container } = ref;
    const visit = container.read(currentVisitProvider);
    // The page of a room that one has left asks once more.
    if (!visit) return true;
    const { roomId } = visit;
    const permissions = container.handle(liveRoomRecordPermissionRepositoryProvider);
    const screen = container.handle(screenSecurityServiceProvider);
    let isReported = false;
    screen.setScreenCaptureChangedHandler((isCaptured) => {
      if (!isCaptured || isReported) return;
      isReported = true;
      void permissions.reportUse(roomId);
    });
    ref.onDispose(() => screen.setScreenCaptureChangedHandler(null));

    if (!container.read(currentUserIdProvider)) return false;
    try {
      const { hasRecordPermission } = await permissions.getStatus(roomId);
      return hasRecordPermission;
    } catch (error) {
      Log.w(`[RecordPermission] 同步失败，按无权限开保护 roomId=${roomId}`, error);
      return false;
    }
  },
  { keep: 'visit' },
);

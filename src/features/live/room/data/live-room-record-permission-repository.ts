import {
  type LiveRoomRecordPermissionApi,
  type LiveRoomRecordPermissionStatusDto,
  liveRoomRecordPermissionApiProvider,
} from '@/core/network/api/live/live-room-record-permission-api';
import { ServiceCalls } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';

/** Whether a viewer may record a room's screen. */
export class LiveRoomRecordPermissionRepositoryImpl {
  constructor(
    private readonly api: LiveRoomRecordPermissionApi,
    private readonly calls: ServiceCalls,
  ) {}

  getStatus(roomId: string): Promise<LiveRoomRecordPermissionStatusDto> {
    return this.calls.make({ name: '查询直播间录屏权限', quiet: 'butSignedOut' }, () =>
      this.api.getStatus({ roomId }),
    );
  }

  /** A recording has begun. It goes on whether or not the service has heard of it. */
  async reportUse(roomId: string): Promise<void> {
    await this.calls.make({ name: '上报开始录屏', quiet: 'always' }, () => this.api.reportUse({ roomId }));
  }
}

export const liveRoomRecordPermissionRepositoryProvider = provide(
  'liveRoomRecordPermissionRepositoryProvider',
  (ref) =>
    new LiveRoomRecordPermissionRepositoryImpl(
      ref.handle(liveRoomRecordPermissionApiProvider),
      new ServiceCalls(ref, { asksToSignIn: true }),
    ),
  { keep: 'app' },
);

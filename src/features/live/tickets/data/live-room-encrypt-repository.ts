/** Rooms that only those enter who know the password. */
import {
  type LiveRoomEncryptApi,
  liveRoomEncryptApiProvider,
} from '@/core/network/api/live/live-room-encrypt-api';
import { actCall, ServiceCalls, serviceCall } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';

export class LiveRoomEncryptRepositoryImpl {
  constructor(
    private readonly api: LiveRoomEncryptApi,
    private readonly calls: ServiceCalls,
  ) {}

  /** Whether the user may lock a room at all. */
  getPermission() {
    return this.calls.make({ name: '查询加密直播功能权限', quiet: 'butSignedOut' }, () =>
      this.api.getPermission(),
    );
  }

  getStatus(roomId: string) {
    return this.calls.make(serviceCall('查询直播间加密状态', 'load the password setting'), () =>
      this.api.getStatus({ roomId }),
    );
  }

  async config(ask: Parameters<LiveRoomEncryptApi['config']>[0]): Promise<void> {
    await this.calls.make(serviceCall('设置直播间密码', 'set the password'), () => this.api.config(ask));
  }

  /** Fails for a wrong password, which only the caller tells the user. */
  async verify(ask: { roomId: string; password: string }): Promise<void> {
    await this.calls.make({ ...actCall('验证直播间密码', 'check the password'), outcome: () => true }, () =>
      this.api.verify(ask),
    );
  }
}

export const liveRoomEncryptRepositoryProvider = provide(
  'liveRoomEncryptRepositoryProvider',
  (ref) =>
    new LiveRoomEncryptRepositoryImpl(
      ref.handle(liveRoomEncryptApiProvider),
      new ServiceCalls(ref, { asksToSignIn: true }),
    ),
  { keep: 'app' },
);

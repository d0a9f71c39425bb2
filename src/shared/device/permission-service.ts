import { SerialQueue } from '@/core/async/serial-queue';
import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import { type Permission, type PermissionStatus, permissionsChannel } from '@/host/channels/permissions';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';

const labels: Readonly<Record<Permission, string>> = {
  camera: '相机 ',
  microphone: '麦克风 ',
  installPackages: '安装未知应用',
};

/**
 * Asks the user for what the app needs the system's leave for, one request after another, since two of the system's
 * dialogs can't be open at once. Nothing here fails: what can't be asked for is refused. Who asked says so to the user.
 */
export class PermissionService {
  private readonly queue = new SerialQueue();

  constructor(private readonly bridge: HostBridge) {}

  /** True when both camera and microphone may be used. */
  requestCapturePermissions(): Promise<boolean> {
    return this.request(['camera', 'microphone'], '采集');
  }

  requestInstallPackages(): Promise<boolean> {
    return this.request(['installPackages'], '安装未知应用');
  }

  requestCamera(): Promise<boolean> {
    return this.request(['camera'], '相机');
  }

  private request(permissions: readonly Permission[], purpose: string): Promise<boolean> {
    return this.queue.add(async () => {
      try {
        const missing = await this.missingOf(permissions);
        if (missing.length === 0) return true;
        const answers = await this.bridge.invoke(permissionsChannel, 'request', { permissions: missing });
        for (const permission of missing) log(labels[permission], answers[permission]);
        return (await this.missingOf(permissions)).length === 0;
      } catch (error) {
        Log.e(`[PermissionService] 请求${purpose}权限异常`, error);
        return false;
      }
    });
  }

  private async missingOf(permissions: readonly Permission[]): Promise<readonly Permission[]> {
    const statuses = await this.bridge.invoke(permissionsChannel, 'read', { permissions });
    return permissions.filter((permission) => statuses[permission] !== 'granted');
  }
}

function log(label: string, status: PermissionStatus | undefined): void {
  if (status === 'granted') Log.i(`[PermissionService] ${label}权限已授予`);
  else if (status === 'permanentlyDenied') {
    Log.w(`[PermissionService] ${label}权限被永久拒绝，可引导用户前往系统设置开启`);
  } else Log.w(`[PermissionService] ${label}权限未授予：${status}`);
}

export const permissionServiceProvider = provide(
  'permissionServiceProvider',
  (ref) => new PermissionService(ref.handle(hostBridgeProvider)),
  { keep: 'app' },
);

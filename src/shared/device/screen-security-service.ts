import { SerialQueue } from '@/core/async/serial-queue';
import { isJsonObject } from '@/core/json/json-object';
import { jsonParseBool } from '@/core/json/json-readers';
import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import { appScreenSecurityChannel } from '@/host/channels/app-screen-security';
import { type HostBridge, hostBridgeProvider } from '@/host/host-bridge';
import { HostReportedError, HostUnsupportedError } from '@/host/host-errors';

/**
 * Keeps the screen out of recordings while at least one scope asks for it, and tells when one begins or ends. Calls of
 * the host never overtake each other, and one that failed is made up for by the next.
 */
export class ScreenSecurityService {
  private scopeCount = 0;
  /** What the host has confirmed last. */
  private appliedProtection: boolean | null = null;
  private readonly queue = new SerialQueue();
  private captureChangedHandler: ((isCaptured: boolean) => void) | null = null;

  constructor(private readonly bridge: HostBridge) {
    bridge.listen(appScreenSecurityChannel, 'onScreenCaptureChanged', (capture) =>
      this.captureChangedHandler?.(isCaptured(capture)),
    );
  }

  acquireProtectedScope(): Promise<void> {
    this.scopeCount++;
    return this.queue.add(() => this.applyProtection());
  }

  async releaseProtectedScope(): Promise<void> {
    if (this.scopeCount === 0) return Log.w('屏幕安全保护作用域释放次数超过获取次数');
    this.scopeCount--;
    await this.queue.add(() => this.applyProtection());
  }

  /** There is one handler; null takes it away. */
  setScreenCaptureChangedHandler(handler: ((isCaptured: boolean) => void) | null): void {
    this.captureChangedHandler = handler;
  }

  private async applyProtection(): Promise<void> {
    const enabled = this.scopeCount > 0;
    if (enabled === this.appliedProtection) return;
    try {
      await this.bridge.invoke(appScreenSecurityChannel, 'setProtectionEnabled', { enabled });
      this.appliedProtection = enabled;
    } catch (error) {
      if (error instanceof HostUnsupportedError) Log.w('屏幕安全原生能力暂不可用', error);
      else if (error instanceof HostReportedError) Log.e('更新屏幕安全状态失败', error);
      else Log.e('更新屏幕安全状态出现未知异常', error);
    }
  }
}

function isCaptured(capture: unknown): boolean {
  const captured = isJsonObject(capture) ? capture.captured : false;
  return jsonParseBool(typeof captured === 'string' ? captured.trim() : captured);
}

export const screenSecurityServiceProvider = provide(
  'screenSecurityServiceProvider',
  (ref) => new ScreenSecurityService(ref.handle(hostBridgeProvider)),
  { keep: 'app' },
);

/*
 * Starts the SDK for one application id and remembers when that has worked. Calls to `ensure` for
 * the same id share one attempt, while another id starts its own beside it. A code other than 0 is
 * logged, not thrown, so callers must look at `isDone` to learn the result.
 */
import { Log } from '@/core/log/log';
import { imSdkChannel } from '@/host/channels/im-sdk';
import type { SdkCalls } from './sdk-calls';

/** Makes the SDK ready, once in a run: the first application id that works is kept. */
export class TencentImStart {
  isDone = false;
  private sdkAppId: number | null = null;
  private running: { readonly sdkAppId: number; readonly end: Promise<void> } | null = null;

  constructor(
    private readonly sdk: SdkCalls,
    private readonly onDone: () => void,
  ) {}

  async ensure(asked: number | null): Promise<void> {
    if (this.isDone) {
      if (asked && asked !== this.sdkAppId)
        Log.w(`[TencentImService] initSDK 已用 sdkAppId=${this.sdkAppId}，忽略请求 id=${asked}`);
      return;
    }
    // Null, 0 or a negative id falls back to the last one tried, so a call without an id can
    // repeat a failed start.
    const sdkAppId = asked && asked > 0 ? asked : this.sdkAppId;
    if (!sdkAppId) return Log.w('[TencentImService] sdkAppId 未就绪：需 registerOrLogin 返回有效 sdkAppId');
    if (this.running?.sdkAppId === sdkAppId) return this.running.end;
    const running = { sdkAppId, end: this.initialize(sdkAppId) };
    this.running = running;
    try {
      await running.end;
    } finally {
      // A call with another id may have replaced `running` meanwhile; clearing it blindly would
      // lose that attempt.
      if (this.running === running) this.running = null;
    }
  }

  private async initialize(sdkAppId: number): Promise<void> {
    this.sdkAppId = sdkAppId;
    const { code, desc } = await this.sdk.invoke(imSdkChannel, 'initialize', { sdkAppId });
    if (code !== 0) return Log.w(`[TencentImService] initSDK 失败 code=${code} desc=${desc}`);
    // Two ids can be under way together; this keeps `onDone` from running twice.
    if (this.isDone) return;
    this.isDone = true;
    this.onDone();
    Log.i(`[TencentImService] initSDK ok sdkAppId=${sdkAppId}`);
  }
}

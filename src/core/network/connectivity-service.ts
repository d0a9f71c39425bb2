import { clock } from '../async/clock';
import { inForegroundProvider } from '../lifecycle/in-foreground-provider';
import { Log } from '../log/log';
import { Controller, provideController } from '../state/provider';
import { type ConnectionKind, deviceConnectivityProvider } from './device-connectivity';

type Kinds = readonly ConnectionKind[];

/** Changes are told as they come; this long after the start the device is asked once, in case there was none. */
const FIRST_READING_MS = 2000;

/**
 * The kinds of connection that the device has now; null until it has told any. In the background nothing is asked and
 * nothing is believed, since a sleeping device reports connections that come and go. Only a clear "none" counts as
 * offline.
 */
export class ConnectivityService extends Controller<Kinds | null> {
  private readonly device = this.ref.handle(deviceConnectivityProvider);
  private latest: Kinds | null = null;

  protected override build(): null {
    this.ref.onDispose(this.device.listen((kinds) => this.isInFront && this.tell(kinds)));
    this.ref.onDispose(clock.after(FIRST_READING_MS, () => this.refreshFromSystem()));
    this.ref.listen(inForegroundProvider, (isInFront) => isInFront && this.refreshFromSystem());
    return null;
  }

  /** The newest that is known, asked for or told. */
  get latestConnectionKinds(): Kinds | null {
    return this.latest;
  }

  /** Asks the device. When that can't be done, what it said last counts. */
  async hasConnection(): Promise<boolean> {
    try {
      if (this.isInFront) this.latest = await this.device.read();
    } catch (error) {
      Log.e('hasConnection 检测失败', error);
    }
    return this.latest === null || isConnected(this.latest);
  }

  private async refreshFromSystem(): Promise<void> {
    if (!this.isInFront) return;
    try {
      const kinds = await this.device.read();
      if (this.isInFront) this.tell(kinds);
    } catch (error) {
      Log.e('网络检测失败', error);
    }
  }

  private tell(kinds: Kinds): void {
    this.latest = kinds;
    this.state = kinds;
  }

  private get isInFront(): boolean {
    return this.ref.container.read(inForegroundProvider);
  }
}

export function isConnected(kinds: Kinds): boolean {
  return !kinds.includes('none');
}

export const connectivityServiceProvider = provideController(
  'connectivityServiceProvider',
  () => new ConnectivityService(),
  { keep: 'app' },
);

import { HostBridge } from '@/host/host-bridge';

type Answer = number | null | Error | Promise<number | null>;

/** A host whose live SDK answers 0 to everything but what `answers` says, and notes what it was asked. */
export class FakeLiveHost {
  readonly calls: string[] = [];
  readonly answers: Record<string, (argument: Record<string, unknown>) => Answer> = {};
  readonly bridge: HostBridge;
  private hear: (channel: string, event: string, argument: unknown) => void = () => {};
  /** Of the player or pusher that was made last. */
  private identifier = '';

  constructor() {
    this.bridge = new HostBridge({
      listen: (hear) => {
        this.hear = hear;
      },
      call: async (_, method, argument) => {
        const { identifier, ...given } = Object(argument);
        if (method.startsWith('createNative')) this.identifier = identifier;
        const values = Object.values(given).join(' ');
        this.calls.push(`${method} ${values}`.trim());
        const answer = await this.answers[method]?.(given);
        if (answer instanceof Error) throw answer;
        return answer === undefined ? 0 : answer;
      },
    });
  }

  /** What the calls since the last look were. */
  take(): string[] {
    return this.calls.splice(0);
  }

  tellPlayer(type: string, params: unknown = {}): void {
    this.hear('live_cloud_player', 'onPlayerListener', { identifier: this.identifier, type, params });
  }

  tellPusher(type: string, params: unknown = {}): void {
    this.hear('live_cloud_pusher', 'onPusherListener', { identifier: this.identifier, type, params });
  }
}

import { HostBridge } from '@/host/host-bridge';

type Answer = unknown;

/** A host whose media answer 0 to everything but what `answers` says, and note what they were asked. */
export class FakeMediaHost {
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
        const { identifier, playerId: _player, ...given } = Object(argument);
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

  tell(channel: string, event: string, argument: unknown = null): void {
    this.hear(channel, event, argument);
  }

  tellPlayer(type: string, params: unknown = {}): void {
    this.hear('live_cloud_player', 'onPlayerListener', { identifier: this.identifier, type, params });
  }

  /** Tells the first player of films. */
  tellFilm(event: number, params: object = {}): void {
    this.hear('vod_player', 'onPlayerEvent', { playerId: 1, event: { event, ...params } });
  }

  tellPusher(type: string, params: unknown = {}): void {
    this.hear('live_cloud_pusher', 'onPusherListener', { identifier: this.identifier, type, params });
  }
}

/**
 * Plays the host where there is none, so that every feature runs in a browser. It answers at the level of the host's
 * own calls: what the app does around them (time-outs, retries, recoveries) runs for real.
 *
 * Each channel's answers stand in the file of `answers/` that bears its name, and are loaded with its first call.
 */
import { SingleFlight } from '@/core/async/single-flight';
import { Log } from '@/core/log/log';
import type { AnswerOf, ArgumentOf, Channel, EventName, EventOf, MethodName } from '../channel';
import { backKeyChannel } from '../channels/back-key';
import type { HearHost, HostTransport } from '../host-bridge';
import { HostReportedError, HostUnsupportedError } from '../host-errors';
import { deviceHubAddress, joinDeviceHub } from './device-hub';
import { DeviceSwitches } from './device-switches';
import { type CallFault, isOf, meetFault } from './meet-fault';

/** What answers have at hand. */
export interface StandInDevice {
  readonly switches: DeviceSwitches;
  /** Tells the app an event of any channel. */
  tell<C extends Channel, E extends EventName<C>>(channel: C, event: E, argument: EventOf<C, E>): void;
  /** For another app in front: the back key is its own until it lets go. */
  takeBackKey(press: () => void): () => void;
}

/**
 * To fail as a host does, an answer throws a `HostReportedError` or a `HostUnsupportedError`; whatever else it throws
 * is reported under its name.
 */
export type Answers<C extends Channel> = {
  readonly [M in MethodName<C>]: (argument: ArgumentOf<C, M>) => AnswerOf<C, M> | Promise<AnswerOf<C, M>>;
};

type Answer = (argument: unknown) => unknown;
type AnswerFile = { readonly standIn: (device: StandInDevice) => Readonly<Record<string, Answer>> };

const files = import.meta.glob<AnswerFile>(['./answers/*.ts', '!./answers/*.test.ts']);

/** An answer file exports this as `standIn`. `start` runs once, with the channel's first call. */
export function answering<C extends Channel>(
  _channel: C,
  start: (device: StandInDevice) => Answers<C>,
): AnswerFile['standIn'] {
  return start as AnswerFile['standIn'];
}

const none: readonly CallFault[] = [];

export class StandIn implements HostTransport, StandInDevice {
  readonly switches = new DeviceSwitches();
  private hear: HearHost = () => {};
  private pressBack: (() => void) | null = null;
  private readonly started = new Map<string, Readonly<Record<string, Answer>>>();
  private readonly starting = new SingleFlight();

  constructor(hub = deviceHubAddress()) {
    if (hub)
      joinDeviceHub(hub, this.switches, (channel, ...event) => {
        if (channel === backKeyChannel.name && this.pressBack) this.pressBack();
        else this.hear(channel, ...event);
      });
    else this.switches.endRefresh();
  }

  readonly tell: StandInDevice['tell'] = (channel, event, argument) =>
    this.hear(channel.name, event, argument);

  /** A browser's own button counts, too. */
  readonly takeBackKey: StandInDevice['takeBackKey'] = (press) => {
    this.pressBack = press;
    addEventListener('popstate', press);
    return () => {
      this.pressBack = null;
      removeEventListener('popstate', press);
    };
  };

  /** Once a channel has been called, further calls reach their answer before this returns. */
  async call(channel: string, method: string, argument: unknown): Promise<unknown> {
    const answers = this.started.get(channel) ?? (await this.start(channel));
    const answer = answers[method];
    if (!answer) throw new HostUnsupportedError(channel, method);
    const fault = this.switches.get<readonly CallFault[]>('host.faults', none).find(isOf(channel, method));
    if (fault) return meetFault(fault, () => answer(argument));
    try {
      return await answer(argument);
    } catch (error) {
      if (error instanceof HostReportedError || error instanceof HostUnsupportedError) throw error;
      Log.w(`[StandIn] answer failed channel=${channel} method=${method}`, error);
      throw new HostReportedError((error as Error).name, (error as Error).message);
    }
  }

  listen(hear: HearHost): void {
    this.hear = hear;
  }

  private start(channel: string): Promise<Readonly<Record<string, Answer>>> {
    return this.starting.run(channel, async () => {
      const file = await files[`./answers/${answerFileName(channel)}.ts`]?.();
      const answers = file?.standIn(this) ?? {};
      this.started.set(channel, answers);
      return answers;
    });
  }
}

/** `morvane/app_update` is answered by `app-update.ts`, `morvane/device_environment/events` by `device-environment-events.ts`. */
export function answerFileName(channel: string): string {
  return channel.replace(/^morvane[./]/, '').replace(/[^a-z0-9]+/gi, '-');
}

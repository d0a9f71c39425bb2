import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import type { AnswerOf, ArgumentOf, Channel, EventName, EventOf, MethodName } from './channel';
import { HostAnswerError, HostUnsupportedError } from './host-errors';
import { type Shape, ShapeError } from './shapes';

/** Carries calls to whoever plays the host and brings back what comes of them. It knows no channel. */
export interface HostTransport {
  /** Fails with a `HostUnsupportedError` or a `HostReportedError`; may never end. */
  call(channel: string, method: string, argument: unknown): Promise<unknown>;
  /** From now on tells every event of the host. */
  listen(hear: HearHost): void;
}

export type HearHost = (channel: string, event: string, argument: unknown) => void;

/**
 * The one way to the native application around the page. A call ends with the answer in its declared type or with one
 * of the errors in `host-errors.ts`. A host may take as long as its user does, so there is no time-out here: who can't
 * wait for ever says so with `withTimeOut`.
 */
export class HostBridge {
  private readonly listeners = new Map<string, Set<(argument: unknown) => void>>();

  constructor(private readonly transport: HostTransport) {
    transport.listen((channel, event, argument) => {
      for (const tell of [...(this.listeners.get(`${channel} ${event}`) ?? [])]) tell(argument);
    });
  }

  async invoke<C extends Channel, M extends MethodName<C>>(
    channel: C,
    method: M,
    ...[argument]: ArgumentOf<C, M> extends void ? [] : [ArgumentOf<C, M>]
  ): Promise<AnswerOf<C, M>> {
    const answer = await this.transport.call(channel.name, method, argument ?? null);
    try {
      return (channel.methods[method] as { answer: Shape<AnswerOf<C, M>> }).answer(answer);
    } catch (error) {
      if (error instanceof ShapeError) throw new HostAnswerError(channel.name, method, error.message);
      throw error;
    }
  }

  /** Tells each event until the answered function is called. An event in another shape is logged and dropped. */
  listen<C extends Channel, E extends EventName<C>>(
    channel: C,
    event: E,
    tell: (argument: EventOf<C, E>) => void,
  ): () => void {
    const name = `${channel.name} ${event}`;
    const shape = channel.events[event] as Shape<EventOf<C, E>>;
    const hear = (argument: unknown) => {
      try {
        tell(shape(argument));
      } catch (error) {
        Log.e(`[HostBridge] event failed event=${name}`, error);
      }
    };
    const hearing = this.listeners.get(name) ?? new Set();
    this.listeners.set(name, hearing.add(hear));
    return () => hearing.delete(hear);
  }
}

const nobody: HostTransport = {
  call: async (channel, method) => {
    throw new HostUnsupportedError(channel, method);
  },
  listen: () => {},
};

/** Nobody answers until the start has put the opened host in place. */
export const hostBridgeProvider = provide('hostBridgeProvider', () => new HostBridge(nobody), {
  keep: 'app',
});

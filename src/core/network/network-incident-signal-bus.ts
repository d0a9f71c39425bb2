import { provide } from '../state/provider';

/** A request failed in a way that may mean that the network is gone. */
export interface NetworkIncidentSignal {
  readonly source: 'httpClient';
  readonly kind: 'connectionError' | 'timeout';
}

/** Carries such signals from the client to whoever finds out what is behind them. */
export class NetworkIncidentSignalBus {
  private readonly listeners = new Set<(signal: NetworkIncidentSignal) => void>();

  /** Listeners are told a moment later, so that the request doesn't suffer from what one of them breaks. */
  report(signal: NetworkIncidentSignal): void {
    for (const tell of this.listeners) queueMicrotask(() => tell(signal));
  }

  /** Answers how to stop listening. */
  listen(tell: (signal: NetworkIncidentSignal) => void): () => void {
    this.listeners.add(tell);
    return () => this.listeners.delete(tell);
  }
}

export const networkIncidentSignalBusProvider = provide(
  'networkIncidentSignalBusProvider',
  () => new NetworkIncidentSignalBus(),
  { keep: 'app' },
);

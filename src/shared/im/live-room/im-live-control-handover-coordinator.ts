/*
 * Carries handover signals between the messaging service and whoever listens in the app. One
 * listener on the service passes incoming signals on to a set of local ones; outgoing signals go
 * through `send`, which refuses them once the coordinator is disposed or the caller's own
 * condition no longer holds. `dispose` ends both directions for good.
 */
import { provide } from '@/core/state/provider';
import { type ImService, imServiceProvider } from '../im-service';
import type { ImLiveControlHandoverSignal } from './im-live-control-handover-signal';

type Sent = Omit<ImLiveControlHandoverSignal, 'kind'>;

/**
 * Shared by the whole module, so that each coordinator gets a key of its own: the first is
 * `live-control-handover-1`.
 */
let count = 0;

/** Through which an anchor's devices hand a broadcast over to each other. */
export class ImLiveControlHandoverCoordinator {
  private readonly key = `live-control-handover-${++count}`;
  /**
   * A set: the same function added twice hears a signal once, and the first removal ends it.
   */
  private readonly listeners = new Set<(signal: ImLiveControlHandoverSignal) => void>();
  private isDisposed = false;

  constructor(private readonly im: ImService) {
    im.addLiveControlHandoverListener(this.key, (signal) => {
      // Goes through a copy, so that a listener may leave or join while a signal is being told.
      for (const hear of [...this.listeners]) hear(signal);
    });
  }

  get isReady(): boolean {
    return !this.isDisposed && this.im.isLiveControlHandoverReady;
  }

  /** Tells each signal, at once and once, until the answered function is called. */
  listen(hear: (signal: ImLiveControlHandoverSignal) => void): () => void {
    this.listeners.add(hear);
    return () => this.listeners.delete(hear);
  }

  sendPushReady(signal: Sent, isStillValid?: () => boolean): Promise<void> {
    return this.send({ kind: 'pushReady', ...signal }, isStillValid);
  }

  sendRevoked(signal: Sent, isStillValid?: () => boolean): Promise<void> {
    return this.send({ kind: 'revoked', ...signal }, isStillValid);
  }

  /**
   * The flag comes first and stays: from here on `isReady` is false, `send` fails, and the check
   * handed over with an earlier signal answers false.
   */
  dispose(): void {
    this.isDisposed = true;
    this.im.removeLiveControlHandoverListener(this.key);
    this.listeners.clear();
  }

  private async send(signal: ImLiveControlHandoverSignal, isStillValid = () => true): Promise<void> {
    if (this.isDisposed) throw new Error('直播控制信令协调器已释放');
    if (!isStillValid()) throw new Error('直播控制信令上下文已失效');
    // The condition goes along as a function, not as a result, so that the service can ask again
    // later, when either answer may have changed.
    await this.im.sendLiveControlHandoverSignal(signal, () => !this.isDisposed && isStillValid());
  }
}

export const liveControlHandoverCoordinatorProvider = provide(
  'liveControlHandoverCoordinatorProvider',
  (ref) => {
    const coordinator = new ImLiveControlHandoverCoordinator(ref.handle(imServiceProvider));
    ref.onDispose(() => coordinator.dispose());
    return coordinator;
  },
  { keep: 'app' },
);

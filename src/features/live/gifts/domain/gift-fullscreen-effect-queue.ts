/**
 * Films over the whole screen that wait for their turn, each as often as the gift was sent. Ten thousand of one gift are
 * one entry. The queue itself never changes: each operation answers a new one.
 */
import type { Gift } from './gift';
import type { GiftEffect } from './gift-effect';

export interface GiftFullscreenEffectPlay {
  readonly instanceId: string;
  readonly gift: Gift;
  readonly effect: GiftEffect;
}

export interface GiftFullscreenEffectBatch {
  readonly gift: Gift;
  readonly effect: GiftEffect;
  /** Each play has a number of its own, the next one the next number. */
  readonly firstSerial: number;
  readonly quantity: number;
}

export class GiftFullscreenEffectQueue {
  static readonly empty = new GiftFullscreenEffectQueue([]);

  /** The play that is due: the same object as long as it is. */
  readonly first: GiftFullscreenEffectPlay | null;

  private constructor(private readonly batches: readonly GiftFullscreenEffectBatch[]) {
    this.first = batches[0] ? playOf(batches[0]) : null;
  }

  /** Plays that wait. */
  get length(): number {
    return this.batches.reduce((sum, { quantity }) => sum + quantity, 0);
  }

  get batchCount(): number {
    return this.batches.length;
  }

  append(batch: GiftFullscreenEffectBatch): GiftFullscreenEffectQueue {
    if (batch.quantity < 1) throw new RangeError('播放次数必须大于零');
    return new GiftFullscreenEffectQueue([...this.batches, batch]);
  }

  withoutFirst(): GiftFullscreenEffectQueue {
    const [first, ...others] = this.batches;
    if (!first) return this;
    if (first.quantity === 1) return new GiftFullscreenEffectQueue(others);
    const rest = { ...first, firstSerial: first.firstSerial + 1, quantity: first.quantity - 1 };
    return new GiftFullscreenEffectQueue([rest, ...others]);
  }
}

const playOf = ({ gift, effect, firstSerial }: GiftFullscreenEffectBatch): GiftFullscreenEffectPlay => ({
  instanceId: `gift_fullscreen_${firstSerial}`,
  gift,
  effect,
});

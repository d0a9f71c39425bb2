import { isFilter, type LiveBeautyEffectId } from '../live/live-beauty-effect-id';

/** The effects in use. Without any, the engine needn't look at the pictures. */
export class LiveBeautyProcessingDemand {
  private readonly used = new Map<LiveBeautyEffectId, number>();

  get shouldProcessFrames(): boolean {
    return this.used.size > 0;
  }

  /** Each with its value. */
  get effects(): readonly (readonly [LiveBeautyEffectId, number])[] {
    return [...this.used];
  }

  /** There is one filter at a time. */
  update(effect: LiveBeautyEffectId, value: number): void {
    const isUsed = value !== 0 && effect !== 'filterNone';
    if (effect === 'filterNone' || (isUsed && isFilter(effect)))
      for (const other of [...this.used.keys()]) if (isFilter(other)) this.used.delete(other);
    if (isUsed) this.used.set(effect, value);
    else this.used.delete(effect);
  }

  clear(): void {
    this.used.clear();
  }
}

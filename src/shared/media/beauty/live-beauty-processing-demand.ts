import { isFilter, type LiveBeautyEffectId } from '../live/live-beauty-effect-id';

/** The effects in use. Without any, the engine needn't look at the pictures. */
export class LiveBeautyProcessingDemand {
  private readonly used = new Set<LiveBeautyEffectId>();

  get shouldProcessFrames(): boolean {
    return this.used.size > 0;
  }

  /** There is one filter at a time. */
  update(effect: LiveBeautyEffectId, value: number): void {
    const isUsed = value !== 0 && effect !== 'filterNone';
    if (effect === 'filterNone' || (isUsed && isFilter(effect)))
      for (const other of [...this.used]) if (isFilter(other)) this.used.delete(other);
    if (isUsed) this.used.add(effect);
    else this.used.delete(effect);
  }

  clear(): void {
    this.used.clear();
  }
}

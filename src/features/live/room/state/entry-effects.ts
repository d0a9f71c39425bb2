import { Controller, provideController } from '@/core/state/provider';

/** Whether cards may greet who comes in: the user can switch them off, and a device that runs hot does so by itself. */
export class EntryEffects extends Controller<boolean> {
  protected override build(): boolean {
    return true;
  }

  allow(isOn: boolean): void {
    if (this.state !== isOn) this.state = isOn;
  }
}

export const entryEffectsProvider = provideController('entryEffects', () => new EntryEffects(), {
  keep: 'visit',
});

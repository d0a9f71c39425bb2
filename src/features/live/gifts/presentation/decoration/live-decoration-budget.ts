/** Tells the room's decorations when the phone is so hot that they should hold back. */
import { type Cancel, clock } from '@/core/async/clock';
import { Log } from '@/core/log/log';
import { Controller, provideController } from '@/core/state/provider';
import type {
  DeviceEnvironmentEvent,
  DeviceThermalEvent,
  DeviceThermalLevel,
} from '@/shared/device/device-environment-event';
import {
  deviceEnvironmentEventsProvider,
  deviceThermalEventsProvider,
} from '@/shared/device/device-environment-source';
import { entryEffectsProvider } from '../../../room/state/entry-effects';
import { giftDisplayProvider } from '../settings/gift-display-settings';

/** Heat has to last before it counts, and calm longer. */
const SERIOUS_MS = 15_000;
const CALM_MS = 30_000;

export interface LiveDecorationBudgetState {
  readonly constrained: boolean;
}

export class LiveDecorationBudget extends Controller<LiveDecorationBudgetState> {
  /**
   * The last level acted upon, with fair already counted as nominal.
   */
  private level: DeviceThermalLevel = 'unknown';
  /**
   * Cancels the one pending change; it does nothing until a first timer is set.
   */
  private cancelChange: Cancel = () => {};

  protected override build(): LiveDecorationBudgetState {
    // The arrow function looks the field up on disposal, so it cancels the latest timer and not
    // the empty function from the start.
    this.ref.onDispose(() => this.cancelChange());
    return { constrained: false };
  }

  protected override start(): void {
    this.ref.listen(deviceThermalEventsProvider, (event) => event && this.observe(event), {
      immediate: true,
    });
    this.ref.listen(deviceEnvironmentEventsProvider, noteSound, { immediate: true });
  }

  /**
   * Turns a stream of levels into a slow yes or no. Critical counts at once, serious and nominal
   * only when they have lasted, and unknown just drops the pending change, so the last verdict
   * stands.
   */
  private observe({ availability, level: told }: DeviceThermalEvent): void {
    const heat = availability === 'available' ? told : 'unknown';
    // Going back and forth between fair and nominal therefore doesn't start the calm anew.
    const level = heat === 'fair' ? 'nominal' : heat;
    // A repeated level must leave before the cancelling below: serious told every 10 seconds would
    // otherwise never reach its 15.
    if (level === this.level) return;
    this.level = level;
    this.cancelChange();
    if (level === 'critical') this.become(true);
    else if (level === 'serious') this.cancelChange = clock.after(SERIOUS_MS, () => this.become(true));
    else if (level === 'nominal') this.cancelChange = clock.after(CALM_MS, () => this.become(false));
  }

  private become(constrained: boolean): void {
    // Serious after critical, for example, ends here when its timer fires, without a new state or
    // a line in the log.
    if (constrained === this.state.constrained) return;
    this.state = { constrained };
    Log.i(`[LiveDecorationBudget] constrained=${constrained}`);
  }
}

export const liveDecorationBudgetProvider = provideController(
  'liveDecorationBudget',
  () => new LiveDecorationBudget(),
  { keep: 'visit' },
);

/** What happens to the device's sound explains much of what users say of a room. */
function noteSound(event: DeviceEnvironmentEvent | null): void {
  if (event?.kind === 'interruption')
    Log.d(`[LiveDeviceEnvironment] interruption=${event.phase} resume=${event.shouldResume}`);
  if (event?.kind === 'route')
    Log.d(`[LiveDeviceEnvironment] routeScope=${event.scope} reason=${event.reason}`);
  if (event?.kind === 'capture')
    Log.d(`[LiveDeviceEnvironment] capture=${event.state} reason=${event.reason}`);
}

/** Whoever comes is greeted by a card, unless the user doesn't want it or the phone is too hot. */
class EntryEffectsRule extends Controller<null> {
  protected override build(): null {
    return null;
  }

  protected override start(): void {
    const { container } = this.ref;
    // Reads both sources afresh, whichever of them changed, since either one alone can forbid the
    // effects.
    const follow = () => {
      const { constrained } = container.read(liveDecorationBudgetProvider);
      const { disableMemberEnterEffects } = container.read(giftDisplayProvider);
      container.handle(entryEffectsProvider).allow(!constrained && !disableMemberEnterEffects);
    };
    this.ref.listen(liveDecorationBudgetProvider, follow);
    // One immediate run is enough for both listeners, as `follow` doesn't use what it is handed.
    this.ref.listen(giftDisplayProvider, follow, { immediate: true });
  }
}

export const entryEffectsRuleProvider = provideController('entryEffectsRule', () => new EntryEffectsRule(), {
  keep: 'visit',
});

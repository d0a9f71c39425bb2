import { type Cancel, clock } from '@/core/async/clock';
import { SingleFlight } from '@/core/async/single-flight';
import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { Log } from '@/core/log/log';
import { Controller, provideController } from '@/core/state/provider';
import type { LiveSoundMode } from '@/host/channels/live-sound';
import { liveSoundSettingsSourceProvider } from '../../data/live-sound-settings-platform';
import { canSelect, type LiveSoundSnapshot } from '../../domain/live-sound-snapshot';

const POLL_MS = 1000;

export interface LiveSoundSettingsState {
  /** Null until the host has been asked once. */
  readonly snapshot: LiveSoundSnapshot | null;
  /** On its way to the host. */
  readonly pendingMode: LiveSoundMode | null;
}

export const canSelectMode = ({ snapshot, pendingMode }: LiveSoundSettingsState): boolean =>
  pendingMode === null && snapshot !== null && canSelect(snapshot);

/** How the anchor's sound is worked on. The host may change it by itself, so it is asked while anybody looks. */
export class LiveSoundSettings extends Controller<LiveSoundSettingsState> {
  private cancelPoll: Cancel = () => {};
  private readonly reading = new SingleFlight();
  /** Raised by every question: an answer to an older one is late. */
  private questions = 0;

  protected override build(): LiveSoundSettingsState {
    this.ref.onDispose(() => this.cancelPoll());
    return { snapshot: null, pendingMode: null };
  }

  protected override start(): void {
    this.ref.listen(inForegroundProvider, (isInFront) => (isInFront ? this.poll() : this.cancelPoll()), {
      immediate: true,
    });
  }

  refresh(): Promise<void> {
    return this.reading.run('read', async () => {
      if (this.state.pendingMode) return;
      await this.ask(() => this.source.read());
    });
  }

  async setMode(mode: LiveSoundMode): Promise<void> {
    const { snapshot } = this.state;
    if (!canSelectMode(this.state) || snapshot?.selectedMode === mode) return;
    this.state = { snapshot, pendingMode: mode };
    await this.ask(() => this.source.setMode(mode));
  }

  private get source() {
    return this.ref.handle(liveSoundSettingsSourceProvider);
  }

  private poll(): void {
    this.cancelPoll();
    void this.refresh();
    this.cancelPoll = clock.after(POLL_MS, () => this.poll());
  }

  private async ask(question: () => Promise<LiveSoundSnapshot>): Promise<void> {
    const number = ++this.questions;
    const snapshot = await question();
    if (!this.ref.isCurrent || number !== this.questions) return;
    if (snapshot.failure) Log.w(`[LiveSoundSettings] failure=${snapshot.failure}`);
    this.update(({ snapshot: before }) => ({
      snapshot: retainSelection(snapshot, before),
      pendingMode: null,
    }));
  }
}

/** While the host can't be reached, what was chosen last stays in sight. */
function retainSelection(snapshot: LiveSoundSnapshot, before: LiveSoundSnapshot | null): LiveSoundSnapshot {
  return snapshot.selectedMode ? snapshot : { ...snapshot, selectedMode: before?.selectedMode ?? null };
}

/** It lives while its row is shown. */
export const liveSoundSettingsProvider = provideController(
  'liveSoundSettingsProvider',
  () => new LiveSoundSettings(),
);

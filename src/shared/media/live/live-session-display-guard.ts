/*
 * Keeps one hold on the screen between `apply` and `restore`, and logs when the hold reports an
 * error.
 */
import { provide } from '@/core/state/provider';
import { type ScreenAwake, screenAwakeProvider } from '@/shared/device/screen-awake';
import { logFailure } from './native-code';

/** Keeps the screen lit for as long as a live session goes on. */
export class LiveSessionDisplayGuard {
  private letGo: (() => void) | null = null;

  constructor(private readonly screen: ScreenAwake) {}

  apply(): void {
    // A second `apply` before `restore` keeps the first hold, so one `restore` always ends it.
    this.letGo ??= this.screen.hold((error, isAwake) =>
      logFailure(`[LiveSessionDisplayGuard] ${isAwake ? '启用' : '关闭'}常亮失败`, error),
    );
  }

  restore(): void {
    this.letGo?.();
    this.letGo = null;
  }
}

export const liveSessionDisplayGuardProvider = provide(
  'liveSessionDisplayGuardProvider',
  (ref) => new LiveSessionDisplayGuard(ref.handle(screenAwakeProvider)),
  { keep: 'app' },
);

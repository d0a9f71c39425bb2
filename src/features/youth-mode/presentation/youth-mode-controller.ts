/*
 * Checks what a guardian types before it reaches the repository that holds youth mode's password.
 * Wrong input comes back as a result value rather than an exception, so a page can show the
 * reason; what the repository throws passes through. The controller keeps no state of its own: it
 * looks up the repository in the container at each use.
 */
import type { Container } from '@/core/state/container';
import { provide } from '@/core/state/provider';
import { youthModeEnabledProvider } from '@/shared/navigation/youth-mode-state';
import { youthModeRepositoryProvider } from '../data/youth-mode-repository';
import { isGuardianPassword, type YouthModePasswordResult } from '../domain/youth-mode-password-result';

/** What a guardian does with youth mode. Whether it is on says `youthModeEnabledProvider`. */
export class YouthModeController {
  constructor(private readonly container: Container) {}

  async enable(confirmation: string, password: string): Promise<YouthModePasswordResult> {
    if (!isGuardianPassword(password)) return 'invalidFormat';
    // The format is checked first, so two equal but malformed entries give 'invalidFormat', not
    // 'success'.
    if (confirmation !== password) return 'confirmationMismatch';
    await this.repository.enable(password);
    return 'success';
  }

  async disable(password: string): Promise<YouthModePasswordResult> {
    if (!isGuardianPassword(password)) return 'invalidFormat';
    // A wrong password ends here, before anything is switched off.
    if (!this.repository.verifyPassword(password)) return 'incorrectPassword';
    await this.repository.disableWithPassword(password);
    return 'success';
  }

  shouldShowDailyPrompt(now: Date): boolean {
    return !this.container.read(youthModeEnabledProvider) && !this.repository.hasShownPromptOn(now);
  }

  markDailyPromptShown(now: Date): Promise<void> {
    return this.repository.markPromptShown(now);
  }

  private get repository() {
    return this.container.handle(youthModeRepositoryProvider);
  }
}

export const youthModeControllerProvider = provide(
  'youthModeControllerProvider',
  ({ container }) => new YouthModeController(container),
  { keep: 'app' },
);

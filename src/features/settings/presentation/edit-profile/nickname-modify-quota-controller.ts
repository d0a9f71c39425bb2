import { Generations } from '@/core/async/generations';
import { Log } from '@/core/log/log';
import { Controller, provideController } from '@/core/state/provider';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { NicknameModifyQuota } from '../../domain/nickname-modify-quota';

/** Read whenever a page begins to show it. What was read stays when a later reading fails. */
export class NicknameModifyQuotaController extends Controller<NicknameModifyQuota> {
  private readonly readings = new Generations();

  protected override build(): NicknameModifyQuota {
    return NicknameModifyQuota.placeholder;
  }

  protected override start(): void {
    void this.refresh();
  }

  /** Never fails. Answers the quota that stands now. */
  async refresh(): Promise<NicknameModifyQuota> {
    const reading = this.readings.next();
    try {
      const preview = await this.ref.container.read(currentUserActionsProvider).getNicknameChangePreview();
      if (reading.isCurrent) this.state = NicknameModifyQuota.fromPreview(preview);
    } catch (error) {
      Log.e('Failed to load nickname change preview', error);
    }
    return this.state;
  }
}

export const nicknameModifyQuotaControllerProvider = provideController(
  'nicknameModifyQuotaControllerProvider',
  () => new NicknameModifyQuotaController(),
  { of: 'account' },
);

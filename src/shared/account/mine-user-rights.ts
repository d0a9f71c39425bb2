import { Log } from '@/core/log/log';
import { userApiProvider } from '@/core/network/api/user/user-api';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Controller, provideController } from '@/core/state/provider';
import { currentUserProfileProvider } from './current-user';
import { currentUserActionsProvider } from './current-user-actions';

/** What the signed-in user may do besides what everybody may. */
export interface MineUserRights {
  readonly isAuthor: boolean;
  readonly isPartner: boolean;
  readonly isFamilyLeader: boolean;
  /** The service has said so; until then they have none. */
  readonly isLoaded: boolean;
}

const none: MineUserRights = { isAuthor: false, isPartner: false, isFamilyLeader: false, isLoaded: false };
const ANCHOR = 1;

/** Read when a page asks for them. Where that fails there are none, so that no entry leads to what has been taken away. */
export class MineUserRightsNotifier extends Controller<MineUserRights> {
  private isReading = false;

  protected override build(): MineUserRights {
    this.ref.listen(networkReachabilityRecoveryProvider, () => {
      if (!this.state.isLoaded) void this.refresh();
    });
    return none;
  }

  /** For whoever has signed in over a page that shows them. */
  protected override start(): void {
    void this.refresh();
  }

  async refresh(): Promise<void> {
    const { container } = this.ref;
    if (!container.read(currentUserProfileProvider)) {
      this.state = none;
      return;
    }
    if (this.isReading) return;
    this.isReading = true;
    try {
      const said = await container.read(userApiProvider).getUserRight();
      this.state = said
        ? {
            isAuthor: said.isAuthor ?? false,
            isPartner: said.isPartner ?? false,
            isFamilyLeader: said.isFamilyLeader ?? false,
            isLoaded: true,
          }
        : none;
      // They have become an anchor since their own record was read.
      if (said?.isAuthor && container.read(currentUserProfileProvider)?.anchorType !== ANCHOR)
        void container.read(currentUserActionsProvider).refreshUser({ force: true });
    } catch (error) {
      Log.e('[MineUserRights] 获取用户权益失败', error);
      this.state = none;
    } finally {
      this.isReading = false;
    }
  }
}

/** Another account's rights are read anew. */
export const mineUserRightsProvider = provideController(
  'mineUserRightsProvider',
  () => new MineUserRightsNotifier(),
  {
    keep: 'account',
  },
);

import { type Cancel, clock } from '@/core/async/clock';
import { balanceSnapshot } from '../families/asset/asset-wallet';
import { cloudIdOf } from '../messaging/cloud-ids';
import { isHeard, sendOverCloud } from '../messaging/messaging-cloud';
import { happenings } from '../world/happenings';
import type { Account } from '../world/money/ledger';
import type { Running } from './running';

/** In a busy room an anchor earns something many times a second. */
const TOGETHER_MS = 300;

/** Whatever changes what somebody has is told to all their phones, with what the accounts hold now. */
export const changedBalances: Running = {
  begin({ world, hub }) {
    /** Those of each person, by name. */
    const changed = new Map<string, Map<string, Account>>();
    let cancel: Cancel = () => {};

    const tellAll = () => {
      for (const [personId, accounts] of changed) {
        const to = cloudIdOf(personId);
        if (!isHeard(hub, to)) continue;
        const balanceSnapshots = [...accounts.values()].map((account) => balanceSnapshot(world, account));
        const data = JSON.stringify({ cmd: 'assetBalanceChanged', param: { balanceSnapshots } });
        sendOverCloud(hub, { to, kind: 'mv_command', data });
      }
      changed.clear();
    };
    const note = (account: Account | null) => {
      if (!account) return;
      if (changed.size === 0) cancel = clock.after(TOGETHER_MS, tellAll);
      const { personId, type, asset } = account;
      changed.set(personId, (changed.get(personId) ?? new Map()).set(`${type}/${asset}`, account));
    };
    const end = world.get(happenings).hear({
      booked: ({ moves }) => {
        for (const { from, to } of moves) for (const account of [from, to]) note(account);
      },
      // It has held the money until now.
      withdrawalEnded: ({ from }) => note(from),
    });
    return () => {
      end();
      cancel();
    };
  },
};

import { happenings } from '../world/happenings';
import { ledger } from '../world/money/ledger';
import { partners } from '../world/people/partners';
import type { Running } from './running';

/** Whoever has brought somebody here gets a tenth of what they pay for diamonds. Three tenths of it wait for a higher level. */
export const commissions: Running = {
  begin: ({ world }) =>
    world.get(happenings).hear({
      booked: ({ bizType, moves: [paid, bought] }) => {
        const buyerId = bizType === 'recharge' && bought?.to?.personId;
        if (!paid || !buyerId) return;
        const found = [...world.get(partners)].find(([, { team }]) => team.includes(buyerId));
        if (!found) return;
        const [personId, partner] = found;
        const earned = Math.floor(paid.amount / 10);
        const frozen = Math.floor((earned * 3) / 10);
        partner.earned += earned;
        partner.frozen += frozen;
        const to = { personId, type: 'PARTNER_WALLET', asset: 'CASH' } as const;
        const moves = [{ from: null, to, amount: earned - frozen }];
        world.get(ledger).book({ bizType: 'platform_commission', bizNo: '', remark: '', moves });
      },
    }),
};

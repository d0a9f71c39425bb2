/*
 * Draws grey blocks in place of the wallet's content, inside the MineWalletRechargeSection with
 * its tab turned off.
 */
import { MvSkeleton } from '@/uikit/feedback/skeleton/mv-skeleton';
import { h, r, w } from '@/uikit/foundation/design-units';
import { MineWalletRechargeSection } from './mine-wallet-recharge-section';

const everything = Number.POSITIVE_INFINITY;
/**
 * A call with 3 and 8 gives three equally wide columns with 8 pixels between them, as React adds
 * the unit to a bare number.
 */
const columns = (count: number, gap: number) =>
  ({ display: 'grid', gridTemplateColumns: `repeat(${count}, 1fr)`, gap }) as const;

/** The wallet in grey. */
export function MineWalletPageSkeleton() {
  // Nine tiles in three columns make three rows; a short bar and a row of two wider blocks follow.
  return (
    <MineWalletRechargeSection
      header={<MvSkeleton width={everything} height="100%" borderRadius={r(20)} />}
      showTab={false}
    >
      <div style={columns(3, 8)}>
        {[1, 2, 3, 4, 5, 6, 7, 8, 9].map((tile) => (
          <MvSkeleton key={tile} width={everything} height={64} borderRadius={r(8)} />
        ))}
      </div>
      <MvSkeleton width={w(72)} height={h(16)} borderRadius={r(20)} />
      <div style={columns(2, 10)}>
        <MvSkeleton width={everything} height={48} borderRadius={r(8)} />
        <MvSkeleton width={everything} height={48} borderRadius={r(8)} />
      </div>
    </MineWalletRechargeSection>
  );
}

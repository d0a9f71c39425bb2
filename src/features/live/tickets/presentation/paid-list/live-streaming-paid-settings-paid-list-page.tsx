/*
 * Shows one broadcast's totals above a paged list of the people who have paid, either for a ticket
 * or for a monthly pass. Both providers are asked with the same pair, and the list's controller
 * fills the totals while it reads its first page. The page therefore only watches the totals and
 * never asks for them itself.
 */
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { PeopleListView } from '../people/people-list-view';
import { PersonLine } from '../people/person-line';
import { LiveStreamingPaidSettingsSubpageShell } from '../people/subpage-shell';
import { Diamonds } from '../settings/diamonds';
import styles from './live-streaming-paid-settings-paid-list-page.module.css';
import { type PaidListTotals, paidListProvider, paidListTotalsProvider } from './paid-list';

export interface LiveStreamingPaidSettingsPaidListPageProps {
  readonly roomId: string;
  readonly isMonthly: boolean;
  readonly onBack: () => void;
}

/** Who has paid for the running broadcast, and what it has brought. */
export function LiveStreamingPaidSettingsPaidListPage({
  roomId,
  isMonthly,
  onBack,
}: LiveStreamingPaidSettingsPaidListPageProps) {
  // The list controller stores its totals under the pair it was built with, so the pair watched
  // here has to hold the same values. With another one the totals would stay null.
  const asked = { roomId, isMonthly };
  const totals = useWatch(paidListTotalsProvider(asked));
  return (
    <LiveStreamingPaidSettingsSubpageShell
      title={
        isMonthly
          ? pick('本场月票付费记录', 'Monthly pass paid records')
          : pick('本场直播付费记录', 'Session paid records')
      }
      onBack={onBack}
    >
      {totals && <Totals totals={totals} isMonthly={isMonthly} />}
      <PeopleListView
        list={paidListProvider(asked)}
        row={(person) => (
          <PersonLine person={person}>
            <Diamonds amount={person.amount} />
          </PersonLine>
        )}
      />
    </LiveStreamingPaidSettingsSubpageShell>
  );
}

interface TotalsProps {
  readonly totals: PaidListTotals;
  readonly isMonthly: boolean;
}

function Totals({ totals: { buyerCount, revenue }, isMonthly }: TotalsProps) {
  // Monthly totals keep the unit in the label, ticket totals carry it in the value. With 3 buyers
  // and 120 diamonds the first shows 3 and 120, the second 3人 and 120钻, or 3 and 120 dia in
  // English.
  const [people, money] = isMonthly
    ? [
        [buyerCount, pick('付费人数(个)', 'Paid viewers (count)')],
        [revenue, pick('付费钻石(钻)', 'Paid diamonds')],
      ]
    : [
        [pick(`${buyerCount}人`, String(buyerCount)), pick('付费人数', 'Paid viewers')],
        [pick(`${revenue}钻`, `${revenue} dia`), pick('付费收益', 'Paid revenue')],
      ];
  // The labels serve as keys, so the two within one case must differ.
  return (
    <dl className={`${styles.totals} ${isMonthly ? styles.monthly : ''}`}>
      {[people, money].map(([value, label]) => (
        <div key={label} className={styles.total}>
          <dd>{value}</dd>
          <dt>{label}</dt>
        </div>
      ))}
    </dl>
  );
}

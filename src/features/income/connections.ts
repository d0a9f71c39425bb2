/*
 * Answers the port for transaction detail pages with this feature's two pages. `code` imports both
 * modules at once and merges their exports, from which each entry picks its own page when called.
 */
import { transactionDetailPagesProvider } from '@/shared/ports/income';
import { answer } from '@/shared/ports/port';

const code = async () => {
  const [clanChief, partner] = await Promise.all([
    import('./presentation/transactions/clan-chief-center-transaction-detail-page'),
    import('./presentation/transactions/partner-center-transaction-detail-page'),
  ]);
  return { ...clanChief, ...partner };
};

export const connections = [
  answer(transactionDetailPagesProvider, code, (pages) => ({
    clanChief: async () => pages.ClanChiefCenterTransactionDetailPage,
    partner: async () => pages.PartnerCenterTransactionDetailPage,
  })),
];

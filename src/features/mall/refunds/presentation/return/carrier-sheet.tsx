/*
 * Lets the buyer search for a delivery company in a bottom sheet and returns the chosen one
 * through a promise. The typed text is the key of the company query, so a new text selects another
 * provider and LoadedView shows its result. Tapping a company closes the sheet with it; cancelling
 * closes it without a value, and the caller must take that as no choice.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import type { MallDeliveryCompanyDto } from '@/core/network/api/mall/mall-delivery-api';
import { provideAsyncFamily } from '@/core/state/provider';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { SearchField } from '@/shared/text-field/search-field';
import { MvDivider } from '@/uikit/data-display/divider/mv-divider';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { refundRepositoryProvider } from '../../data/refund-repository';
import styles from './carrier-sheet.module.css';

/** Those whose names hold a text; the best known ones for none. */
const mallDeliveryCompaniesQueryProvider = provideAsyncFamily(
  'mallDeliveryCompaniesQueryProvider',
  (ref, query: string) => ref.container.read(refundRepositoryProvider).listDeliveryCompanies(query),
);

/** Ends with the carrier that was chosen, or with nothing. */
export const chooseCarrier = (screen: ScreenContext): Promise<MallDeliveryCompanyDto | undefined> =>
  MvBottomSheet.show<MallDeliveryCompanyDto>(screen, <Carriers />, {
    title: pick('选择快递公司', 'Select a carrier'),
    expand: true,
    maxHeightFactor: 0.7,
    contentPulls: true,
  });

/**
 * Holds nothing but the search text; the companies belong to the provider and the choice travels
 * out through close.
 */
function Carriers() {
  // The sheet's own screen: what is given to close here becomes the result of chooseCarrier.
  const sheet = useScreen();
  // Starts empty, so a first set of companies is asked for before the buyer types anything.
  const [query, setQuery] = useState('');
  // An empty answer has two meanings: with a text it is a search without a match, and without one
  // there are no companies to offer. The query tells them apart, so the message changes with it.
  return (
    <div className={styles.carriers}>
      <SearchField
        hint={pick('请输入快递公司名称', 'Enter carrier name')}
        onSearch={setQuery}
        pauseMs={0}
        onCancel={() => sheet.close()}
      />
      <LoadedView provider={mallDeliveryCompaniesQueryProvider(query)} size="compact">
        {(carriers) =>
          carriers.length > 0 ? (
            <MvScrollView className={styles.list}>
              {carriers.map((carrier) => (
                <div key={carrier.id}>
                  <MvTapSurface className={styles.carrier} role="button" onTap={() => sheet.close(carrier)}>
                    {carrier.name}
                  </MvTapSurface>
                  <MvDivider thickness={1} space={1} indent={16} />
                </div>
              ))}
            </MvScrollView>
          ) : (
            <MvStateView
              state="empty"
              size="compact"
              message={
                query ? pick('暂无结果', 'No results') : pick('暂无可选快递公司', 'No carriers available')
              }
            />
          )
        }
      </LoadedView>
    </div>
  );
}

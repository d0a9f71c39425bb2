import { useEffect, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import type { MallDeliveryCompanyDto } from '@/core/network/api/mall/mall-delivery-api';
import { provideAsyncFamily } from '@/core/state/provider';
import { useContainer, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { AppEditableTextField } from '@/shared/text-field/app-editable-text-field';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvDivider } from '@/uikit/data-display/divider/mv-divider';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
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

function Carriers() {
  const sheet = useScreen();
  const [field] = useState(() => new TextEditingController());
  const [query, setQuery] = useState('');
  // Letters that an input method is still putting together are nobody's name.
  useEffect(() => field.listen(() => !field.isComposing && setQuery(field.text.trim())), [field]);
  const container = useContainer();
  const provider = mallDeliveryCompaniesQueryProvider(query);
  const { status, data: carriers } = useWatch(provider);
  return (
    <div className={styles.carriers}>
      <div className={styles.head}>
        <div className={styles.search}>
          <MvSvg icon={MvSvgIcon.search} size={18} color={mvColor.textSecondary} />
          <AppEditableTextField
            controller={field}
            hintText={pick('请输入快递公司名称', 'Enter carrier name')}
            hintStyle={{ color: mvColor.textTertiary }}
            textInputAction="search"
          />
        </div>
        <MvTapSurface className={styles.cancel} role="button" onTap={() => sheet.close()}>
          {pick('取消', 'Cancel')}
        </MvTapSurface>
      </div>
      {carriers?.length ? (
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
          state={status === 'data' ? 'empty' : status}
          size="compact"
          onAction={status === 'error' ? () => container.invalidate(provider) : undefined}
          message={
            {
              loading: '',
              error: pick('发生错误', 'An error occurred'),
              data: query
                ? pick('暂无结果', 'No results')
                : pick('暂无可选快递公司', 'No carriers available'),
            }[status]
          }
        />
      )}
    </div>
  );
}

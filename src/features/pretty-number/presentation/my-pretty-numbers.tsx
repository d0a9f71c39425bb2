/*
 * Lists the user's premium numbers and lets them be worn or renewed. The list comes from
 * `prettyNumbersProvider`, which is refreshed on mounting and on pulling; `LoadedView` hands it to
 * the inner list, or to an empty view that leads to the store. The inner list adds local state for
 * the chosen card and for the order on screen. Wearing goes through that provider's controller,
 * while renewing first asks the repository for packages and then hands them to `choosePackage`.
 */
import { useEffect, useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import type { PrettyNoAssetRes } from '@/core/network/api/user/pretty-no-api';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { prettyNoRenewConfigProvider } from '@/shared/sys/sys-repository-impl';
import { MvButton } from '@/uikit/common/button/mv-button';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { LoadedView } from '@/uikit/feedback/state-view/loaded-view';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvPullToRefreshHost } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { prettyNumberRepositoryProvider } from '../data/pretty-number-repository';
import { canBeRenewed, inPlace, isWorn } from '../domain/pretty-number';
import { CurrentPrettyNumberBadge } from './current-pretty-number-badge';
import styles from './my-pretty-numbers.module.css';
import { prettyNumbersProvider } from './pretty-numbers';
import { choosePackage } from './purchase-sheet';

/** The numbers that the user holds, the one that they wear above them. */
export function MyPrettyNumbers({ onGoToStore }: { readonly onGoToStore: () => void }) {
  // A load that is still running on mounting is left to finish, and no second one is started
  // beside it.
  const mine = useHandle(prettyNumbersProvider);
  // What is known stays in sight while it is read anew.
  useEffect(() => void (mine.state.status !== 'loading' && mine.refresh()), [mine]);
  return (
    <LoadedView
      provider={prettyNumbersProvider}
      failedMessage={pick('我的靓号加载失败，请稍后重试', 'Failed to load your numbers. Please try again.')}
    >
      {(numbers) =>
        numbers.length > 0 ? (
          <Numbers numbers={numbers} />
        ) : (
          <EmptyView
            message={pick('未购买靓号', 'No premium IDs yet')}
            picture={AppSvgIcon.mineNull}
            actionLabel={pick('去选购', 'Go to Store')}
            onAction={onGoToStore}
          />
        )
      }
    </LoadedView>
  );
}

/**
 * `numbers` is the latest list, `shown` the one whose places are kept. When a, b, c is followed by
 * c, a, b, `inPlace` still gives a, b, c.
 */
function Numbers({ numbers }: { readonly numbers: readonly PrettyNoAssetRes[] }) {
  const screen = useScreen();
  const mine = useHandle(prettyNumbersProvider);
  // An id rather than the object, because a refresh can bring new objects for the same numbers.
  const [chosen, choose] = useState<string | null>(null);
  // A card that is worn now doesn't leave from under the finger.
  const [shown, show] = useState(numbers);
  // Setting state while rendering makes React render again at once, and by then the lengths are
  // equal, so it doesn't loop. A new list of the same length leaves `shown` alone, which is what
  // keeps the cards still after wearing.
  if (numbers.length !== shown.length) show(numbers);
  const worn = numbers.find(isWorn);
  // The tapped card comes first, then the worn one, then the first of the list. A chosen id that
  // is no longer held falls through to the next choice. The list isn't empty here, as the parent
  // shows the empty view for that.
  const selected = numbers.find(({ assetId }) => assetId === chosen) ?? worn ?? numbers[0];
  // Of two that are on their way nobody knows which is worn in the end.
  const [, wear] = useOneAtATime(async ({ assetId, prettyNo }: PrettyNoAssetRes) => {
    if (!assetId) return;
    await mine.wear(assetId);
    // Not reached when `wear` rejects, so success is told only after it has happened, and only
    // while the screen is shown.
    if (prettyNo && screen.isShown)
      MvToast.show(screen, pick(`佩戴${prettyNo}靓号成功`, `Pretty number ${prettyNo} equipped`));
  });
  return (
    <MvPullToRefreshHost style="arc" onRefresh={() => mine.refresh()}>
      <MvScrollView className={styles.list}>
        {worn && (
          <div className={styles.worn}>
            <CurrentPrettyNumberBadge number={worn.prettyNo ?? ''} />
          </div>
        )}
        <p>{pick(`共${numbers.length}个靓号`, numbers.length === 1 ? '1 ID' : `${numbers.length} IDs`)}</p>
        {inPlace(numbers, shown).map((one) => (
          <MyPrettyNumberCard
            key={one.assetId}
            number={one}
            isSelected={one === selected}
            onTap={() => choose(one.assetId)}
            onWear={() => wear(one)}
          />
        ))}
      </MvScrollView>
    </MvPullToRefreshHost>
  );
}

interface MyPrettyNumberCardProps {
  readonly number: PrettyNoAssetRes;
  readonly isSelected: boolean;
  readonly onTap: () => void;
  /**
   * Returns a promise so that the card's button can show as loading until wearing has ended.
   */
  readonly onWear: () => Promise<void>;
}

function MyPrettyNumberCard({ number, isSelected, onTap, onWear }: MyPrettyNumberCardProps) {
  const screen = useScreen();
  // While there is no config, `canBeRenewed` goes by the asset alone: it takes an `assetStatus` of
  // 2 or more, and no gift.
  const config = useWatch(prettyNoRenewConfigProvider, ({ data }) => data);
  const { assetId, expireTime } = number;
  const prettyNo = number.prettyNo ?? '';
  // Wraps the list's own guard. That one is shared by all cards and keeps two wearings from
  // overlapping; this one belongs to a single card and drives its button.
  const [isWearing, wear] = useOneAtATime(onWear);
  const [isAsking, renew] = useOneAtATime(async () => {
    if (!assetId || !prettyNo) return;
    const detail = await screen.container.handle(prettyNumberRepositoryProvider).getMallDetail({ prettyNo });
    // The answer may come after the user has moved on; then neither the sheet nor the toast
    // appears.
    if (!screen.isOnTop) return;
    const packages = detail?.pricingItems ?? [];
    // A missing detail and an empty list of packages both end in the error toast below.
    if (packages.length > 0) return choosePackage(screen, { prettyNo, assetId }, packages);
    MvToast.show(
      screen,
      pick('获取当前靓号可选套餐失败', 'Failed to fetch available packages for this number'),
      { type: 'error' },
    );
  });
  return (
    <MvTapSurface className={styles.card} aria-pressed={isSelected} onTap={onTap}>
      {isWorn(number) && <span className={styles.mark}>{pick('佩戴中', 'In use')}</span>}
      <b>{prettyNo}</b>
      <span className={styles.foot}>
        <small>{pick(`到期：${expireTime ?? ''}`, `Expires: ${expireTime ?? ''}`)}</small>
        {!isWorn(number) && assetId && (
          <MvButton
            size="small"
            variant="outline"
            label={pick('佩戴靓号', 'Equip')}
            loading={isWearing}
            onPressed={() => void wear()}
          />
        )}
        {canBeRenewed(number, config) && (
          <MvButton
            size="small"
            variant="outline"
            label={pick('续费', 'Renew')}
            loading={isAsking}
            onPressed={() => void renew()}
          />
        )}
      </span>
    </MvTapSurface>
  );
}

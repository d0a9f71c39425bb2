/*
 * Lets the user narrow the premium numbers for sale by length and by digits, choose one and buy
 * it. Typed text becomes the keyword after a pause, or at once on submitting; keyword and length
 * together make the filter that picks the list's provider. A change of either remounts the list,
 * so its selection starts over. Loading, refreshing and paging go through that provider's
 * controller, and a purchase is given a callback that marks the number as sold there.
 */
import { useEffect, useState } from 'react';
import { clock } from '@/core/async/clock';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { AmountFormatter } from '@/core/format/amount-formatter';
import { pick } from '@/core/l10n/pick';
import type { PrettyNoMallItemRes } from '@/core/network/api/user/pretty-no-api';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { AppEditableTextField } from '@/shared/text-field/app-editable-text-field';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { MvSkeleton } from '@/uikit/feedback/skeleton/mv-skeleton';
import { EmptyView } from '@/uikit/feedback/state-view/empty-view';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { allowCharacters } from '@/uikit/form/input/input-formatters';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { sp, w } from '@/uikit/foundation/design-units';
import { loadAhead } from '@/uikit/gestures/load-ahead';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvPullToRefreshHost } from '@/uikit/pull-to-refresh/mv-pull-to-refresh';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { isFree, isSold, packageNameOf } from '../domain/pretty-number';
import styles from './pretty-number-store-tab.module.css';
import { prettyNoDigitsProvider, prettyNumberStoreProvider } from './pretty-numbers';
import { buyPrettyNumber } from './purchase-sheet';

/**
 * How long typing has to pause, in milliseconds, before the text becomes the keyword.
 */
const REST_MS = 500;
/**
 * How close to the end of the list, in pixels, scrolling asks for the next page.
 */
const AHEAD_PX = 160;
/**
 * Made once outside the component, so that each render hands the field the same array.
 */
const onlyDigits = [allowCharacters(/\d/)];

/** The numbers that are for sale, by their length and by what they hold. */
export function PrettyNumberStoreTab() {
  // Passed as a function so that the controller is made only for the first render; a bare `new`
  // would make one on each render and throw it away.
  const [text] = useState(() => new TextEditingController());
  const [keyword, setKeyword] = useState('');
  const [digits, setDigits] = useState<number | undefined>(undefined);
  // Each change restarts the wait, since what `clock.after` returns serves as the effect's
  // cleanup. Typing 8 at 0 ms and another 8 at 300 ms gives one search, for 88 at 800 ms. A submit
  // sets the keyword sooner, and the timer then sets the same value, which changes nothing.
  const typed = useTextEditing(text, (now) => now.text.trim());
  // Whoever types on isn't asked for each digit.
  useEffect(() => clock.after(REST_MS, () => setKeyword(typed)), [typed]);
  return (
    <div className={styles.tab}>
      <search className={styles.search}>
        <MvSvg icon={MvSvgIcon.search} size={w(16)} color="#9e9e9e" />
        <AppEditableTextField
          controller={text}
          hintText={pick('搜索你想要的靓号', 'Search the ID you want')}
          hintStyle={{ color: '#a6a6a6' }}
          style={{ fontSize: sp(14) }}
          keyboardType="numeric"
          inputFormatters={onlyDigits}
          textInputAction="search"
          onSubmitted={() => setKeyword(typed)}
        />
        <MvTapSurface className={styles.submit} onTap={() => setKeyword(typed)}>
          {pick('搜索', 'Search')}
        </MvTapSurface>
      </search>
      <Digits selected={digits} onSelect={setDigits} />
      <Numbers key={`${digits} ${keyword}`} digits={digits} keyword={keyword} />
    </div>
  );
}

interface DigitsProps {
  /**
   * Undefined means that no length is chosen, so all are shown.
   */
  readonly selected: number | undefined;
  readonly onSelect: (digits: number | undefined) => void;
}

function Digits({ selected, onSelect }: DigitsProps) {
  // Without data, as while the lengths are being loaded, only the entry for all of them is there.
  const options = useWatch(prettyNoDigitsProvider, ({ data }) => data ?? []);
  // The entry for all has no length and takes 0 as its key below. That can't clash with a real
  // one, as `digitsOptionsOf` gives out only lengths above 0.
  const all = [{ digits: undefined, label: pick('全部', 'All') }, ...options];
  return (
    <div className={styles.digits} role="tablist">
      {all.map(({ digits, label }) => (
        <MvTapSurface
          key={digits ?? 0}
          role="tab"
          aria-selected={digits === selected}
          className={styles.length}
          onTap={() => onSelect(digits)}
        >
          {label}
        </MvTapSurface>
      ))}
    </div>
  );
}

/**
 * The parent's key joins both parts of the filter, as in `3 88` for three digits and the keyword
 * 88. Each filter therefore gets its own instance, and a choice made under one doesn't carry over
 * to the next.
 */
function Numbers(filter: { readonly digits: number | undefined; readonly keyword: string }) {
  const screen = useScreen();
  const provider = prettyNumberStoreProvider(filter);
  const { status, items, hasMore, isLoadingMore } = useWatch(provider);
  const store = useHandle(provider);
  const [chosen, choose] = useState<string | null>(null);
  // With nothing chosen, or when the chosen number is no longer listed, the first one counts as
  // selected. In an empty list it is undefined, and the bar for buying is left out.
  const selected = items.find(({ id }) => id === chosen) ?? items[0];
  // `isBuying` keeps the bar loading until the purchase flow has ended. The flow gets a callback
  // instead of the store, so it can have the number marked in this very list without knowing the
  // filter.
  const [isBuying, buy] = useOneAtATime(async (item: PrettyNoMallItemRes) =>
    buyPrettyNumber(screen, item, () => store.markSold(item.prettyNo)),
  );
  // The early returns have to stay below the hooks above, because React needs the same hooks in
  // the same order on each render.
  if (status === 'loading') return <PrettyNumberStoreSkeleton />;
  if (status === 'failed')
    return (
      <MvStateView
        state="error"
        message={pick('靓号加载失败，请稍后重试', 'Failed to load the numbers. Please try again.')}
        onAction={() => void store.load(true)}
      />
    );
  // The empty view sits inside the scroll view, so an empty result can be pulled to refresh as
  // well. The closing line needs at least one item, or it would stand beneath the empty view.
  return (
    <>
      <div className={styles.room}>
        <MvPullToRefreshHost style="arc" onRefresh={() => store.load(true)}>
          <MvScrollView className={styles.list} onScroll={loadAhead(AHEAD_PX, () => store.loadMore())}>
            {items.length === 0 ? (
              <EmptyView
                message={pick(
                  '未搜索到你想要的靓号，请联系客服。',
                  'No pretty numbers found. Please contact customer service.',
                )}
                picture={AppSvgIcon.mineNull}
                actionLabel={pick('联系客服', 'Contact Service')}
                onAction={() => void AppRouteFacade.pushCustomerService(screen)}
              />
            ) : (
              <div className={styles.grid}>
                {items.map((item) => (
                  <PrettyNumberCard
                    key={item.id}
                    item={item}
                    isSelected={item === selected}
                    onTap={() => choose(item.id)}
                  />
                ))}
              </div>
            )}
            {isLoadingMore && (
              <div className={styles.more}>
                <MvLoadingIndicator />
              </div>
            )}
            {!hasMore && items.length > 0 && <p className={styles.end}>{pick('没有更多了', 'No more')}</p>}
          </MvScrollView>
        </MvPullToRefreshHost>
      </div>
      {selected && (
        <MainActBar
          label={pick('立即购买', 'Buy now')}
          disabled={!isFree(selected)}
          loading={isBuying}
          onPressed={() => void buy(selected)}
        />
      )}
    </>
  );
}

/**
 * Borrows the grid and card classes of the real list, so the layout shifts little once the numbers
 * arrive. The letters serve only as keys.
 */
const PrettyNumberStoreSkeleton = () => (
  <div className={`${styles.list} ${styles.grid}`}>
    {['a', 'b', 'c', 'd'].map((card) => (
      <div key={card} className={styles.card}>
        <MvSkeleton width="70%" height={22} />
        <span className={styles.package}>
          <MvSkeleton width="36%" height={12} />
        </span>
        <span className={styles.price}>
          <MvSkeleton width={w(48)} height={14} />
        </span>
      </div>
    ))}
  </div>
);

interface PrettyNumberCardProps {
  readonly item: PrettyNoMallItemRes;
  readonly isSelected: boolean;
  readonly onTap: () => void;
}

function PrettyNumberCard({ item, isSelected, onTap }: PrettyNumberCardProps) {
  // Simply the first package: no prices are compared here, so the card relies on the order in
  // which the item lists them. Without packages the name stays blank and the price is formatted
  // from 0.
  const cheapest = item.pricingItems?.[0];
  return (
    <MvTapSurface className={styles.card} aria-pressed={isSelected} onTap={onTap}>
      <b>{item.prettyNo}</b>
      <span className={styles.package}>{cheapest && packageNameOf(cheapest)}</span>
      <span className={styles.price}>
        <img src={AppLocalImageEnum.diamond} alt={pick('钻石', 'Diamonds')} />
        {AmountFormatter.amount(cheapest?.salePrice ?? 0)}
      </span>
      {isSold(item) && (
        <span className={styles.sold} role="img" aria-label={pick('已售出', 'Sold')}>
          <MvSvg icon={AppSvgIcon.diamondSold} size={w(40)} />
        </span>
      )}
    </MvTapSurface>
  );
}

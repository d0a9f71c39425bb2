/*
 * Shows the filter sheet of the mall search and resolves with the choice. The caller's filter is
 * copied into local state and two text controllers, and edits touch just these. Confirm closes the
 * screen with a new filter object, the close button with no value, so the caller can tell a choice
 * from a dismissal. The drafts live above the two panes and therefore survive a change of tab.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { AppEditableTextField } from '@/shared/text-field/app-editable-text-field';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { openSheet } from '@/uikit/feedback/bottom-sheet/open-sheet';
import { allowCharacters } from '@/uikit/form/input/input-formatters';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { sp, w } from '@/uikit/foundation/design-units';
import { mvAccentGradient } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { type MallSearchFilter, noFilter } from '../../domain/mall-search';
import styles from './home-mall-search-filter-sheet.module.css';

/** Ends with the filter that was confirmed, or with nothing. */
export function chooseMallSearchFilter(
  screen: ScreenContext,
  filter: MallSearchFilter,
): Promise<MallSearchFilter | undefined> {
  return openSheet<MallSearchFilter>(screen, {
    label: pick('全部筛选', 'All filters'),
    avoidKeyboard: true,
    children: <HomeMallSearchFilterSheet filter={filter} />,
  });
}

/**
 * The pane in view. Whatever isn't 'services' shows the prices, so a third value would need a
 * branch of its own below.
 */
type Group = 'services' | 'price';

/** Works on a copy: only "Confirm" hands it back. */
function HomeMallSearchFilterSheet({ filter }: { readonly filter: MallSearchFilter }) {
  const screen = useScreen();
  const [group, setGroup] = useState<Group>('services');
  const [inStockOnly, setInStockOnly] = useState(filter.inStockOnly);
  // The function form makes one controller per sheet, where a bare new would build a spare one on
  // each render. The prop counts for the first render alone: a filter that changed later wouldn't
  // reach the fields.
  const [lowest] = useState(() => new TextEditingController(filter.minPrice));
  const [highest] = useState(() => new TextEditingController(filter.maxPrice));
  // Clears the draft and leaves the sheet open; the search keeps its old filter until Confirm. The
  // prices are set through the controllers, so this works while the price pane isn't mounted.
  const reset = () => {
    setInStockOnly(noFilter.inStockOnly);
    lowest.text = noFilter.minPrice;
    highest.text = noFilter.maxPrice;
  };
  // The bounds go back as text, not as numbers, and a field left empty gives an empty string.
  const confirm = () =>
    screen.close({ inStockOnly, minPrice: lowest.text.trim(), maxPrice: highest.text.trim() });
  // Built inside the component, so the labels are picked at render time and not once when the
  // module loads.
  const groups: readonly (readonly [Group, string])[] = [
    ['services', pick('服务与折扣', 'Services & discounts')],
    ['price', pick('价格', 'Price')],
  ];
  return (
    <div className={styles.sheet}>
      <header className={styles.header}>
        <h2>{pick('全部筛选', 'All filters')}</h2>
        <MvTapSurface
          className={styles.close}
          aria-label={pick('关闭', 'Close')}
          onTap={() => screen.close()}
        >
          <MvSvg icon={MvSvgIcon.close} size={w(18)} color="#272727" />
        </MvTapSurface>
      </header>
      <div className={styles.body}>
        <div className={styles.groups} role="tablist">
          {groups.map(([name, label]) => (
            <MvTapSurface
              key={name}
              role="tab"
              aria-selected={name === group}
              className={styles.group}
              onTap={() => setGroup(name)}
            >
              {label}
            </MvTapSurface>
          ))}
        </div>
        <div className={styles.pane}>
          {group === 'services' ? (
            <>
              <h3>{pick('服务与折扣', 'Services & discounts')}</h3>
              <MvTapSurface
                className={styles.chip}
                aria-pressed={inStockOnly}
                onTap={() => setInStockOnly(!inStockOnly)}
              >
                {pick('仅看有货', 'In stock only')}
              </MvTapSurface>
            </>
          ) : (
            <>
              <h3>{pick('价格', 'Price')}</h3>
              <div className={styles.prices}>
                <PriceField controller={lowest} hint={pick('自定义最低价', 'Min price')} />
                <span>—</span>
                <PriceField controller={highest} hint={pick('自定义最高价', 'Max price')} />
              </div>
            </>
          )}
        </div>
      </div>
      <footer className={styles.footer}>
        <MvButton width="100%" variant="gray" label={pick('重置', 'Reset')} onPressed={reset} />
        <MvButton
          width="100%"
          gradient={mvAccentGradient}
          label={pick('确认', 'Confirm')}
          onPressed={confirm}
        />
      </footer>
    </div>
  );
}

/**
 * One array for both fields, so it stays the same object between renders. The pattern matches
 * digits and the point; a minus sign or a currency mark doesn't match.
 */
const onlyAmounts = [allowCharacters(/[0-9.]/)];

/**
 * Its text lives in the controller that the sheet owns, so the field can unmount on a change of
 * tab without losing what was typed.
 */
function PriceField({
  controller,
  hint,
}: {
  readonly controller: TextEditingController;
  readonly hint: string;
}) {
  return (
    <div className={styles.price}>
      <AppEditableTextField
        controller={controller}
        hintText={hint}
        hintStyle={{ fontSize: sp(12), color: '#a6a6a6' }}
        style={{ fontSize: sp(13) }}
        keyboardType="decimal"
        inputFormatters={onlyAmounts}
      />
    </div>
  );
}

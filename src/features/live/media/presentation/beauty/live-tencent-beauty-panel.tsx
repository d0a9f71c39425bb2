/*
 * Draws the beauty controls that lie under a live preview, and opens them as a bottom sheet. The
 * pager says which tab is shown, the shared beauty controller holds the values, the selection and
 * the readiness, and local state remembers the last choice in each tab. A tap, the slider, the
 * switch and a reset go to the controller first and then ask for a delayed save, so the save comes
 * after the change. A change of tab takes the same path through an effect, which selects again
 * what that tab had last.
 */
import { useEffect, useRef, useState } from 'react';
import { type Cancel, clock } from '@/core/async/clock';
import { pick } from '@/core/l10n/pick';
import { useHandle, useListen, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { isFilter, type LiveBeautyEffectId } from '@/shared/media/live/live-beauty-effect-id';
import { MvButton } from '@/uikit/common/button/mv-button';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSpinner } from '@/uikit/common/progress/mv-spinner';
import { MvSwitch } from '@/uikit/common/switch/mv-switch';
import { MvTagGroup } from '@/uikit/common/tag/mv-tag-group';
import { openSheet } from '@/uikit/feedback/bottom-sheet/open-sheet';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvTabBar } from '@/uikit/navigation/tab-bar/mv-tab-bar';
import { usePagerController, usePagerIndex } from '@/uikit/pager/use-pager-controller';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import {
  type LiveTencentBeautyItem,
  liveTencentBeautyItemOf,
} from '../../domain/live-tencent-beauty-catalogue';
import { BeautyEffectVisual } from './beauty-effect-visual';
import { type BeautyTab, beautyTabs, firstValueOf, itemsOf, tabIndexOf } from './beauty-tabs';
import { LiveBeautyIntensitySlider } from './live-beauty-intensity-slider';
import {
  type LiveTencentBeautyState,
  liveTencentBeautyControllerProvider,
} from './live-tencent-beauty-controller';
import styles from './live-tencent-beauty-panel.module.css';

/**
 * How long the settings must stay unchanged before they are kept. Each new change starts the wait
 * again, so dragging the slider doesn't save at every step.
 */
const PERSIST_REST_MS = 200;
/** The panel is dark in every theme, so that it takes no light from the preview. */
const SURFACE = '#131213';

/**
 * Lets the anchor change the picture while it stays in sight above. `persist` keeps the settings; it is called after the
 * changes, and once more when the sheet closes.
 */
export function showLiveTencentBeautySheet(screen: ScreenContext, persist: () => void): Promise<unknown> {
  // The sheet's own promise goes back to the caller; `openBeautySheet` waits on it to know when
  // the sheet has gone.
  return openSheet(screen, {
    label: pick('美颜', 'Beauty'),
    barrier: 'clear',
    surface: SURFACE,
    children: <LiveTencentBeautyPanel persist={persist} />,
  });
}

export function LiveTencentBeautyPanel({ persist }: { readonly persist: () => void }) {
  const screen = useScreen();
  const state = useWatch(liveTencentBeautyControllerProvider);
  const controller = useHandle(liveTencentBeautyControllerProvider);
  const pages = usePagerController(tabIndexOf(state.selectedEffectId, state.selectedGroup));
  const tab = beautyTabs[usePagerIndex(pages)] as BeautyTab;
  /** What was chosen last in each tab, and perhaps isn't any more. */
  const [chosen, setChosen] = useState<ReadonlyMap<BeautyTab, LiveBeautyEffectId>>(
    () => new Map(state.selectedEffectId ? [[tab, state.selectedEffectId]] : []),
  );
  const schedulePersist = usePersisting(persist);

  // `void` turns the promise into undefined, as an effect may return nothing but a cleanup
  // function.
  useEffect(() => void controller.prepare(), [controller]);
  // State changes that carry the same message along stay silent. The same text is shown again only
  // after the message has been emptied or replaced in between.
  useListen(liveTencentBeautyControllerProvider, ({ errorMessage }, previous) => {
    if (!errorMessage || errorMessage === previous?.errorMessage) return;
    MvToast.show(screen, errorMessage, {
      type: 'error',
      dedupeKey: 'live-tencent-beauty-error',
      replace: true,
    });
  });

  // Another tab goes on with what was chosen there.
  const shown = useRef(tab);
  // This also runs when `chosen` changes, so the ref lets through a real change of tab only. The
  // first run leaves the opening selection alone, and a tap, which changes `chosen` too, doesn't
  // select a second time.
  useEffect(() => {
    if (shown.current === tab) return;
    shown.current = tab;
    // Read from the controller and not from the rendered `state`: otherwise `state` would be a
    // dependency, and the effect would run after every change of a value.
    const { selectedEffectId, categories } = controller.state;
    const offered = itemsOf(tab, categories).map(({ id }) => id);
    // The tab's remembered choice goes before the controller's current effect, and either counts
    // only if this tab offers it. If the tab remembers A, which `categories` no longer offer, but
    // B is selected and offered, B is taken. If neither is offered, the group is selected with its
    // effect cleared.
    const selected = [chosen.get(tab), selectedEffectId].find((id) => id && offered.includes(id));
    controller.selectGroup(tab.groups[0], { clearSelectedEffect: !selected });
    // Filters and other effects have separate calls on the controller, here as in `select`.
    if (selected && isFilter(selected)) controller.selectFilter(selected);
    else if (selected) controller.selectEffect(selected);
    schedulePersist();
  }, [tab, chosen, controller, schedulePersist]);

  const items = itemsOf(tab, state.categories);
  // Null if a tab has no items, or if the filter tab has no filter to show. The slider is then
  // disabled and stands at 0 in a range from 0 to 100.
  const item = selectedItemOf(tab, items, chosen.get(tab) ?? null, state);
  // A new map each time, since React skips the render when the state is the same object. The entry
  // added last replaces an earlier one for the same tab.
  const choose = (id: LiveBeautyEffectId) => setChosen((now) => new Map([...now, [tab, id]]));
  const isUsable = state.ready && !state.busy;

  const select = async (id: LiveBeautyEffectId) => {
    choose(id);
    // Taken at the tap, so a value changed since the last render counts.
    const { values, touchedIds } = controller.state;
    const picked = liveTencentBeautyItemOf(id);
    // An id without a catalogue item has nothing to apply, so it clears the filter. It is awaited
    // so that the save is scheduled only afterwards.
    if (!picked) await controller.clearFilter();
    else if (isFilter(id)) controller.selectFilter(id);
    else {
      // An effect nobody has touched would do nothing at 0, so it starts at `firstValueOf`. A zero
      // the anchor has set stays: 0 with the id in `touchedIds` gives 0, 0 without it gives the
      // first value, and 35 gives 35 either way.
      const value = values[id] ?? 0;
      controller.changeValue(id, value === 0 && !touchedIds.has(id) ? firstValueOf(picked) : value);
    }
    schedulePersist();
  };

  const reset = async () => {
    // Only this tab forgets its choice; the other tabs keep theirs.
    setChosen((now) => new Map([...now].filter(([other]) => other !== tab)));
    // A tab may span several groups, and the reset works on the one selected at the time. Each is
    // therefore selected and reset in turn, and the await keeps the next selection from overtaking
    // a running reset.
    for (const group of tab.groups) {
      controller.selectGroup(group);
      await controller.resetCurrentGroup();
    }
    // The loop ends on the last group, while a change of tab selects the first, so the first is
    // selected again.
    controller.selectGroup(tab.groups[0]);
    schedulePersist();
  };

  return (
    <div className={styles.panel}>
      <div className={styles.slider}>
        <LiveBeautyIntensitySlider
          key={item?.id}
          label={item?.label ?? pick('滤镜强度', 'Filter strength')}
          value={item ? (state.values[item.id] ?? 0) : 0}
          range={item?.range ?? { min: 0, max: 100, defaultValue: 0, isTwoSided: false }}
          enabled={item !== null && state.ready && !state.preparing}
          onChanged={(value) => {
            if (item) controller.changeValue(item.id, value);
            schedulePersist();
          }}
        />
      </div>
      <div className={styles.surface}>
        {state.preparing ? (
          <div className={styles.loading}>
            <MvSpinner size={24} color="#fff" />
            {pick('正在准备美颜资源', 'Preparing beauty resources')}
          </div>
        ) : (
          <>
            <div className={styles.header}>
              <MvTabBar
                controller={pages}
                labels={beautyTabs.map(({ label }) => label)}
                labelMode="animated"
                isScrollable
                labelColor="#fff"
                unselectedLabelColor="rgb(255 255 255 / 0.6)"
              />
              <MvButton
                variant="text"
                size="small"
                label={pick('重置', 'Reset')}
                icon={<MvSvg icon={AppSvgIcon.beautyParamNone} size={16} color="currentColor" />}
                foregroundColor={`rgb(255 255 255 / ${isUsable ? 0.8 : 0.3})`}
                disabled={!isUsable}
                onPressed={reset}
              />
            </div>
            <div className={styles.operations}>
              <MvSwitch
                value={state.enabled}
                semanticLabel={pick('美颜', 'Beauty')}
                thumbColor="#fff"
                inactiveColor="rgb(255 255 255 / 0.24)"
                borderColor="transparent"
                disabled={!isUsable}
                onChanged={async (isEnabled) => {
                  // Awaited, so the wait before the save begins only when the switch has gone
                  // through.
                  await controller.setEnabled(isEnabled);
                  schedulePersist();
                }}
              />
              <span className={styles.divider} />
              <MvTagGroup
                key={tab.groups[0]}
                items={operationsOf(tab, items, state)}
                selectedValue={item?.id ?? (tab.groups[0] === 'filter' ? 'filterNone' : null)}
                onSelected={select}
                spacing={12}
                padding="0 4px"
                tagBuilder={({ value, label }, isSelected, onTap) => (
                  <MvTapSurface
                    className={`${styles.item} ${isSelected ? styles.selected : ''}`}
                    disabled={!onTap}
                    aria-pressed={isSelected}
                    onTap={() => onTap?.()}
                  >
                    <span className={styles.circle}>
                      <BeautyEffectVisual id={value} />
                    </span>
                    <span className={styles.label}>{label}</span>
                  </MvTapSurface>
                )}
              />
            </div>
            {state.errorMessage && <p className={styles.error}>{state.errorMessage}</p>}
          </>
        )}
      </div>
    </div>
  );
}

/** What the slider belongs to; null for no filter. */
function selectedItemOf(
  tab: BeautyTab,
  items: readonly LiveTencentBeautyItem[],
  chosen: LiveBeautyEffectId | null,
  { selectedEffectId, selectedFilterId }: LiveTencentBeautyState,
): LiveTencentBeautyItem | null {
  const find = (id: LiveBeautyEffectId | null) => items.find((item) => item.id === id) ?? null;
  const isFilterTab = tab.groups[0] === 'filter';
  // With nothing chosen here and an effect of another tab selected, the first search finds
  // nothing. The filter tab then falls back on the applied filter, which may be none; other tabs
  // take their first item, so that the slider has something to move.
  return find(chosen ?? selectedEffectId) ?? (isFilterTab ? find(selectedFilterId) : (items[0] ?? null));
}

function operationsOf(
  tab: BeautyTab,
  items: readonly LiveTencentBeautyItem[],
  { ready, failedFilterIds }: LiveTencentBeautyState,
) {
  // Stands for having no filter: the panel marks this entry as selected when the filter tab has no
  // item.
  const none = {
    value: 'filterNone' as LiveBeautyEffectId,
    label: pick('清除滤镜', 'Clear filter'),
    enabled: ready,
  };
  // A filter that has failed stays in the list, but not enabled.
  const offered = items.map(({ id, label }) => ({
    value: id,
    label,
    enabled: ready && !failedFilterIds.has(id),
  }));
  return tab.groups[0] === 'filter' ? [none, ...offered] : offered;
}

/** Keeps the settings when they have rested for a moment, and in any case when the panel goes. */
function usePersisting(persist: () => void): () => void {
  // The scheduled save and the cleanup are made once and outlive a render. They call through this
  // ref, as otherwise they would keep the `persist` of the first render.
  const newest = useRef(persist);
  newest.current = persist;
  const cancel = useRef<Cancel>(() => {});
  useEffect(
    () => () => {
      // The waiting save is cancelled first, or it would run once more after the panel has gone.
      cancel.current();
      newest.current();
    },
    [],
  );
  // The state initialiser keeps one function for the panel's whole life, so as a dependency it
  // never sets off the tab effect. Changes at 0, 100 and 250 ms lead to a single save at 450 ms.
  const [schedule] = useState(() => () => {
    cancel.current();
    cancel.current = clock.after(PERSIST_REST_MS, () => newest.current());
  });
  return schedule;
}

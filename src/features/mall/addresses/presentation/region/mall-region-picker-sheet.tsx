/*
 * Opens a sheet that asks for a province, a city and a district one after another, and resolves
 * with all three. The areas chosen so far are the only record of where the user stands: their
 * number gives the step, and the last one's id says whose children to load. Each change of that id
 * starts a new reading, and an older answer that comes late is dropped. Leaving early resolves
 * with undefined.
 */
import { useCallback, useEffect, useState } from 'react';
import { Generations } from '@/core/async/generations';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { openSheet } from '@/uikit/feedback/bottom-sheet/open-sheet';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { MallAreaOption } from '../../../shop/domain/address';
import type { ListAreas, MallRegionSelection } from '../../domain/region';
import styles from './mall-region-picker-sheet.module.css';

/** Leads from the province to the district. Ends with all three, or with nothing. */
export const showMallRegionPickerSheet = (
  screen: ScreenContext,
  listAreas: ListAreas,
): Promise<MallRegionSelection | undefined> =>
  openSheet(screen, {
    label: pick('选择地区', 'Select region'),
    contentPulls: true,
    children: <RegionPicker listAreas={listAreas} />,
  });

/**
 * Indexed by how many areas are chosen: none asks for the province, one for the city, two for the
 * district.
 */
const steps = [
  () => pick('选择省份', 'Province'),
  () => pick('选择城市', 'City'),
  () => pick('选择区县', 'District'),
];

function RegionPicker({ listAreas }: { listAreas: ListAreas }) {
  const screen = useScreen();
  /** The province, then the city. */
  const [chosen, setChosen] = useState<readonly MallAreaOption[]>([]);
  // One state for three cases, so a list can't be shown together with a failure or the loading
  // view. An empty list counts as loaded.
  const [areas, setAreas] = useState<readonly MallAreaOption[] | 'loading' | 'failed'>('loading');
  // Kept in state so that all readings of this sheet are counted by the same object; one made anew
  // in each render couldn't tell an old reading from the current one.
  const [readings] = useState(() => new Generations());
  // '0' is the parent of the provinces. After a province with id '1' is chosen, the children of
  // '1' are asked for.
  const parentId = chosen.at(-1)?.areaId ?? '0';

  // Changes its identity with parentId, and that is what makes the effect below load the next
  // step. The retry button calls it too, for the same parent.
  const load = useCallback(async () => {
    const reading = readings.next();
    setAreas('loading');
    const found = await listAreas(parentId).catch(() => 'failed' as const);
    // Somebody who goes back from the cities before they have come is reading provinces again.
    // Without this check the late cities would replace them under the wrong heading.
    if (reading.isCurrent) setAreas(found);
  }, [listAreas, parentId, readings]);
  // The `void` matters: an effect may return only a cleanup function, not a promise.
  useEffect(() => void load(), [load]);

  const choose = (area: MallAreaOption) => {
    // Looks at what was chosen before this tap. With a province and a city there, the tapped area
    // is the district and the sheet closes; otherwise it joins the list and the next step begins.
    const [province, city] = chosen;
    if (province && city) screen.close({ province, city, district: area });
    else setChosen([...chosen, area]);
  };
  // Back drops the last choice, so from the districts it leads to the cities of the same province.
  // With nothing chosen it closes the sheet without a result.
  return (
    <MvBottomSheet
      title={pick('选择地区', 'Select region')}
      showBack
      onBack={() => (chosen.length > 0 ? setChosen(chosen.slice(0, -1)) : screen.close())}
      expand
      maxHeightFactor={0.78}
    >
      <div className={styles.step}>
        {steps[chosen.length]?.()}
        {chosen.length > 0 && <span>{chosen.map(({ areaName }) => areaName).join(' ')}</span>}
      </div>
      {areas === 'loading' && <MvStateView state="loading" message="" />}
      {areas === 'failed' && (
        <MvStateView
          state="error"
          message={pick('地区加载失败，请稍后重试', 'Failed to load regions, please try again later')}
          onAction={() => void load()}
        />
      )}
      {typeof areas !== 'string' && (
        <ul className={styles.areas}>
          {areas.map((area) => (
            <li key={area.areaId}>
              <MvTapSurface className={styles.area} onTap={() => choose(area)}>
                {area.areaName}
              </MvTapSurface>
            </li>
          ))}
        </ul>
      )}
    </MvBottomSheet>
  );
}

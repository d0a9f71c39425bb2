/*
 * Draws a help icon for a page's bar that opens the level rules of the given anchor's club.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import { AppRouteFacade } from '../../navigation/app-route-facade';
import { MvAppScaffoldAction } from '../../scaffold/mv-app-scaffold-action';

/** Leads from a page's bar to what the club's levels take. */
export function LiveFanClubLevelRulesEntryAction({ anchorId }: { readonly anchorId: string }) {
  const screen = useScreen();
  // Without a positive numeric id there is no club to open, so the bar gets no icon: '0' and 'abc'
  // both end here. The hook stands above this return because hooks must run in the same order on
  // each render.
  if (!(Number(anchorId) >= 1)) return null;
  return (
    <MvAppScaffoldAction
      aria-label={pick('等级规则', 'Level rules')}
      onTap={() => void AppRouteFacade.pushMineFanClubLevelRules(screen, anchorId)}
    >
      <MvSvg icon={AppSvgIcon.hintHelp} size={w(20)} color="#757575" />
    </MvAppScaffoldAction>
  );
}

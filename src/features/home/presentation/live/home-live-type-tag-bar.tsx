/*
 * Offers the hottest rooms and each known type as tags, and turns a tap into a choice in the tab
 * controller. A tap on the chosen tag becomes a reselect bump, at which types and rooms are read
 * anew.
 */
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { OutdoorStatementGate } from '@/shared/agreements/outdoor-statement-gate';
import { homeSubTabReselectRefreshProvider } from '@/shared/shell/reselect-refresh';
import { MvTagGroup } from '@/uikit/common/tag/mv-tag-group';
import { w } from '@/uikit/foundation/design-units';
import { HOME_TABS } from '../home-tabs';
import { homeLiveTabControllerProvider } from './home-live-tab-controller';

/** What the live rooms below are about. */
export function HomeLiveTypeTagBar() {
  const screen = useScreen();
  const { options, selectedCode } = useWatch(homeLiveTabControllerProvider);
  const types = useHandle(homeLiveTabControllerProvider);
  const reselected = useHandle(homeSubTabReselectRefreshProvider);

  const select = async (code: number | null) => {
    // Stands before the check for null, so that a second tap on the hottest renews it too;
    // `selectHot` would change nothing then.
    if (code === selectedCode) return reselected.bump(HOME_TABS.live);
    if (code === null) return types.selectHot();
    // The answer may take a while. The type is chosen only if it was accepted and the screen is
    // still shown; the hottest rooms need no consent.
    const isAccepted = await OutdoorStatementGate.ensureAccepted(screen, code, { requireLogin: false });
    if (isAccepted && screen.isShown) types.selectLiveType(code);
  };
  return (
    <MvTagGroup
      items={[
        { value: null, label: pick('热门', 'Hot'), enabled: true },
        ...options.map(({ code, label }) => ({ value: code, label, enabled: true })),
      ]}
      selectedValue={selectedCode}
      onSelected={(code) => void select(code)}
      spacing={w(8)}
      padding={`${w(8)} ${w(12)} 0`}
    />
  );
}

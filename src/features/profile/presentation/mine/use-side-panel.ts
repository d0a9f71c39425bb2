import { useEffect, useState } from 'react';
import { useContainer } from '@/core/state/react-binding';
import { mineUserRightsProvider } from '@/shared/account/mine-user-rights';
import { mainShellSidebarHostProvider } from '@/shared/shell/main-shell-sidebar-host';
import { MvDrawerInteractiveController } from '@/uikit/feedback/drawer/mv-drawer-interactive-controller';
import { MineSidebarPanel } from './mine-sidebar-panel';

/** The main shell shows the panel beside all of itself, the tab bar too; this page opens and drags it. */
export function useSidePanel(): MvDrawerInteractiveController {
  const container = useContainer();
  const [panel] = useState(() => new MvDrawerInteractiveController());
  useEffect(() => {
    const host = container.handle(mainShellSidebarHostProvider);
    host.register({
      owner: panel,
      Content: MineSidebarPanel,
      refresh: () => void container.handle(mineUserRightsProvider).refresh(),
    });
    return () => host.unregister(panel);
  }, [container, panel]);
  return panel;
}

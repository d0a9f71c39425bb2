import { useEffect, useState } from 'react';
import { useContainer } from '@/core/state/react-binding';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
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
    const refresh = () => void container.handle(mineUserRightsProvider).refresh();
    host.register({ owner: panel, Content: MineSidebarPanel, refresh });
    // Whoever signs in from the panel comes back to it, and it hasn't opened anew.
    const stopListening = container.listen(currentUserIdProvider, () => {
      if (panel.state !== 'closed') refresh();
    });
    return () => {
      stopListening();
      host.unregister(panel);
    };
  }, [container, panel]);
  return panel;
}

import { useEffect } from 'react';
import { Log } from '@/core/log/log';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { type SystemBarStyle, systemBarsChannel } from '@/host/channels/system-bars';
import { hostBridgeProvider } from '@/host/host-bridge';
import { useCovered } from '@/router/use-screen';
import { themeModeProvider } from '@/uikit/foundation/theme/theme-mode';

export type { SystemBarStyle };

/** Keeps the system's own bars readable on this page for as long as it is the one that is seen. */
export function useSystemBarStyle(style?: SystemBarStyle): void {
  const bridge = useHandle(hostBridgeProvider);
  const byTheme = useWatch(themeModeProvider, (theme) => (theme === 'dark' ? 'lightContent' : 'darkContent'));
  const isCovered = useCovered();
  const wanted = style ?? byTheme;
  useEffect(() => {
    if (isCovered) return;
    bridge
      .invoke(systemBarsChannel, 'setStyle', { style: wanted })
      .catch((error) => Log.w('[SystemBars] 系统栏样式未生效', error));
  }, [bridge, wanted, isCovered]);
}

import { Log } from '@/core/log/log';
import { systemBarsChannel } from '@/host/channels/system-bars';
import { hostBridgeProvider } from '@/host/host-bridge';
import type { PageStack } from '@/router/page-stack';
import { systemBars } from '@/uikit/foundation/system-bars';

/** The host draws the system's bars as the page that is seen needs them. */
export function start({ container }: PageStack): void {
  const bridge = container.read(hostBridgeProvider);
  systemBars.connect((style) => {
    document.documentElement.dataset.systemBars = style;
    bridge
      .invoke(systemBarsChannel, 'setStyle', { style })
      .catch((error) => Log.w('[SystemBars] 系统栏样式未生效', error));
  });
}

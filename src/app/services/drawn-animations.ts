import { hostBridgeProvider } from '@/host/host-bridge';
import type { PageStack } from '@/router/page-stack';
import { playPagOnHost } from '@/shared/effects/play-pag-on-host';
import { configureMvUIKit, mvUIKitConfig } from '@/uikit/foundation/config/mv-uikit-config';

/** Drawn animations are played by the host, where it has a player for them. */
export function start({ container }: PageStack): void {
  const bridge = container.read(hostBridgeProvider);
  configureMvUIKit({
    hostAdapter: {
      ...mvUIKitConfig().hostAdapter,
      playPag: (view, file, events) => playPagOnHost(bridge, view, file, events),
    },
  });
}

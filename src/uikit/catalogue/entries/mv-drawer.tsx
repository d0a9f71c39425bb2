/*
 * Shows the drawer panel by itself and then inside its interactive host, from four sides and in
 * push and overlay modes. The panels are static. In the host samples, the button on the page calls
 * the controller, the host opens the drawer, and onOpened raises a count that comes back in the
 * button's label.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import type { MvDrawerPlacement } from '@/uikit/feedback/drawer/drawer-geometry';
import { MvDrawer } from '@/uikit/feedback/drawer/mv-drawer';
import { MvDrawerInteractiveController } from '@/uikit/feedback/drawer/mv-drawer-interactive-controller';
import {
  MvDrawerInteractiveHost,
  type MvDrawerInteractiveHostProps,
} from '@/uikit/feedback/drawer/mv-drawer-interactive-host';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvDrawer',
  sections: () => {
    const body = <div style={{ padding: 16 }}>{pick('侧栏内容', 'What it holds')}</div>;
    // It carries a key because it is passed inside the headerActions array, where React expects
    // one.
    const search = (
      <MvIconButton key="search" icon={MvSvgIcon.search} semanticLabel={pick('搜索', 'Search')} />
    );
    // A fixed width and height keep the panel a small sample within the page instead of letting it
    // grow with its surroundings.
    const panel = (placement: MvDrawerPlacement) => ({ placement, width: 220, height: 120 });
    return [
      {
        title: 'MvDrawer',
        cases: {
          'at the left': <MvDrawer {...panel('left')}>{body}</MvDrawer>,
          'a close button': (
            <MvDrawer {...panel('left')} showHeaderClose>
              {body}
            </MvDrawer>
          ),
          'an action and a close button': (
            <MvDrawer {...panel('left')} headerActions={[search]} showHeaderClose>
              {body}
            </MvDrawer>
          ),
        },
      },
      {
        title: 'MvDrawerInteractiveHost',
        cases: {
          'right, push': <Host placement="right" presentationMode="push" />,
          'left, overlay': <Host placement="left" presentationMode="overlay" showHeaderClose />,
          'top, overlay': <Host placement="top" presentationMode="overlay" />,
          'bottom, push': <Host placement="bottom" presentationMode="push" />,
        },
      },
    ];
  },
};

/**
 * The type admits only the three props that vary between samples, so a case cannot replace the
 * controller or the callback that the count depends on.
 */
function Host(
  props: Pick<MvDrawerInteractiveHostProps, 'placement' | 'presentationMode' | 'showHeaderClose'>,
) {
  // Created once through the lazy initializer and kept over renders. A new controller on each
  // render would leave the button and the host holding a different one after every count.
  const [controller] = useState(() => new MvDrawerInteractiveController());
  // The count is raised with an updater function, so it stays right even if the host calls an
  // onOpened from an earlier render.
  const [count, setCount] = useState(0);
  return (
    <div style={{ height: 160, background: 'var(--mv-color-surface-variant)' }}>
      <MvDrawerInteractiveHost
        {...props}
        controller={controller}
        width={220}
        onOpened={() => setCount((before) => before + 1)}
        drawer={<div style={{ padding: 16 }}>{pick('拖回去即可关闭', 'Drag it back to close it')}</div>}
        page={
          <div style={{ padding: 16 }}>
            <MvButton
              variant="gray"
              size="small"
              label={pick(`打开，已打开 ${count} 次`, `open, opened ${count} times`)}
              onPressed={() => controller.open()}
            />
          </div>
        }
      />
    </div>
  );
}

/*
 * Shows the popup menu with and without an arrow, at the page's edge, with low items, with too
 * many items and with none. Menu turns plain strings into menu items and shows the last chosen one
 * as the text of its button.
 */
import { type ComponentProps, type CSSProperties, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvPopupMenuButton } from '@/uikit/common/popup-menu-button/mv-popup-menu-button';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import type { CatalogueEntry } from '../catalogue-entry';

export const entry: CatalogueEntry = {
  title: 'MvPopupMenuButton',
  sections: () => {
    const actions = [pick('删除订单', 'Delete order'), pick('申请开票', 'Request an invoice')];
    // Kept apart from the offset, so that the arrow case can add its own 4 below.
    const arrow = { showArrow: true, arrowInset: 12, arrowWidth: 12, arrowHeight: 6 };
    return [
      {
        title: 'menu',
        cases: {
          plain: <Menu actions={actions} />,
          'with an arrow, 4 below': <Menu actions={actions} {...arrow} offset={{ x: 0, y: 4 }} />,
          'at the right edge, 128 wide': (
            <Menu actions={actions} menuWidth={128} style={{ marginLeft: 'auto' }} />
          ),
          'low items': (
            <Menu
              actions={actions}
              itemMinHeight={32}
              itemTextStyle={{ fontSize: 12, padding: '4px 12px' }}
            />
          ),
          'taller than the page': (
            <Menu actions={Array.from({ length: 24 }, (_, row) => `${actions[0]} ${row + 1}`)} />
          ),
          'without items': <Menu actions={[]} />,
        },
      },
    ];
  },
};

/**
 * Everything the button takes is optional here, because Menu supplies items, onSelected and the
 * child itself.
 */
interface MenuProps extends Partial<ComponentProps<typeof MvPopupMenuButton<string>>> {
  readonly actions: readonly string[];
  readonly style?: CSSProperties;
}

/**
 * The style goes to the wrapper, not to the button. The wrapper is only as wide as its content,
 * which lets marginLeft auto push it to the right edge.
 */
function Menu({ actions, style, ...props }: MenuProps) {
  // An empty string means nothing is chosen and shows More. The string is value and label at once,
  // so two equal actions couldn't be told apart.
  const [chosen, choose] = useState('');
  return (
    <div style={{ width: 'fit-content', ...style }}>
      <MvPopupMenuButton
        {...props}
        items={actions.map((value) => ({ value, child: value }))}
        onSelected={choose}
      >
        <MvTypography text={chosen || pick('更多', 'More')} tone="secondary" />
      </MvPopupMenuButton>
    </div>
  );
}

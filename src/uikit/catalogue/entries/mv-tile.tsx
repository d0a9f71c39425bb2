/*
 * Shows single tiles with more and more parts, then the same three rows in a group without and
 * with dividers. The title, leading icon and chevron are made once per call of `sections` and
 * reused across the cases. `Muted` is the one row with state of its own.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvSwitch } from '@/uikit/common/switch/mv-switch';
import { MvTile } from '@/uikit/data-display/tile/mv-tile';
import { MvTileGroup } from '@/uikit/data-display/tile/mv-tile-group';
import type { CatalogueEntry } from '../catalogue-entry';

/**
 * A filled ground with padding, so that the group's rounded corners stand out from what is behind
 * them.
 */
const ground = { background: 'var(--mv-color-fill)', padding: 12 };

export const entry: CatalogueEntry = {
  title: 'MvTile',
  sections: () => {
    const title = pick('账号与安全', 'Account and security');
    const leading = <MvSvg icon={MvSvgIcon.setup} size={20} />;
    const chevron = <MvSvg icon={MvSvgIcon.rightArrow} size={16} color="var(--mv-color-text-tertiary)" />;
    // The keys are needed because the rows reach the group as an array. Both groups get the same
    // elements, yet React mounts them apart, so turning the switch in one leaves the other as it
    // was.
    const rows = [
      <MvTile key="phone" title={pick('手机号', 'Phone')} trailing="138****8000" onTap={() => {}} />,
      <Muted key="mute" />,
      <MvTile
        key="off"
        title={pick('注销账号', 'Delete account')}
        trailing={chevron}
        disabled
        onTap={() => {}}
      />,
    ];
    // The long title repeats with a space after each copy, which leaves places to break the line.
    return [
      {
        title: 'row',
        cases: {
          'title alone': <MvTile title={title} />,
          'all three parts': <MvTile title={title} leading={leading} trailing={chevron} onTap={() => {}} />,
          'gap 8, 56 high': (
            <MvTile
              title={title}
              leading={leading}
              trailing={chevron}
              gap={8}
              minHeight={56}
              onTap={() => {}}
            />
          ),
          'a long title': <MvTile title={`${title} `.repeat(8)} leading={leading} trailing={chevron} />,
        },
      },
      {
        title: 'MvTileGroup',
        cases: {
          plain: (
            <div style={ground}>
              <MvTileGroup borderRadius={10}>{rows}</MvTileGroup>
            </div>
          ),
          'with dividers': (
            <div style={ground}>
              <MvTileGroup borderRadius={10} showDividers>
                {rows}
              </MvTileGroup>
            </div>
          ),
        },
      },
    ];
  },
};

/**
 * A tile whose trailing switch starts on. It has no `onTap`, so the switch is what changes the
 * state, and the title also serves as the switch's semantic label.
 */
function Muted() {
  const [isOn, turn] = useState(true);
  const title = pick('消息免打扰', 'Mute notifications');
  return <MvTile title={title} trailing={<MvSwitch semanticLabel={title} value={isOn} onChanged={turn} />} />;
}

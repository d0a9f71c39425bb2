/*
 * Shows single icons in various sizes, colours and fits, an icon as the mark beneath a tab, and
 * then both icon sets in full. Shelf walks through a set, so an icon added to it appears without a
 * change here.
 */
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg, MvSvgSize } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { mvSvgIndicatorDecoration } from '@/uikit/common/image/mv-svg-indicator-decoration';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import type { CatalogueEntry } from '../catalogue-entry';

/**
 * As const keeps 'wrap' a literal type, which the style prop demands; a plain string would be
 * refused.
 */
const shelf = { display: 'flex', flexWrap: 'wrap', gap: 8 } as const;

export const entry: CatalogueEntry = {
  title: 'MvSvg',
  // The tab case spreads the decoration last, so its styles would win over the width and padding
  // before it.
  sections: () => [
    {
      title: 'size and colour',
      cases: {
        sm: <MvSvg icon={MvSvgIcon.cart} size={MvSvgSize.sm} />,
        md: <MvSvg icon={MvSvgIcon.cart} />,
        'in a colour': <MvSvg icon={MvSvgIcon.cart} color="var(--mv-accent)" />,
        'through a filter': <MvSvg icon={MvSvgIcon.agreedTrueRed} colorFilter="grayscale(1)" />,
        'width 48, fill': <MvSvg icon={MvSvgIcon.cart} width={48} fit="fill" color="var(--mv-color-info)" />,
        'beneath a selected tab': (
          <MvTypography
            text="Tab"
            textAlign="center"
            style={{
              width: 100,
              paddingBottom: 10,
              ...mvSvgIndicatorDecoration(MvSvgIcon.homeIndicator, 42, 8),
            }}
          />
        ),
      },
    },
    { title: 'MvSvgIcon', cases: { all: <Shelf icons={MvSvgIcon} /> } },
    { title: 'AppSvgIcon', cases: { all: <Shelf icons={AppSvgIcon} /> } },
  ],
};

/**
 * The name is the key, unique within an object, and also the tooltip that tells which icon it is.
 */
function Shelf({ icons }: { icons: Readonly<Record<string, string>> }) {
  return (
    <div style={shelf}>
      {Object.entries(icons).map(([name, icon]) => (
        <span key={name} title={name}>
          <MvSvg icon={icon} />
        </span>
      ))}
    </div>
  );
}

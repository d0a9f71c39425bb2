/*
 * Shows the image controls: how a local picture fits its box, how a network picture is shaped,
 * what appears when there is no picture, the preview, and the glyphs. Most network samples come
 * from one helper that supplies a picture, a size and a background, and a case overrides only what
 * it is about. The local samples differ in nothing but their fit.
 */
import { pick } from '@/core/l10n/pick';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import type { BoxFit } from '@/uikit/common/image/box-fit';
import { MvChevronGlyph, MvImageErrorGlyph } from '@/uikit/common/image/mv-image-glyphs';
import { MvLocalImage } from '@/uikit/common/image/mv-local-image';
import { MvNetImage, type MvNetImageProps } from '@/uikit/common/image/mv-net-image';
import { MvTypography } from '@/uikit/data-display/typography/mv-typography';
import { mvSemanticColors } from '@/uikit/foundation/theme/mv-theme';
import type { CatalogueEntry } from '../catalogue-entry';

/**
 * Each value is both the case's name and the fit passed on, so a new one added here gets its own
 * sample.
 */
const fits: BoxFit[] = ['cover', 'contain', 'fill', 'fitWidth', 'fitHeight', 'none', 'scaleDown'];
/**
 * The background makes visible whatever part of the box the picture leaves uncovered. Since the
 * props are spread last, an explicit undefined also counts: the 'width alone' case removes the
 * height of 72 and keeps the width of 96.
 */
const picture = (props: Partial<MvNetImageProps> = {}) => (
  <div style={{ background: 'var(--mv-color-fill)' }}>
    <MvNetImage url="/pictures/post/cat/1.webp" width={96} height={72} {...props} />
  </div>
);

export const entry: CatalogueEntry = {
  title: 'MvImage',
  // Two cases need care when changed. The circle is also given a radius of 12, which shows how the
  // two props act together. In the preview of three, the index counts from zero, so 1 starts at
  // the local picture; the thumbnail is the cat, which is not in the preview list, and the third
  // entry has a blank address.
  sections: () => [
    {
      title: 'MvLocalImage: fit',
      inRow: true,
      cases: Object.fromEntries(
        fits.map((fit) => [
          fit,
          <div key={fit} style={{ background: 'var(--mv-color-fill)' }}>
            <MvLocalImage image={AppLocalImageEnum.smsLoginIp} width={96} height={72} fit={fit} />
          </div>,
        ]),
      ),
    },
    {
      title: 'MvNetImage: shape',
      inRow: true,
      cases: {
        'borderRadius 12': (
          <MvNetImage url="/pictures/post/sea/1.webp" width={96} height={72} borderRadius={12} />
        ),
        circle: (
          <MvNetImage url="/pictures/post/sea/1.webp" width={72} height={72} circle borderRadius={12} />
        ),
        'alignment top': picture({ alignment: 'top' }),
        'width alone': picture({ height: undefined }),
      },
    },
    {
      title: 'not there',
      inRow: true,
      cases: {
        fails: picture({ url: '/pictures/not/there.webp' }),
        'no address': picture({ url: ' ' }),
        errorView: picture({
          url: ' ',
          errorView: <MvTypography text={pick('暂无图片', 'No picture')} size="bodySmall" />,
        }),
      },
    },
    {
      title: 'enablePreview',
      inRow: true,
      cases: {
        itself: picture({ enablePreview: true }),
        'the second of three': picture({
          enablePreview: true,
          previewInitialIndex: 1,
          previewImages: [
            { sourceType: 'network', url: '/pictures/post/sea/1.webp' },
            { sourceType: 'local', localImage: AppLocalImageEnum.splashBg },
            { sourceType: 'network', url: ' ' },
          ],
        }),
      },
    },
    {
      title: 'glyphs',
      inRow: true,
      cases: {
        MvImageErrorGlyph: <MvImageErrorGlyph color={mvSemanticColors.placeholderForeground} />,
        'MvChevronGlyph up': <MvChevronGlyph color={mvSemanticColors.textSecondary} size={20} up />,
        'MvChevronGlyph down': <MvChevronGlyph color={mvSemanticColors.textSecondary} size={20} up={false} />,
      },
    },
  ],
};

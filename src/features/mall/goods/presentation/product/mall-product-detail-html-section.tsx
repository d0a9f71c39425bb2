/*
 * Shows the parameters and the shop's HTML, and opens a gallery when one of its pictures is
 * tapped. `widenPictures` prepares the HTML and marks each web picture with its source and a tag;
 * the click handler on the surrounding element later reads these marks back from the DOM to build
 * the gallery. One handler thus serves pictures that React doesn't know. Being memoised on its two
 * props, the section isn't redrawn when the page around it changes for other reasons.
 */
import { type KeyboardEvent, type MouseEvent, memo, useCallback, useId } from 'react';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { HtmlContent } from '@/shared/html/html-content';
import { MvImagePreview } from '@/uikit/common/image-preview/mv-image-preview';
import { MvImagePreviewEntryFocus } from '@/uikit/common/image-preview/mv-image-preview-entry-focus';
import type { MallProductDetailPageData } from '../../../shop/domain/product';
import { previewablePictures, widenPictures } from './description-pictures';
import styles from './mall-product-detail-html-section.module.css';

type MallProductDetailHtmlSectionProps = Pick<MallProductDetailPageData, 'contentHtml' | 'prodParameterList'>;

/** What the shop has to say: the product's parameters, and its own document with the pictures as wide as the screen. */
export const MallProductDetailHtmlSection = memo(function MallProductDetailHtmlSection({
  contentHtml,
  prodParameterList,
}: MallProductDetailHtmlSectionProps) {
  const screen = useScreen();
  // Goes into each picture's tag, so that two of these sections on show at once don't give out the
  // same tags.
  const scope = useId();
  // Stays the same function from render to render, so HtmlContent isn't given a new `prepare` each
  // time.
  const prepare = useCallback((content: DocumentFragment) => widenPictures(content, scope), [scope]);

  const openPicture = ({ target, currentTarget, clientX, clientY }: MouseEvent<HTMLElement>) => {
    const picture = (target as Element).closest('img');
    // A picture in a link is a link.
    if (!picture || picture.closest('a')) return;
    const pictures = previewablePictures(currentTarget);
    // Looked up by address, as the gallery holds each picture once: a tap on a second copy of the
    // first picture gives 0.
    const initialIndex = pictures.findIndex(({ url }) => url === picture.dataset.source);
    // A picture that isn't from the web has no source mark, matches nothing and doesn't open.
    if (initialIndex === -1) return;
    const { x, y, width, height } = picture.getBoundingClientRect();
    // The tapped place as a share of the picture: 100 pixels into a width of 400 is 0.25. A click
    // made by the Enter key reports 0, 0 and may fall outside the picture, and a width of 0 gives
    // no usable number, hence the check below.
    const entryFocus = { point: { x: (clientX - x) / width, y: (clientY - y) / height } };
    void MvImagePreview.show(
      screen,
      pictures.map(({ url }) => ({ sourceType: 'network', url })),
      {
        initialIndex,
        // The one that was tapped, of several that are the same.
        heroTags: pictures.map(({ tag }, at) =>
          at === initialIndex ? (picture.dataset.flight ?? tag) : tag,
        ),
        heroTransitions: pictures.map(() => ({ shape: 'rectangle', fit: 'contain' })),
        entryFocus: MvImagePreviewEntryFocus.isValid(entryFocus) ? entryFocus : null,
      },
    );
  };
  return (
    <div className={styles.section}>
      <h2 className={styles.heading}>{pick('商品详情', 'Details')}</h2>
      {prodParameterList.length > 0 && (
        <div className={styles.parameters}>
          {prodParameterList.map(({ parameterKey, parameterValue }) => (
            <div key={parameterKey}>
              <div className={styles.value}>{parameterValue}</div>
              <div className={styles.key}>{parameterKey}</div>
            </div>
          ))}
        </div>
      )}
      {contentHtml.trim() && (
        // biome-ignore lint/a11y/noStaticElementInteractions: Its pictures are the buttons.
        <div
          className={styles.document}
          onClick={openPicture}
          onKeyDown={pressPicture}
          onPointerDown={MvImagePreview.prepare}
        >
          <HtmlContent html={contentHtml} prepare={prepare} />
        </div>
      )}
    </div>
  );
});

/**
 * An img doesn't turn Enter into a click by itself, even with the role of a button. The click made
 * here bubbles up to `openPicture`. With the focus on a link the target is the link, which keeps
 * its own behaviour.
 */
function pressPicture({ key, target }: KeyboardEvent): void {
  if (key === 'Enter' && target instanceof HTMLImageElement) target.click();
}

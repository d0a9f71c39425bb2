/*
 * Makes a share card of a product and takes the user from the choice of a channel to the message
 * about the outcome. The sheet comes first; only after a choice is the content built and handed to
 * the share service, whose outcome is then put into words. Building the content is a function of
 * its own, so it can be used without a screen.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { buildUri, parseUri } from '@/shared/navigation/protocol/uri';
import type { ShareContent } from '@/shared/share/share-content';
import { sharedShareServiceProvider } from '@/shared/share/share-coordinator';
import { shareWords, truncateShareDescription } from '@/shared/share/share-words';
import { showSharedShareSheet } from '@/shared/share/shared-share-sheet';
import { tellShare } from '@/shared/share/tell-share';
import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import type { MallProductDetailPageData } from '../../../shop/domain/product';
import { productPreviewImageUrl } from '../../domain/product-choice';

type Product = Pick<MallProductDetailPageData, 'prodId' | 'prodName' | 'brief' | 'galleryUrls'>;

/** A product as the card that it is shared as. */
export function resolveMallProductShareContent(product: Product): ShareContent {
  // A name of nothing but spaces is empty once trimmed and gives way to the general one.
  const title = product.prodName.trim() || pick('墨凡商品', 'Morvane Product');
  const picture = productPreviewImageUrl(product).trim();
  // Without a picture nothing is parsed. An address that has no scheme, such as a relative path,
  // is dropped further down.
  const thumbnail = picture ? parseUri(resolveImageUrl(picture).trim()) : null;
  return {
    navigationUri: buildUri('mv', 'product', [product.prodId.trim()], null),
    title,
    description: truncateShareDescription(product.brief.trim() || title),
    thumbnail: thumbnail?.scheme ? thumbnail : null,
  };
}

/** Asks where to share the product, and tells the user what has come of it. */
export async function shareMallProductToWechat(screen: ScreenContext, product: Product): Promise<void> {
  const chosen = await showSharedShareSheet(screen, {
    friendLabel: pick('微信好友', 'WeChat'),
    momentsLabel: pick('朋友圈', 'Moments'),
  });
  // The sheet can end without a channel, and the screen can be gone by then; either way nothing is
  // shared and nothing said.
  if (chosen?.kind !== 'channel' || !screen.isShown) return;
  const content = resolveMallProductShareContent(product);
  const outcome = await screen.container.read(sharedShareServiceProvider).share(chosen.channel, content);
  const words =
    outcome === 'invalidTarget'
      ? pick('商品信息不完整，暂无法分享', 'Product information is incomplete and cannot be shared.')
      : shareWords(outcome);
  // Not awaited, so the returned promise doesn't wait for the message.
  void tellShare(screen, outcome, words);
}

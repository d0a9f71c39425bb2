/*
 * Draws a product message as a card with two ways on: a tap on the panel opens the product's page,
 * and the button buys through buyFromCard. What is shown comes from the message alone, while the
 * purchase reads the product again, so the checkout may differ from the card.
 */
import { useMemo } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvPrice } from '@/uikit/data-display/price/mv-price';
import { mvAccentGradient, mvText } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { readProductCard } from '../../domain/message-cards';
import { buyFromCard } from './buy-from-card';
import { CardPicture } from './card-picture';
import styles from './cards.module.css';

/** A product in the conversation, which can be looked at and bought from here. */
export function CustomerServiceProductBubble({ content }: { readonly content: string }) {
  const screen = useScreen();
  const card = useMemo(() => readProductCard(content), [content]);
  // Without a prodId there is no product to read, so the button does nothing. buyFromCard lasts
  // until the user is back from the checkout, and the button stays loading for as long.
  const [isLoading, buy] = useOneAtATime(async () => {
    if (card?.prodId) await buyFromCard(screen, card);
  });
  // A text that is no JSON object draws nothing here, whereas the order's and the address's
  // bubbles show such a text as it came.
  if (!card) return null;
  // The price is that of one piece: 3 pieces at 12.5 show 12.5 in small and 37.5 as the sum. For a
  // single piece the sum would only repeat the price, so the price stands under the name and the
  // sum line is left out.
  const { prodId, prodName, pic, properties, prodCount, price } = card;
  // Serves only the panel. The button lies outside the tap surface, so buying doesn't open this
  // page as well.
  const open = () => void AppRouteFacade.pushMallProductDetail(screen, prodId);
  return (
    <div className={`${styles.card} ${styles.product}`}>
      <MvTapSurface onTap={prodId ? open : undefined}>
        <div className={`${styles.row} ${styles.panel}`}>
          <CardPicture url={pic} />
          <div className={styles.words}>
            <span className={styles.name}>{prodName}</span>
            <div className={styles.line}>
              <span className={styles.cut}>{properties || pick('商品规格', 'Options')}</span>
              {prodCount > 1 && <span>{pick(`共 ${prodCount} 件`, `${prodCount} items`)}</span>}
            </div>
            {prodCount <= 1 && <MvPrice price={price} style={PRICE} />}
          </div>
        </div>
        {prodCount > 1 && (
          <div className={styles.sum}>
            <MvPrice price={price} style={SMALL} />
            <span>{pick('总价', 'Amount due')}</span>
            <MvPrice price={price * prodCount} style={PRICE} />
          </div>
        )}
      </MvTapSurface>
      <div className={styles.buy}>
        <MvButton
          size="small"
          width="100%"
          gradient={mvAccentGradient}
          loading={isLoading}
          label={pick('立即购买', 'Buy now')}
          onPressed={() => void buy()}
        />
      </div>
    </div>
  );
}

/**
 * Inheriting lets the surrounding line set the colour, unlike in the order's bubble, where prices
 * carry the accent.
 */
const PRICE = { ...mvText.bodyMedium, color: 'inherit' };
const SMALL = { ...mvText.caption, color: 'inherit' };

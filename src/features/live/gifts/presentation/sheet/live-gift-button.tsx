/*
 * Draws a picture button whose tap posts the current screen to a signal. It doesn't open the sheet
 * by itself: whoever handles the signal does, and learns from the posted screen where the tap came
 * from.
 */
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvLocalImage } from '@/uikit/common/image/mv-local-image';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { openGiftSheetSignal } from '../../../room/signals/open-gift-sheet';
import styles from './live-gift-button.module.css';

/** Opens the gift sheet, from the row of buttons at the room's foot. */
export function LiveGiftButton() {
  const screen = useScreen();
  const container = useContainer();
  // The button holds a picture and no text, so its label has to name it.
  return (
    <MvTapSurface
      className={styles.button}
      aria-label={pick('送礼物', 'Send a gift')}
      onTap={() => container.handle(openGiftSheetSignal).post(screen)}
    >
      <MvLocalImage image={AppLocalImageEnum.liveFanGift} width={w(26)} height={w(26)} fit="contain" />
    </MvTapSurface>
  );
}

/*
 * Opens a bottom sheet that shows a picture of the goods and asks the buyer to confirm that they
 * have arrived. The buttons close the sheet with true or false, and that value is what the
 * caller's promise yields. Nothing is sent from here: acting on a yes is left to the caller.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { openSheet } from '@/uikit/feedback/bottom-sheet/open-sheet';
import { w } from '@/uikit/foundation/design-units';
import { mvAccentGradient } from '@/uikit/foundation/theme/mv-theme';
import styles from './confirm-receipt-sheet.module.css';

/** Asks whether the goods in the picture are really there. Only true is a yes. */
export function confirmReceiptSheet(screen: ScreenContext, picture: string): Promise<boolean | undefined> {
  // Used twice, as the label of the sheet and as its visible heading.
  const title = pick('确认收到货了吗？', 'Have you received the goods?');
  return openSheet<boolean>(screen, {
    label: title,
    children: (
      <MvBottomSheet title={title} showClose showDivider={false}>
        <Question picture={picture} />
      </MvBottomSheet>
    ),
  });
}

function Question({ picture }: { picture: string }) {
  // Read inside the sheet, so that close ends the sheet with an answer and not the page beneath
  // it.
  const screen = useScreen();
  return (
    <div className={styles.question}>
      <MvNetImage url={picture} width={w(120)} height={w(120)} borderRadius={8} />
      <p>
        {pick(
          '为了保证你的售后权益，请收到商品确认无误后再确认收货',
          'To protect your after-sales rights, please confirm receipt only after verifying the goods are correct.',
        )}
      </p>
      <div className={styles.answers}>
        <MvButton
          variant="gray"
          {...SIZE}
          label={pick('取消', 'Cancel')}
          onPressed={() => screen.close(false)}
        />
        <MvButton
          {...SIZE}
          gradient={mvAccentGradient}
          label={pick('确认', 'Confirm')}
          onPressed={() => screen.close(true)}
        />
      </div>
    </div>
  );
}

/**
 * The infinite width lets both buttons ask for as much room as the row gives, so they share one
 * size. It is read when Question renders, after the module has loaded, and so can stand below it.
 */
const SIZE = { width: Number.POSITIVE_INFINITY, height: 44 };

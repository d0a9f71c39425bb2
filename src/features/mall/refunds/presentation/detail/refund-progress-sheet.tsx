/*
 * Opens a draggable sheet that lists the steps a refund has gone through. The steps are worked out
 * by refundProgress from the refund that was handed in, and this code turns them into an ordered
 * list with their texts, pictures and times. It watches no provider, so a change to the refund
 * while the sheet is open does not reach it.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvImageReader } from '@/uikit/common/image/mv-image-reader';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { showDraggable } from '@/uikit/feedback/draggable-sheet/show-draggable';
import { w } from '@/uikit/foundation/design-units';
import type { MallRefundSummary } from '../../../shop/domain/refund';
import { refundProgress } from '../../domain/refund-progress';
import styles from './refund-progress-sheet.module.css';

/** The history of a refund as it is when it is asked for. */
export const showRefundProgressSheet = (screen: ScreenContext, refund: MallRefundSummary) =>
  showDraggable(screen, <Progress refund={refund} />);

function Progress({ refund }: { refund: MallRefundSummary }) {
  // Asked for within the sheet's content, so that the close button ends the sheet and not the page
  // it was opened from.
  const sheet = useScreen();
  // Titles serve as React keys, so two steps of one refund must not share a title, nor two details
  // of one step a label. A step that isn't a success keeps its marker, without the tick.
  return (
    <>
      <div className={styles.close}>
        <MvIconButton
          icon={MvSvgIcon.close}
          semanticLabel={pick('关闭', 'Close')}
          onPressed={() => sheet.close()}
        />
      </div>
      <ol className={styles.steps}>
        {refundProgress(refund).map(({ title, description, details, images, time, isSuccess }) => (
          <li key={title}>
            <i className={isSuccess ? styles.success : ''}>
              {isSuccess && <MvSvg icon={AppSvgIcon.accountSelectedCheck} size={10} color="#fff" />}
            </i>
            <strong>{title}</strong>
            {description && <p>{description}</p>}
            {details.map(([label, value]) => (
              <p key={label}>
                {label}：{value}
              </p>
            ))}
            <MvImageReader
              images={images}
              layout="wrap"
              spacing={10}
              tileSize={w(60)}
              initiallyExpanded
              collapsible={false}
            />
            {time && <time>{time}</time>}
          </li>
        ))}
      </ol>
    </>
  );
}

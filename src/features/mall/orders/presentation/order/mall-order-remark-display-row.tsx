/*
 * Shows the remark of an order on one line and opens a dialog with the whole text on a tap, but
 * only when the line can't show all of it.
 */
import { useLayoutEffect, useRef, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './order-cards.module.css';

/** What the buyer told the shop, in one line. A tap shows all of it, where there is more. */
export function MallOrderRemarkDisplayRow({ remark }: { remark: string }) {
  const screen = useScreen();
  const line = useRef<HTMLSpanElement>(null);
  const [isLonger, setLonger] = useState(false);
  // A remark of nothing but spaces becomes empty here, so it gets the placeholder and no tap.
  const text = remark.trim();
  useLayoutEffect(() => {
    const element = line.current as HTMLElement;
    // A line break counts as more even if the text fits. Otherwise the widths decide: text 420
    // wide in a line of 300 is longer.
    const measure = () => setLonger(text.includes('\n') || element.scrollWidth > element.clientWidth);
    // An observer reports once as soon as it starts to observe, which gives the first measurement,
    // and again whenever the line changes its size.
    const sizes = new ResizeObserver(measure);
    sizes.observe(element);
    return () => sizes.disconnect();
  }, [text]);
  const showAll = () =>
    void MvDialog.show(screen, pick('备注', 'Note'), {
      showActions: false,
      content: <MvScrollView className={styles.whole}>{text}</MvScrollView>,
    });
  return (
    <MvTapSurface className={styles.remark} onTap={text && isLonger ? showAll : undefined}>
      <span className={styles.label}>{pick('订单备注', 'Remark')}</span>
      <span ref={line} className={text ? '' : styles.none}>
        {text || pick('无备注', 'No remark')}
      </span>
    </MvTapSurface>
  );
}

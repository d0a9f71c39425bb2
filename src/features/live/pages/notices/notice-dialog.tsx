import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { openDialog } from '@/uikit/feedback/dialog/open-dialog';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './notice-dialog.module.css';

interface Notice {
  readonly title: string;
  /** Pictures of what the notice is about, side by side. */
  readonly pictures?: ReactNode;
  readonly children: ReactNode;
}

/** The platform speaks to an anchor, who can only take note of it. Ends with what the content closes it with. */
export function showNotice<R>(screen: ScreenContext, notice: Notice): Promise<R | undefined> {
  return openDialog<R>(screen, {
    label: notice.title,
    barrierDismissible: false,
    barrier: 'blur',
    entrance: 'fade',
    children: <NoticeCard {...notice} />,
  });
}

function NoticeCard({ title, pictures, children }: Notice) {
  const dialog = useScreen();
  return (
    <div className={styles.card}>
      <MvScrollView className={styles.body}>
        {pictures && <div className={styles.pictures}>{pictures}</div>}
        <h2 className={styles.title}>{title}</h2>
        {children}
      </MvScrollView>
      <MvTapSurface className={styles.close} onTap={() => dialog.close()}>
        {pick('我知道了', 'Got it')}
      </MvTapSurface>
    </div>
  );
}

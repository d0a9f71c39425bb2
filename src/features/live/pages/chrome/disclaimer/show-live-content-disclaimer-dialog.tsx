/*
 * Opens a dialog with a picture, a title, the notice and one button that closes it. The notice
 * comes from the watched warning texts; until they are there, or if they hold no such notice,
 * built-in words stand in, and the panel redraws when the texts arrive.
 */
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { openDialog } from '@/uikit/feedback/dialog/open-dialog';
import { sp } from '@/uikit/foundation/design-units';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import {
  liveWarningMessageDictProvider,
  resolveLiveDisclaimerNoticeBody,
} from '../../../room/data/live-warning-texts';
import styles from './show-live-content-disclaimer-dialog.module.css';

/** Says that what live rooms show is staged. */
export async function showLiveContentDisclaimerDialog(screen: ScreenContext): Promise<void> {
  // Names the dialog and is its visible heading too, so the two can't differ.
  const label = pick('内容免责声明', 'Content disclaimer');
  await openDialog(screen, { label, barrier: 'blur', children: <DisclaimerPanel title={label} /> });
}

function DisclaimerPanel({ title }: { readonly title: string }) {
  // Inside the dialog this is the dialog's own screen, so closing it leaves the room open.
  const dialog = useScreen();
  const { data: texts } = useWatch(liveWarningMessageDictProvider);
  // Taken when the provider's notice is null or undefined, not when it is an empty text.
  const ownWords = pick(
    '温馨提示：本场所有剧情、场景、特效均为剧本编排的第一视角短剧演绎，属于虚构娱乐作品，并非真实事件。部分镜头使用影视特效，请勿模仿剧中行为。',
    'Reminder: All plots, scenes, and effects in this stream are first-person short drama performances choreographed by scripts. They are fictional entertainment and not real events. Some shots use cinematic effects; please do not imitate the behavior in the drama.',
  );
  // The button stands outside the scroll view, so a long notice scrolls without carrying it away.
  return (
    <div className={styles.panel}>
      <MvScrollView className={styles.body}>
        <img src={AppLocalImageEnum.liveContentDisclaimerNotice} alt="" className={styles.picture} />
        <h2 className={styles.title}>{title}</h2>
        <p className={styles.text}>{(texts && resolveLiveDisclaimerNoticeBody(texts)) ?? ownWords}</p>
      </MvScrollView>
      <MvButton
        width="100%"
        style={{ textStyle: { fontSize: sp(14) } }}
        label={pick('我已知晓，继续观看', 'I understand, continue watching')}
        onPressed={() => dialog.close()}
      />
    </div>
  );
}

/*
 * Opens a sheet that slides up to introduce youth mode, and tells the caller which way the user
 * left it. The sheet closes itself with a result, the awaited open call receives it, and
 * showYouthModePromptSheet makes a plain boolean of it. Going on to youth mode is left to the
 * caller.
 */
import { useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import { cubicBezier } from '@/core/motion/cubic-bezier';
import type { ScreenContext } from '@/router/screen-context';
import { useProgress, useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvLocalImage } from '@/uikit/common/image/mv-local-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { ModalLayer } from '@/uikit/core/overlay/modal-layer';
import { MvMotion, mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './youth-mode-prompt-sheet.module.css';

/**
 * In milliseconds, for the way in as well as the way out.
 */
const SLIDE_MS = 260;
const easeOut = cubicBezier(0.215, 0.61, 0.355, 1);

/** Ends with true when the user wants to see what youth mode is. */
export async function showYouthModePromptSheet(screen: ScreenContext): Promise<boolean> {
  const ms = MvMotion.resolveDuration(SLIDE_MS);
  // Closing with the lower button passes no value, so the strict comparison turns undefined into
  // false; just the link into youth mode passes true.
  return (await screen.open({ enterMs: ms, exitMs: ms, draw: () => <PromptSheet /> })) === true;
}

function PromptSheet() {
  const sheet = useScreen();
  const panel = useRef<HTMLDivElement>(null);
  // Writes the position straight to the element, so the slide needs no new render for its steps.
  // At progress 0 the panel is moved down by 100% of its own height, at 1 by 0%; when easeOut
  // gives 0.8 it is 20% down. The element may not be there yet, hence the test of the ref.
  useProgress((progress) => {
    if (panel.current) panel.current.style.transform = `translateY(${(1 - easeOut(progress)) * 100}%)`;
  });
  // Used twice, as the label of the modal layer and as the visible heading.
  const title = pick('青少年模式提醒', 'Youth Mode Reminder');
  return (
    <ModalLayer label={title}>
      <div ref={panel} className={styles.place}>
        <div className={styles.picture}>
          <MvLocalImage image={AppLocalImageEnum.youthModePrompt} width={117} height={119} />
        </div>
        <h2 className={styles.title}>{title}</h2>
        <p className={styles.text}>
          {pick(
            '为呵护青少年健康成长，墨凡特推出青少年模式，该模式下部分功能将无法使用，请监护人主动选择，并设置成人监护密码。',
            'To support healthy growth for teenagers, Morvane now offers Youth Mode. Some features are unavailable in this mode. Guardians should choose it proactively and set an adult guardian password.',
          )}
        </p>
        <MvTapSurface className={styles.enter} onTap={() => sheet.close(true)}>
          {pick('进入青少年模式', 'Enter Youth Mode')}
          <MvSvg icon={MvSvgIcon.rightArrow} size={12} color={mvAccent} />
        </MvTapSurface>
        <MvButton width={218} label={pick('我知道了', 'Got it')} onPressed={() => sheet.close()} />
      </div>
    </ModalLayer>
  );
}

import { useLayoutEffect, useRef, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { w } from '@/uikit/foundation/design-units';
import { MvMotion } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { anchorFollowedSignal } from '../../../room/signals/anchor-followed';
import { useSignal } from '../../../room/signals/room-signal';
import styles from './fan-club-entry.module.css';

export interface FanClubEntryProps {
  /** Null for none yet. */
  readonly level: number | null;
  /** Somebody without a level is asked to join. */
  readonly invites?: boolean;
  readonly onTap: () => void;
}

const CHECK_MS = 800;
const WOBBLE_MS = 1000;

/** The way into the host's fan club. After a new follow a tick is drawn there, and the club's sign shakes for a second. */
export function FanClubEntry({ level, invites = false, onTap }: FanClubEntryProps) {
  const [plays, play] = useState<'check' | 'wobble' | null>(null);
  useSignal(anchorFollowedSignal, () => play('check'));
  const open = () => {
    if (plays === 'check') play(null);
    onTap();
  };
  return (
    <MvTapSurface className={styles.entry} aria-label={pick('真爱团', 'Fan club')} onTap={open}>
      {plays === 'check' ? (
        <CheckMark onDrawn={() => play('wobble')} />
      ) : (
        <Sign wobbles={plays === 'wobble'} onStill={() => play(null)}>
          {level ?? (invites && <MvSvg icon={AppSvgIcon.icAdd} size={w(9)} color="#fff" />)}
        </Sign>
      )}
    </MvTapSurface>
  );
}

/** Its corner is reached at three fifths of the time, though the first stroke is the shorter one. */
const strokes = [{ strokeDashoffset: 107.1 }, { strokeDashoffset: 68, offset: 0.6 }, { strokeDashoffset: 0 }];

function CheckMark({ onDrawn }: { readonly onDrawn: () => void }) {
  const line = useRef<SVGPolylineElement>(null);
  useAnimation(line, strokes, { duration: CHECK_MS, easing: 'cubic-bezier(0, 0, 0.58, 1)' }, onDrawn);
  return (
    <svg className={styles.check} viewBox="0 0 100 100" aria-hidden="true">
      <polyline ref={line} points="20,50 45,80 85,25" strokeDasharray={107.1} />
    </svg>
  );
}

const swings = [0, -0.2, 0, 0.2, 0, -0.12, 0, 0.12, 0].map((angle) => ({
  transform: `rotate(${angle}rad)`,
  easing: 'cubic-bezier(0.42, 0, 0.58, 1)',
}));

interface SignProps {
  readonly wobbles: boolean;
  readonly onStill: () => void;
  readonly children: React.ReactNode;
}

function Sign({ wobbles, onStill, children }: SignProps) {
  const sign = useRef<HTMLSpanElement>(null);
  useAnimation(sign, wobbles ? swings : null, { duration: WOBBLE_MS }, onStill);
  return (
    <span ref={sign} className={styles.sign}>
      <img src={AppLocalImageEnum.liveFanClubIcon} alt="" className={styles.picture} />
      {children && <span className={styles.badge}>{children}</span>}
    </span>
  );
}

/** Plays once for each new set of frames. `onEnd` isn't told of one that was taken away. */
function useAnimation(
  element: React.RefObject<Element | null>,
  frames: Keyframe[] | null,
  { duration, easing }: { readonly duration: number; readonly easing?: string },
  onEnd: () => void,
): void {
  const newest = useRef(onEnd);
  newest.current = onEnd;
  useLayoutEffect(() => {
    if (!frames) return;
    const timing = { duration: MvMotion.resolveDuration(duration), easing: easing ?? 'linear' };
    const animation = element.current?.animate(frames, timing);
    if (animation) animation.onfinish = () => newest.current();
    return () => animation?.cancel();
  }, [element, frames, duration, easing]);
}

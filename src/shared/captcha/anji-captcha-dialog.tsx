/*
 * Shows a slider puzzle in a dialog and resolves with the proof once an answer is accepted. The
 * challenge controller owns the puzzle and its loading, checking and failed states, and the panel
 * only draws them. The slider keeps how far its knob has gone as a share from 0 to 1 and writes it
 * to the panel as the CSS variable `--share`. When the knob is let go, the share goes up to the
 * panel, which turns it into puzzle units for the controller.
 */
import { type KeyboardEvent, type RefObject, useEffect, useRef } from 'react';
import { pick } from '@/core/l10n/pick';
import type { CaptchaDto } from '@/core/network/api/auth/captcha-api';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvSpinner } from '@/uikit/common/progress/mv-spinner';
import { openDialog } from '@/uikit/feedback/dialog/open-dialog';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { followPan } from '@/uikit/gestures/follow-pan';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import styles from './anji-captcha-dialog.module.css';
import { captchaChallengeProvider } from './captcha-challenge';

/** The puzzle in its own units, and how far the piece can go. */
const WIDTH = 310;
const TRAVEL = 263;
/** What an arrow key moves the piece by, as a share of the way. */
const KEY_STEP = 0.01;

const AGAIN = 'M82 50A32 32 0 1 1 72 27M74 8V30H52';

/**
 * Has the user show that they are a person. Ends with the proof that the service wants before it sends a message, or
 * with nothing when the user closes it.
 */
export const AnjiCaptchaDialog = {
  show: (screen: ScreenContext): Promise<string | undefined> =>
    openDialog(screen, { label: title(), barrierDismissible: false, children: <CaptchaPanel /> }),
};

const title = () => pick('请完成安全验证', 'Security Verification');

function CaptchaPanel() {
  const dialog = useScreen();
  const challenge = useHandle(captchaChallengeProvider);
  const state = useWatch(captchaChallengeProvider);
  const panel = useRef<HTMLDivElement>(null);
  const again = () => void challenge.load();

  // A share of 0.5 is sent as 0.5 × 263 = 131.5 units. Without a proof the dialog stays open, and
  // the controller's state decides what is drawn next.
  const leave = async (share: number) => {
    const proof = await challenge.answer(share * TRAVEL);
    if (proof) dialog.close(proof);
  };
  // While an answer is checked the face is still 'puzzle' with the same token, so the slider keeps
  // its place. A refusal changes its key to '', which mounts a new one.
  return (
    <div ref={panel} className={styles.panel}>
      <div className={styles.header}>
        <h2>{title()}</h2>
        <MvIconButton
          icon={MvSvgIcon.close}
          size="small"
          semanticLabel={pick('关闭', 'Close')}
          onPressed={() => dialog.close()}
        />
      </div>
      <div className={styles.puzzle}>
        {state.face === 'loading' && <MvSpinner color={mvAccent} />}
        {state.face === 'failed' && (
          <>
            <p role="alert">{state.message}</p>
            <MvButton variant="text" size="small" label={pick('重试', 'Retry')} onPressed={again} />
          </>
        )}
        {state.face === 'puzzle' && <Puzzle captcha={state.captcha} />}
      </div>
      {/* A new puzzle has its knob at the start. */}
      <Slider key={state.face === 'puzzle' ? state.captcha.token : ''} panel={panel} onLeave={leave} />
      <MvIconButton
        icon={<LineGlyph path={AGAIN} strokeWidth={8} />}
        size="small"
        tooltip={pick('刷新', 'Refresh')}
        onPressed={again}
      />
    </div>
  );
}

function Puzzle({ captcha }: { captcha: CaptchaDto }) {
  // The service sends bare base64, which an image can only show as a data URL.
  const picture = (base64: string) => `data:image/png;base64,${base64}`;
  return (
    <>
      <img src={picture(captcha.originalImageBase64)} alt="" draggable={false} />
      <img className={styles.piece} src={picture(captcha.jigsawImageBase64)} alt="" draggable={false} />
    </>
  );
}

interface SliderProps {
  /** Where the way that is behind the knob is written, for all that follows it. */
  readonly panel: RefObject<HTMLDivElement | null>;
  /** The knob was left at this share of its way. */
  readonly onLeave: (share: number) => void;
}

function Slider({ panel, onLeave }: SliderProps) {
  const track = useRef<HTMLDivElement>(null);
  const knob = useRef<HTMLDivElement>(null);
  // Kept in a ref and written straight to the elements, so a drag causes no render. React's own
  // `aria-valuenow` is 0 in each render, so it has no change to write over this one.
  const share = useRef(0);
  const act = {
    moveBy(way: number) {
      share.current = Math.min(1, Math.max(0, share.current + way));
      panel.current?.style.setProperty('--share', String(share.current));
      knob.current?.setAttribute('aria-valuenow', String(Math.round(share.current * 100)));
      track.current?.toggleAttribute('data-moved', share.current > 0);
    },
    leave: () => onLeave(share.current),
  };
  // The effect below runs once per mount and would hold on to the first render's functions.
  // Through this ref the gestures reach the latest `onLeave`.
  const newest = useRef(act);
  newest.current = act;

  useEffect(() => {
    // The panel outlives the slider. Without this, a new puzzle would start with the share at
    // which the last knob was left.
    newest.current.moveBy(0);
    return followPan(knob.current as HTMLDivElement, {
      axis: 'x',
      // Pixels become a share of the way: on a track 620 wide, 263 pixels are 263 × 310 / 263 /
      // 620 = 0.5. The result is added to the share, so `x` has to be the distance since the last
      // call.
      move: ({ x }) => newest.current.moveBy((x * WIDTH) / TRAVEL / (track.current?.clientWidth ?? WIDTH)),
      end: () => newest.current.leave(),
      // A gesture that is broken off sends no answer. The knob stays where it is, and the next
      // drag goes on from there.
      cancel: () => {},
    });
  }, []);

  const press = (event: KeyboardEvent) => {
    // One press is 0.01 × 263 = 2.63 units. Enter stands for letting go, and other keys keep what
    // the browser does with them, so Tab still moves on.
    const step = { ArrowRight: KEY_STEP, ArrowLeft: -KEY_STEP }[event.key];
    if (step) act.moveBy(step);
    else if (event.key === 'Enter') act.leave();
    else return;
    event.preventDefault();
  };
  const hint = pick('向右拖动滑块填充拼图', 'Drag slider to fill the puzzle');
  return (
    <div ref={track} className={styles.track}>
      <div className={styles.fill} />
      <span className={styles.hint}>{hint}</span>
      <div
        ref={knob}
        className={styles.knob}
        role="slider"
        tabIndex={0}
        aria-label={hint}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={0}
        onKeyDown={press}
      >
        <LineGlyph path="M30 20 58 50 30 80M56 20 84 50 56 80" strokeWidth={9} />
      </div>
    </div>
  );
}

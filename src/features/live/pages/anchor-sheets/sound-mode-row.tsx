/*
 * Lets the anchor pick one of two sound modes and says in words how far that choice has got. The
 * watched state feeds the selected option, the lock on the group and the status line. A choice
 * goes to `setMode`, which marks it as pending until the host has answered, and the answer comes
 * back through the same state. The help button beside the title opens a modal that explains the
 * modes.
 */
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvIconButton } from '@/uikit/common/button/mv-icon-button';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvRadioGroup } from '@/uikit/common/radio/mv-radio-group';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { hasModeMismatch } from '../../media/domain/live-sound-snapshot';
import {
  canSelectMode,
  type LiveSoundSettingsState,
  liveSoundSettingsProvider,
} from '../../media/presentation/sound/live-sound-settings';
import { LiveRoomSettingsSection } from './settings-sheet-parts';
import styles from './sound-mode-row.module.css';

/** How the anchor's voice is worked on. The phone says what it can do and what it really does. */
export function LiveSoundSettingsRow() {
  const container = useContainer();
  const sound = useWatch(liveSoundSettingsProvider);
  const status = statusOf(sound);
  return (
    <LiveRoomSettingsSection title={pick('声音模式', 'Sound mode')} action={<LiveSoundModeHelpButton />}>
      <MvRadioGroup
        name="live-sound-mode"
        options={[
          { value: 'standard' as const, label: pick('标准', 'Standard') },
          { value: 'original' as const, label: pick('原声', 'Original') },
        ]}
        value={sound.snapshot?.selectedMode}
        disabled={!canSelectMode(sound)}
        onChanged={({ value }) => void container.handle(liveSoundSettingsProvider).setMode(value)}
      />
      <p className={styles.status} aria-live="polite">
        {status}
      </p>
    </LiveRoomSettingsSection>
  );
}

/** Null when all is as the anchor has chosen it. */
function statusOf({ snapshot, pendingMode }: LiveSoundSettingsState): string | null {
  // Comes first because the snapshot is still the one from before the choice while a mode is on
  // its way, and would describe the old state.
  if (pendingMode) return pick('正在应用，请稍候。', 'Applying your selection. Please wait.');
  if (!snapshot) return pick('读取中', 'Loading');
  // Both fields have to agree. An unsupported snapshot in another phase goes on to the last two
  // messages, as `isKnown` is false for it.
  if (!snapshot.supported && snapshot.phase === 'unsupported')
    return pick('当前设备暂不支持应用声音模式。', 'App sound modes are unavailable on this device.');
  // With a failure or without support, the phase proves nothing. Both silent results below
  // therefore need this to be true.
  const isKnown = snapshot.supported && !snapshot.failure;
  // Idle and starting are dealt with before the mismatch check, so a chosen mode isn't reported as
  // without effect while capture has yet to run.
  if (isKnown && snapshot.phase === 'idle') return null;
  if (isKnown && snapshot.phase === 'starting')
    return pick('正在启动采集，等待确认实际模式。', 'Starting capture. Waiting to confirm the active mode.');
  if (hasModeMismatch(snapshot))
    return pick(
      '所选模式尚未生效，请稍后重试。',
      'Your selected mode has not taken effect. Please try again shortly.',
    );
  // An active phase isn't enough by itself. With no mismatch, an `activeMode` of 'standard' gives
  // null, while a missing one falls through to the message below.
  if (isKnown && snapshot.phase === 'active' && snapshot.activeMode) return null;
  // Takes what is left, such as a failure with no mismatch.
  return pick(
    '声音模式暂不可用，尚未确认生效。请稍后重新打开设置。',
    'Sound mode is unavailable and has not been confirmed active. Reopen settings to retry.',
  );
}

/**
 * Finds its screen by itself, so it can stand in a section title without props.
 */
export function LiveSoundModeHelpButton() {
  const screen = useScreen();
  return (
    <MvIconButton
      variant="text"
      icon={AppSvgIcon.liveSoundModeInfo}
      iconColor="#888"
      semanticLabel={pick('查看声音模式说明', 'About sound modes')}
      onPressed={() => void showSoundModes(screen)}
    />
  );
}

const showSoundModes = (screen: ScreenContext) =>
  MvModal.showContent(screen, pick('声音模式', 'Sound mode'), <SoundModes />);

function SoundModes() {
  // This is drawn inside the modal, so the button closes the modal and leaves the settings sheet
  // open.
  const modal = useScreen();
  return (
    <div className={styles.help}>
      <h3>{pick('标准', 'Standard')}</h3>
      <p>
        {pick(
          '适度降低持续环境噪声，适合以说话为主的直播。',
          'Gently reduces steady background noise. Suitable for streams focused on speaking.',
        )}
      </p>
      <h3>{pick('原声', 'Original')}</h3>
      <p>
        {pick(
          '减少降噪对声音细节的影响，保留更多环境音，适合呈现现场声音。',
          'Reduces the loss of detail caused by noise suppression and retains more ambient sound. Suitable for capturing the sounds around you.',
        )}
      </p>
      <p>
        {pick(
          '两种模式均保留回声消除。开播前选择的模式将在开始采集时使用。',
          'Both modes retain echo cancellation. A mode selected before going live will be used when audio capture starts.',
        )}
      </p>
      <MvButton
        width={Number.POSITIVE_INFINITY}
        label={pick('我知道了', 'Got it')}
        onPressed={() => modal.close()}
      />
    </div>
  );
}

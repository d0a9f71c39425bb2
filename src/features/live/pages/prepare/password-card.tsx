/*
 * Draws the switch and the PIN field for a broadcast with a password. It keeps no state: each
 * change goes up as a whole draft through onChanged, and shows here once the parent passes that
 * draft back in.
 */
import { pick } from '@/core/l10n/pick';
import { MvSwitch } from '@/uikit/common/switch/mv-switch';
import { type LiveEncryptSettingDraft, unlocked } from '../../tickets/domain/live-encrypt-setting-draft';
import { LiveEncryptPinInput } from '../../tickets/presentation/pin-input/live-encrypt-pin-input';
import styles from './password-card.module.css';

export interface LiveBeforeEncryptSettingCardProps {
  readonly draft: LiveEncryptSettingDraft;
  /**
   * Gets a full draft, never a part of one. Switching on copies the present draft with enabled
   * set; switching off sends `unlocked` instead, so a password typed earlier doesn't go along.
   * Entering 1234 sends the draft with enabled true and password "1234".
   */
  readonly onChanged: (draft: LiveEncryptSettingDraft) => void;
}

/** Lets only those in who know four digits. */
export function LiveBeforeEncryptSettingCard({ draft, onChanged }: LiveBeforeEncryptSettingCardProps) {
  const title = pick('加密直播', 'Encrypted live');
  return (
    <section className={styles.card}>
      <div className={styles.row}>
        <div className={styles.words}>
          <h2 className={styles.title}>{title}</h2>
          <p className={styles.subtitle}>
            {pick('观众需输入正确密码进入', 'Viewers must enter the correct password')}
          </p>
        </div>
        <MvSwitch
          value={draft.enabled}
          activeColor="#ff0c71"
          inactiveColor="rgb(255 255 255 / 0.24)"
          semanticLabel={title}
          onChanged={(enabled) => onChanged(enabled ? { ...draft, enabled } : unlocked)}
        />
      </div>
      {draft.enabled && (
        <div className={styles.password}>
          <LiveEncryptPinInput
            value={draft.password}
            onChanged={(password) => onChanged({ ...draft, enabled: true, password })}
          />
        </div>
      )}
    </section>
  );
}

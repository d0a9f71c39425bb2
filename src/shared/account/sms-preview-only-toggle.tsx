import { Env } from '@/core/config/env';
import { pick } from '@/core/l10n/pick';
import { MvSwitch } from '@/uikit/common/switch/mv-switch';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './sms-preview-only-toggle.module.css';

/** Whether a code may be shown instead of sent: never to those for whom the app is made. */
export const isSmsPreviewOnlyAvailable = (): boolean => Env.instance.environment !== 'prod';

export interface SmsPreviewOnlyToggleProps {
  readonly value: boolean;
  readonly onChanged: (value: boolean) => void;
  readonly disabled?: boolean;
}

/** For builds for trials: has the code shown to whoever asks for it. */
export function SmsPreviewOnlyToggle({ value, onChanged, disabled = false }: SmsPreviewOnlyToggleProps) {
  const name = pick(
    '测试环境不发送短信，直接查看验证码',
    'Show the verification code instead of sending SMS in test mode',
  );
  return (
    // The switch is what has a name and takes the keyboard.
    <MvTapSurface
      className={styles.box}
      role="group"
      tabIndex={undefined}
      disabled={disabled}
      onTap={() => onChanged(!value)}
    >
      <MvSwitch
        value={value}
        onChanged={onChanged}
        disabled={disabled}
        activeColor={mvAccent}
        semanticLabel={name}
      />
      <div>
        {name}
        <small>
          {pick(
            '仅对白名单测试手机号生效，未命中时会自动改为真实短信发送。',
            'Only whitelisted test phone numbers use this mode. If not matched, a real SMS will be sent automatically.',
          )}
        </small>
      </div>
    </MvTapSurface>
  );
}

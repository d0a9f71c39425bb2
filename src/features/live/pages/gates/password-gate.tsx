/*
 * Shows four-digit input for a locked room and sends what was typed through givePassword, one
 * request at a time. The digits live in component state, but on confirming they are also put into
 * a provider's handle, because a login may replace this component. A gate mounted later starts
 * from that text, and it is emptied once givePassword has answered. What givePassword answers is
 * shown as the fault, and null shows none.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { provideTypedInRoom } from '../../room/visit/typed-in-room';
import { givePassword } from '../../session/entry/give-password';
import { leaveRoomPage } from '../../session/leave-room';
import { LiveEncryptPinInput } from '../../tickets/presentation/pin-input/live-encrypt-pin-input';
import { LiveCloseAppBar } from '../scene-parts/live-close-app-bar';
import styles from './gates.module.css';

const DIGITS = 4;
const submittedProvider = provideTypedInRoom('roomPassword');

/** Asks for the password of a locked room. */
export function PasswordGate() {
  const screen = useScreen();
  // The initialiser runs on the first render only, so text is written to and cleared from the same
  // handle for as long as this gate is mounted.
  const [submitted] = useState(() => screen.container.handle(submittedProvider));
  const [password, setPassword] = useState(submitted.text);
  const [fault, setFault] = useState<string | null>(null);
  const [isAsking, submit] = useOneAtATime(async () => {
    setFault(null);
    // A guest signs in first, and then finds it here.
    submitted.text = password;
    // If this throws, the lines below are skipped: the text stays kept and the digits stay in the
    // field.
    const found = await givePassword(screen, password);
    submitted.text = '';
    setFault(found);
    // A complete wrong code is wiped so that the next can be typed at once. With '1234' the field
    // empties, while '12' stays to be completed.
    if (found && password.length === DIGITS) setPassword('');
  });
  // Typing takes the old fault away, since it spoke of digits that have changed.
  const type = (digits: string) => {
    setFault(null);
    setPassword(digits);
  };
  const pill = {
    size: 'small',
    width: '100%',
    height: 44,
    radius: 'full',
    foregroundColor: '#fff',
    style: { textStyle: { fontSize: 14 } },
  } as const;
  return (
    <div className={`${styles.gate} ${styles.locked}`}>
      <LiveCloseAppBar />
      <div className={styles.question}>
        <h1 className={styles.lockedTitle}>{pick('直播已加密', 'Live encrypted')}</h1>
        <LiveEncryptPinInput value={password} onChanged={type} busy={isAsking} />
        <p className={styles.fault} role="alert">
          {fault}
        </p>
        <div className={`${styles.buttons} ${isAsking ? styles.busy : ''}`}>
          <MvButton
            {...pill}
            backgroundColor="#4a4a55"
            label={pick('取消', 'Cancel')}
            onPressed={() => leaveRoomPage(screen)}
          />
          <MvButton
            {...pill}
            backgroundColor="#ff0c71"
            label={pick('确认', 'Confirm')}
            loading={isAsking}
            onPressed={submit}
          />
        </div>
      </div>
    </div>
  );
}

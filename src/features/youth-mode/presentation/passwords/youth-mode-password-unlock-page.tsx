/*
 * Turns youth mode off with a single entry of the guardian's password. The digits go to
 * controller.disable through useYouthModeSwitch, and a success leads to the home page.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { HomeRoute } from '@/shared/routes/home-routes';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { youthModeControllerProvider } from '../youth-mode-controller';
import { useYouthModeSwitch } from './use-youth-mode-switch';
import { YouthModePasswordPageLayout } from './youth-mode-password-page-layout';

/** The way out of youth mode, for whoever knows the guardian's password. */
export function YouthModePasswordUnlockPage() {
  const screen = useScreen();
  const controller = useHandle(youthModeControllerProvider);
  // Needs no length check of its own, since the layout holds back an entry that is not whole.
  const [digits, setDigits] = useState('');
  const [isBusy, submit] = useYouthModeSwitch(
    screen,
    () => controller.disable(digits),
    () => {
      // Belongs to the success callback: a wrong password is an ordinary result of disable, not an
      // exception, and must not lead home.
      screen.navigator.go(HomeRoute.at());
      MvToast.show(null, pick('青少年模式已关闭', 'Youth Mode is off'), { type: 'success' });
    },
  );
  return (
    <YouthModePasswordPageLayout
      title={pick('输入监护密码', 'Enter Guardian Password')}
      buttonLabel={pick('确认', 'Confirm')}
      digits={digits}
      onChanged={setDigits}
      busy={isBusy}
      onSubmit={submit}
    />
  );
}

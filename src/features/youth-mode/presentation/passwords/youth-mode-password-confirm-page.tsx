/*
 * Takes the second entry of the guardian's password and turns youth mode on. The first entry comes
 * from the setup page as the route's extra, and both go to controller.enable through
 * useYouthModeSwitch, which also gives the busy flag and the submit handler. The page depends on
 * that extra: without it there is nothing to compare with, and the guardian is led back to setup.
 */
import { useEffect, useState } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { pick } from '@/core/l10n/pick';
import { useHandle } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { youthEducationHome } from '@/shared/navigation/youth-mode-lock';
import { YouthModePasswordSetupRoute } from '@/shared/routes/youth-mode-routes';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { youthModePasswordResultMessage } from '../../domain/youth-mode-password-result';
import { youthModeControllerProvider } from '../youth-mode-controller';
import { guardianPasswordHint } from './guardian-password-hint';
import { useYouthModeSwitch } from './use-youth-mode-switch';
import { GUARDIAN_DIGITS, YouthModePasswordPageLayout } from './youth-mode-password-page-layout';

/** The guardian types the chosen password again, and youth mode begins. */
export function YouthModePasswordConfirmPage({ extra: chosen = '' }: PageProps<unknown, string>) {
  const screen = useScreen();
  const controller = useHandle(youthModeControllerProvider);
  const [digits, setDigits] = useState('');
  // The default '' has length 0 and fails this test, as does any other length than four, so one
  // flag covers both a missing and an incomplete first entry.
  const isChosen = chosen.length === GUARDIAN_DIGITS;

  useEffect(() => {
    // A reload has forgotten the password.
    const chooseAgain = () => screen.isShown && screen.navigator.replace(YouthModePasswordSetupRoute.to({}));
    // What afterFrame returns cancels the call, so an effect that is cleaned up before the frame
    // no longer navigates.
    return isChosen ? undefined : afterFrame(chooseAgain);
  }, [screen, isChosen]);

  const [isBusy, submit] = useYouthModeSwitch(
    screen,
    () => controller.enable(digits, chosen),
    () => {
      // As a rule the lock has led there already.
      if (screen.isShown) screen.navigator.go(youthEducationHome);
      // Stands outside the check above, so the guardian gets the message even when the lock has
      // already taken this screen away.
      MvToast.show(null, youthModePasswordResultMessage('success'), { type: 'success' });
    },
  );
  return (
    <YouthModePasswordPageLayout
      title={pick('确认监护密码', 'Confirm Guardian Password')}
      buttonLabel={pick('下一步', 'Next')}
      footnote={guardianPasswordHint()}
      digits={digits}
      onChanged={setDigits}
      busy={isBusy || !isChosen}
      onSubmit={submit}
    />
  );
}

/*
 * Shows the step that the deletion controller stands at, under a stepper and only for signed-in
 * users. The page keeps no step of its own: the steps change the controller's state, and the page
 * follows it. Both ways back ask the controller first, and the page is left only when that has no
 * earlier step.
 */
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useBackGuard, useScreen } from '@/router/use-screen';
import { forOneUser } from '@/shared/account/for-one-user';
import { ForSignedIn } from '@/shared/account/for-signed-in';
import { popRouteSafely } from '@/shared/navigation/pop-route-safely';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AccountCancellationStepper } from './account-cancellation-stepper';
import { accountDeletionProvider } from './account-deletion';
import { ConfirmStep } from './confirm-step';
import { NoticeStep } from './notice-step';
import { VerifyStep } from './verify-step';

/**
 * The order of the keys matters: a step's index goes to the stepper, so 'confirm' gives 2 there.
 */
const steps = { notice: NoticeStep, verify: VerifyStep, confirm: ConfirmStep };

/** Where the user deletes their account, in three steps. Back leads one step back. */
export const AccountCancellationPage = forOneUser(function AccountCancellationPage() {
  const screen = useScreen();
  const deletion = useHandle(accountDeletionProvider);
  // Watches the step alone, so typing a code doesn't draw the whole page again.
  const step = useWatch(accountDeletionProvider, (state) => state.step);
  // The guard takes the opposite of back(): when a step back was handled, the page must stay.
  useBackGuard(() => !deletion.back());
  const Step = steps[step];
  return (
    <MvAppScaffold
      title={pick('注销账号', 'Delete Account')}
      backgroundColor="#fff"
      onBack={() => deletion.back() || popRouteSafely(screen)}
      body={
        <ForSignedIn invitation={pick('登录后才能注销账号', 'Sign in to delete your account')}>
          <div style={{ display: 'grid', gridTemplateRows: 'auto minmax(0, 1fr)' }}>
            <AccountCancellationStepper current={Object.keys(steps).indexOf(step)} />
            <Step />
          </div>
        </ForSignedIn>
      }
    />
  );
});

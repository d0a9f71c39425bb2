/*
 * Keeps whether the user has agreed to the terms and asks in a dialog when a sign-in needs it. A
 * yes in the dialog ticks the same state as the box on the page, so a later attempt goes straight
 * on. The state lives as long as the component that calls the hook.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { type AgreementItem, CommonAgreementRow } from '@/shared/agreements/common-agreement-row';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { closeKeyboard } from './auth-scaffold';
import { termsOn } from './terms-row';

/** Whether the user has agreed to the terms, by the box on the page or when asked. */
export interface Agreement {
  readonly isGiven: boolean;
  readonly tick: (isGiven: boolean) => void;
  /** Before a sign-in: asks whoever hasn't agreed yet, and answers whether it may go on. */
  readonly ask: (further?: readonly AgreementItem[]) => Promise<boolean>;
}

export function useAgreement(): Agreement {
  const screen = useScreen();
  const [isGiven, tick] = useState(false);
  return {
    isGiven,
    tick,
    // Resolves to false after a yes as well, if the page has gone while the dialog was open. The
    // keyboard is closed first, even for those who agreed before and see no dialog.
    async ask(further) {
      closeKeyboard();
      if (isGiven) return true;
      const isYes = await confirmTerms(screen, further);
      if (isYes) tick(true);
      return isYes && screen.isShown;
    },
  };
}

async function confirmTerms(screen: ScreenContext, further?: readonly AgreementItem[]): Promise<boolean> {
  const answer = await MvDialog.show(
    screen,
    pick('用户协议和隐私政策', 'Terms of Service and Privacy Policy'),
    {
      variant: 'mallGradient',
      barrierDismissible: false,
      messageBuilder: () => <TermsMessage further={further} />,
      cancelText: pick('不同意', 'Disagree'),
      confirmText: pick('同意并登录', 'Agree and Log In'),
    },
  );
  // Only an explicit true counts, so a dialog that ends with any other answer is a no.
  return answer === true;
}

/**
 * Takes its screen from where the message is rendered, not the one confirmTerms was given, and
 * opens the links from there.
 */
function TermsMessage({ further }: { further: readonly AgreementItem[] | undefined }) {
  return (
    <CommonAgreementRow
      showCheckbox={false}
      leadingText={pick('请先阅读并同意', 'Please read and agree to the terms first')}
      items={termsOn(useScreen(), further)}
      textStyle={{ fontSize: 13, textAlign: 'center' }}
    />
  );
}

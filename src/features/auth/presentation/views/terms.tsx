import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { type AgreementItem, CommonAgreementRow } from '@/shared/agreements/common-agreement-row';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';

/** A further document that belongs to a way to sign in, as the carrier's. */
export type FurtherTerms = readonly AgreementItem[];

/** The documents that everybody agrees to by signing in, as links that open above `screen`. */
function termsOn(screen: ScreenContext, further: FurtherTerms): readonly AgreementItem[] {
  const open = (configKey: string, title: string) => () => {
    // What is on its way out can still be hit.
    if (screen.isShown) void AppRouteFacade.pushSysRichText(screen, { configKey, title });
  };
  return [
    {
      text: pick('《用户协议》', 'User Agreement'),
      onTap: open('USER_AGREEMENT_CONFIG', pick('用户协议', 'Terms of Service')),
    },
    {
      text: pick('《隐私政策》', 'Privacy Policy'),
      onTap: open('SERVICE_POLICY_CONFIG', pick('隐私政策', 'Privacy Policy')),
    },
    ...further,
  ];
}

interface TermsRowProps {
  readonly value: boolean;
  readonly onChanged: (value: boolean) => void;
  readonly leadingText: string;
  readonly further?: FurtherTerms;
}

/** A name that doesn't fit begins a new line. English has a blank before it. */
const whole = { display: 'inline-block', marginInlineStart: pick('0', '0.3em') };

export function TermsRow({ further = [], ...row }: TermsRowProps) {
  return (
    <CommonAgreementRow
      {...row}
      items={termsOn(useScreen(), further)}
      textStyle={{ fontSize: 12 }}
      linkStyle={whole}
    />
  );
}

/** Asks somebody who hasn't ticked the row. Only a yes is one. */
export async function confirmTerms(screen: ScreenContext, further: FurtherTerms = []): Promise<boolean> {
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
  return answer === true;
}

function TermsMessage({ further }: { further: FurtherTerms }) {
  return (
    <CommonAgreementRow
      showCheckbox={false}
      textStyle={{ fontSize: 13, textAlign: 'center' }}
      linkStyle={whole}
      leadingText={pick('请先阅读并同意', 'Please read and agree to the terms first')}
      items={termsOn(useScreen(), further)}
    />
  );
}

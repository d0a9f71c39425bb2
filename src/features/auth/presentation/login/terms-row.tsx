import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { type AgreementItem, CommonAgreementRow } from '@/shared/agreements/common-agreement-row';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import type { Agreement } from './use-agreement';

interface TermsRowProps {
  readonly agreement: Agreement;
  readonly leadingText?: string | undefined;
  /** Documents that belong to one way to sign in, as the carrier's. */
  readonly further?: readonly AgreementItem[];
}

/** What everybody agrees to by signing in, with a box to tick. */
export function TermsRow({
  agreement,
  leadingText = pick('登录即表示同意', 'Logging in means you agree to the terms'),
  further,
}: TermsRowProps) {
  return (
    <CommonAgreementRow
      value={agreement.isGiven}
      onChanged={agreement.tick}
      leadingText={leadingText}
      items={termsOn(useScreen(), further)}
      textStyle={{ fontSize: 12 }}
    />
  );
}

/** The documents as links, which open above `screen`. */
export function termsOn(
  screen: ScreenContext,
  further: readonly AgreementItem[] = [],
): readonly AgreementItem[] {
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

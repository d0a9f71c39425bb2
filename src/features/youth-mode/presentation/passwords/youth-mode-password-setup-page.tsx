/*
 * Takes the first entry of a new guardian password and hands it to the confirm page. Nothing is
 * stored or sent here: the digits live in this page's state and travel on as the route's extra.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { YouthModePasswordConfirmRoute } from '@/shared/routes/youth-mode-routes';
import { guardianPasswordHint } from './guardian-password-hint';
import { GUARDIAN_DIGITS, YouthModePasswordPageLayout } from './youth-mode-password-page-layout';

/** The guardian chooses a password. */
export function YouthModePasswordSetupPage() {
  const screen = useScreen();
  const [digits, setDigits] = useState('');
  const goOn = () => {
    // A shorter entry does nothing, as the confirm page would send it straight back here.
    if (digits.length === GUARDIAN_DIGITS) void screen.push(YouthModePasswordConfirmRoute.to({}, digits));
  };
  return (
    <YouthModePasswordPageLayout
      title={pick('设置监护密码', 'Set Guardian Password')}
      buttonLabel={pick('下一步', 'Next')}
      footnote={guardianPasswordHint()}
      digits={digits}
      onChanged={setDigits}
      onSubmit={goOn}
    />
  );
}

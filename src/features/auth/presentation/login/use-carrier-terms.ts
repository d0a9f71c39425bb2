/*
 * Offers the carrier's agreement as a single link item for the terms row or dialog. A tap opens
 * the address that came with the phone info, or shows a toast if there is none or it can't be
 * opened.
 */
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { useHandle } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import type { AgreementItem } from '@/shared/agreements/common-agreement-row';
import { externalUrlLauncherProvider } from '@/shared/device/external-url-launcher';
import { MvFeedback } from '@/uikit/feedback/mv-feedback';
import { carrierAgreementName } from '../../domain/carrier-agreement-name';
import type { OneClickPrePhoneInfo } from '../../domain/one-click-login';

/** The carrier's own terms, which belong to a sign-in by the phone's number. They are read outside the app. */
export function useCarrierTerms(phone: OneClickPrePhoneInfo | null): readonly AgreementItem[] {
  const screen = useScreen();
  const launcher = useHandle(externalUrlLauncherProvider);

  const open = async () => {
    // Covers no phone info as well as info without an address; the item itself is listed in both
    // cases, so the tap has to explain.
    if (!phone?.protocolUrl)
      return MvFeedback.toast(
        screen,
        pick('当前网络暂不支持本机号码认证', 'Local phone authentication is unavailable on this network'),
      );
    try {
      // Awaited inside the try, as a rejected promise that was merely returned would slip past the
      // catch.
      await launcher.open(phone.protocolUrl);
    } catch (error) {
      Log.e('打开运营商认证协议失败', error);
      MvFeedback.toast(
        screen,
        pick(
          '运营商认证服务协议打开失败，请稍后重试',
          'Failed to open the carrier authentication agreement. Please try again later',
        ),
      );
    }
  };
  return [{ text: carrierAgreementName(phone), onTap: open }];
}

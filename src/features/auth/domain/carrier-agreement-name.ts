import { pick } from '@/core/l10n/pick';
import { carrierName } from './carrier-name';
import type { OneClickPrePhoneInfo } from './one-click-login';

/** What the carrier's terms are called. The SDK knows their Chinese name only. */
export function carrierAgreementName(phone: OneClickPrePhoneInfo | null): string {
  const told = phone?.protocolName;
  const own = `${carrierName(phone?.carrier ?? null)} Authentication Service Agreement`;
  return pick(`《${told ?? '运营商认证服务协议'}》`, told && !/\p{Script=Han}/u.test(told) ? told : own);
}

import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import type { MvSvgIconSource } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import type { UnifiedPaymentMethod } from './unified-payment';

/** The ways to pay that a user can choose from; called as in `UnifiedPaymentMethod`. */
export type MallPayMethod = Exclude<UnifiedPaymentMethod, 'appleIap'>;

/** In the order in which they are offered. */
export const mallPayMethods: readonly MallPayMethod[] = ['wechat', 'alipay', 'balance'];

interface Look {
  readonly zh: string;
  readonly en: string;
  readonly icon: MvSvgIconSource;
  /** For icons that have no colours of their own. */
  readonly color?: string;
}

export const mallPayMethodLooks: Readonly<Record<MallPayMethod, Look>> = {
  wechat: { zh: '微信支付', en: 'WeChat Pay', icon: MvSvgIcon.wechatpay, color: '#07c160' },
  alipay: { zh: '支付宝', en: 'Alipay', icon: AppSvgIcon.alipay },
  balance: { zh: '余额支付', en: 'Balance Pay', icon: AppSvgIcon.myWallet, color: '#ff9500' },
};

/** Who may not pay from the balance pays with WeChat, whatever they chose when they might. */
export const effectivePayMethodForDeveloperMode = (
  method: MallPayMethod,
  isDeveloperMode: boolean,
): MallPayMethod => (method === 'balance' && !isDeveloperMode ? 'wechat' : method);

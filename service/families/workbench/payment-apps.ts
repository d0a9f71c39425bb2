import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { clock } from '@/core/async/clock';
import { JsonObjectReader } from '@/core/json/json-object-reader';
import { BusinessError } from '../../business-error';
import { type Family, get, post } from '../../endpoint';
import { type AppPayment, type AppPayments, appPayments } from '../../world/money/app-payments';
import { yuan } from '../../world/money/money';
import type { Payable } from '../../world/money/payables';
import type { World } from '../../world/world';

const { wechatAppId } = JSON.parse(
  readFileSync(new URL('../../../settings/dev.json', import.meta.url), 'utf8'),
);
const MERCHANT = '1900012345';
const PAYEE = '墨凡文化传媒有限公司';

/** What the app hands to WeChat Pay. */
export function askWechat(world: World, owed: readonly Payable[]) {
  const { id } = world.get(appPayments).ask('wechat', owed);
  const fields = {
    appid: wechatAppId,
    partnerid: MERCHANT,
    prepayid: id,
    package: 'Sign=WXPay',
    noncestr: randomUUID().slice(0, 8),
    timestamp: String(Math.floor(clock.now() / 1000)),
  };
  return { ...fields, sign: world.get(appPayments).sign(Object.values(fields)) };
}

/** What the app hands to Alipay: one text with its signature at the end. */
export function askAlipay(world: World, owed: readonly Payable[], isSandbox: boolean): string {
  const { id, subject, amount } = world.get(appPayments).ask('alipay', owed);
  const order = new URLSearchParams({
    app_id: MERCHANT,
    environment: isSandbox ? 'sandbox' : 'production',
    biz_content: JSON.stringify({ out_trade_no: id, subject, total_amount: yuan(amount).toFixed(2) }),
  });
  return `${order}&sign=${world.get(appPayments).sign([String(order)])}`;
}

/** The payment that the app has handed over, if it did so with everything in its place. */
const read: Record<string, (given: JsonObjectReader, all: AppPayments) => string | null> = {
  wechat(given, all) {
    const names = ['appId', 'partnerId', 'prepayId', 'packageValue', 'nonceStr', 'timeStamp'];
    const isSigned = all.sign(names.map((name) => given.string(name))) === given.string('sign');
    return isSigned ? given.string('prepayId') : null;
  },
  alipay(given, all) {
    const [order = '', sign] = given.string('orderInfo').split('&sign=');
    const fields = new URLSearchParams(order);
    const environment = given.boolValue('alipaySandbox') ? 'sandbox' : 'production';
    const isSigned = all.sign([order]) === sign && fields.get('environment') === environment;
    return isSigned ? JSON.parse(fields.get('biz_content') ?? '{}').out_trade_no : null;
  },
};

const stateOf = ({ isPaid, refunded }: AppPayment) =>
  refunded > 0 ? '已退款' : isPaid ? '已支付' : '待支付';

/** WeChat Pay and Alipay as the stand-in's screens and the workbench see them. */
export const paymentApps: Family = {
  endpoints: [
    get('/dev/payments', 'anybody', ({ world }) =>
      world
        .get(appPayments)
        .all.slice(0, 8)
        .map((payment) => ({
          app: payment.app,
          subject: payment.subject,
          amount: yuan(payment.amount).toFixed(2),
          state: stateOf(payment),
        })),
    ),
    /** What the app has handed over is shown to the payer. */
    post('/dev/payments/open', 'anybody', ({ world, body }) => {
      const all = world.get(appPayments);
      const given = new JsonObjectReader(Object(body.value('given')));
      const id = read[body.string('app')]?.(given, all);
      if (!id) throw new BusinessError('400', '签名错误', 400);
      const { subject, amount, isPaid } = all.find(id);
      return { id, payee: PAYEE, subject, amount: yuan(amount).toFixed(2), isPaid };
    }),
    /** Now, or after a while; and the service hears of it as often as `times` says. */
    post('/dev/payments/:id/pay', 'anybody', ({ world, path, body }) => {
      const all = world.get(appPayments);
      all.find(path.id);
      const pay = () => {
        for (let left = body.intValue('times', 1); left > 0; left--) all.pay(path.id);
      };
      const wait = body.intValue('afterMs');
      if (wait > 0) clock.after(wait, pay);
      else pay();
    }),
    /** Everybody goes back to their payment apps and pays what is open there. */
    post('/dev/payments/pay-open', 'anybody', ({ world }) => {
      const all = world.get(appPayments);
      for (const { id, isPaid } of all.all) if (!isPaid) all.pay(id);
    }),
  ],
};

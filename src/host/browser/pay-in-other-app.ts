import { Env } from '@/core/config/env';
import { pick } from '@/core/l10n/pick';
import { HostReportedError, HostUnsupportedError } from '../host-errors';
import { openOtherApp } from './other-app';
import type { StandInDevice } from './stand-in';

interface PayApp {
  readonly app: 'wechat' | 'alipay';
  readonly channel: string;
  readonly name: string;
}

interface OpenPayment {
  readonly id: string;
  readonly payee: string;
  readonly subject: string;
  readonly amount: string;
}

/** So long after the page has gone, the money comes that was paid before. */
const RELOAD_MS = 1500;

/** What the payment apps say of their own accord. */
const messages = {
  success: () => '',
  cancelled: () => pick('已取消支付', 'Payment cancelled'),
  failed: () => pick('支付失败，请重试', 'Payment failed. Please try again.'),
};

async function ask<T>(path: string, body: object): Promise<T> {
  const reply = await fetch(`${Env.instance.baseUrl}/dev/payments/${path}`, {
    method: 'POST',
    body: JSON.stringify(body),
  });
  const answer = await reply.json();
  if (!reply.ok) throw new HostReportedError('sdk_failed', answer.msg);
  return answer;
}

/**
 * The screen of a payment app, on which the user pays or doesn't. The money goes to the local service, as from the
 * servers of the payment app; this application only hears a word of it, and the workbench decides how that travels.
 */
export async function payInOtherApp(device: StandInDevice, { app, channel, name }: PayApp, given: object) {
  await device.switches.settled;
  const fault = device.switches.get<string>('payment.fault', '');
  if (fault === 'missing') throw new HostUnsupportedError(channel, 'pay');
  if (fault === 'error') throw new HostReportedError('sdk_failed');
  const word = device.switches.get<string>('payment.word', '');

  const { id, payee, subject, amount } = await ask<OpenPayment>('open', { app, given });
  const choice = await openOtherApp(device, {
    name,
    lines: [payee, subject, `¥${amount}`],
    choices: {
      success: pick(`支付 ¥${amount}`, `Pay ¥${amount}`),
      cancelled: pick('取消支付', 'Cancel'),
      failed: pick('支付失败', 'Let it fail'),
    },
    async act(choice) {
      if (choice !== 'success') return;
      const isAfterReload = word === 'reload';
      await ask(`${id}/pay`, { times: word === 'twice' ? 2 : 1, afterMs: isAfterReload ? RELOAD_MS : 0 });
      if (isAfterReload) location.reload();
    },
  });
  if (word === 'never' || word === 'reload') return new Promise<never>(() => {});
  return { status: choice, message: messages[choice]() };
}

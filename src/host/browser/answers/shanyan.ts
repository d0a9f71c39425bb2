/*
 * Answers a carrier's one-tap login from the workbench: `sim.number` says which card is in the
 * phone and `sim.answer` how the login ends. Both the number lookup and the login ask `card`
 * first, and without a card they answer with code 1023 instead of throwing.
 */
import { Env } from '@/core/config/env';
import { randomHex } from '@/core/crypto/random-hex';
import { shanyanChannel } from '../../channels/shanyan';
import { answering } from '../stand-in';

const silent = { message: null, innerCode: null, innerDesc: null };
const ready = { ...silent, code: 1000, token: null };
const noCard = { ...silent, code: 1023, message: '当前设备不支持一键登录' };
const refusals = {
  cancelled: { ...silent, code: 1011, message: '用户取消授权', token: null },
  failed: { ...silent, code: 1008, message: '运营商网络繁忙', token: null },
} as const;

/** The SIM card that the workbench has put into this phone. Its token names the number to the local service. */
export const standIn = answering(shanyanChannel, ({ switches }) => {
  // Waits for the switches, so that a login page that asks early doesn't get the default number in
  // place of the one that was set. The text `none` stands for a phone without a card.
  const card = async () => {
    await switches.settled;
    const number = switches.get<string>('sim.number', '13800138000');
    return number === 'none' ? null : number;
  };
  return {
    init: () => ready,
    getIEnable: () => {},
    async getPrePhoneInfo() {
      const number = await card();
      const unknown = { number: null, telecom: null, protocolName: null, protocolUrl: null };
      if (!number) return { ...noCard, ...unknown };
      // The middle four digits are masked: 13800138000 becomes 138****8000. The pattern fits
      // eleven characters exactly.
      return {
        ...ready,
        number: number.replace(/^(...)....(....)$/, '$1****$2'),
        telecom: 'CMCC',
        protocolName: '中国移动认证服务条款',
        protocolUrl: `${Env.instance.baseUrl}/web/carrier-agreement`,
      };
    },
    async authentication() {
      const number = await card();
      if (!number) return { ...noCard, token: null };
      // With `failed` the answer is code 1008 and no token; where no refusal is found, the login
      // succeeds with code 2000.
      const refusal = refusals[switches.get('sim.answer', '') as keyof typeof refusals];
      return refusal ?? { ...ready, code: 2000, token: `sim.${number}.${randomHex(12)}` };
    },
    getShanyanVersion: () => '2.3.6',
  };
});

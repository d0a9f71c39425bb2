/*
 * Checks how payment switches and payment parameters are read, and how the switches outlive a
 * failed request. Anything unclear leaves a way to pay open, so the tables mix plain refusals with
 * odd values. The recovery test swaps in a fake switch API and drives the real provider through
 * failure, success and failure again.
 */
import { expect, it, vi } from 'vitest';
import { decodeJson } from '../../../json/json-codec';
import { Log } from '../../../log/log';
import { Container, override } from '../../../state/container';
import { networkReachabilityRecoveryProvider } from '../../reachability/network-reachability-recovery';
import { AlipayOrderPayInfo, WechatOrderPayInfo } from './pay-order-info';
import { paySwitchApiProvider, paySwitchConfigProvider, UnifiedPaymentSwitchConfig } from './pay-switch-api';

// The inputs are JSON texts, decoded first, so 0 and "0" are tried as number and as text. Both
// close the switch, while "no" and empty text don't.
it.each([
  ['null', true],
  ['true', true],
  ['false', false],
  ['0', false],
  ['0.0', false],
  ['2', true],
  ['"0"', false],
  ['"FALSE "', false],
  ['"no"', true],
  ['""', true],
])('a switch that says %s is open: %j', (json, isOpen) => {
  expect(UnifiedPaymentSwitchConfig.fromJson({ aliPaySwitch: decodeJson(json) }).aliPaySwitch).toBe(isOpen);
});

it('learns which ways are closed as soon as the network is back, and keeps to that when it fails again', async () => {
  vi.spyOn(Log, 'e').mockReturnValue();
  const closed = UnifiedPaymentSwitchConfig.fromJson({ aliPaySwitch: false });
  // The first request fails and later ones answer with the closed config, until another failure is
  // queued below.
  const getSysPaySwitch = vi.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue(closed);
  const container = new Container({
    overrides: [override(paySwitchApiProvider, () => ({ getSysPaySwitch }))],
  });
  // With no earlier answer to fall back on, the failure reads as everything open.
  expect(await container.future(paySwitchConfigProvider)).toMatchObject({ aliPaySwitch: true });
  container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(1);
  expect(await container.future(paySwitchConfigProvider)).toBe(closed);
  getSysPaySwitch.mockRejectedValueOnce(new Error('offline'));
  container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(2);
  // Comparing by identity proves that the earlier answer itself is kept, not a fresh default.
  expect(await container.future(paySwitchConfigProvider)).toBe(closed);
});

it('takes every way open where there are no switches', () => {
  const open = { aliPaySwitch: true, wxPaySwitch: true, balancePaySwitch: true, appleIapSwitch: true };
  expect([null, [], 'x', {}].map(UnifiedPaymentSwitchConfig.fromJson)).toEqual([open, open, open, open]);
});

it('finds the parameters for WeChat Pay under either name, past blank ones', () => {
  const said = {
    appId: ' ',
    appid: 'wx1',
    partnerid: 19,
    package: 'Sign=WXPay',
    timestamp: 17,
    havePay: '1',
  };
  expect(WechatOrderPayInfo.fromJson(said)).toEqual({
    appId: 'wx1',
    partnerId: '19',
    prepayId: '',
    packageValue: 'Sign=WXPay',
    nonceStr: '',
    timeStamp: '17',
    sign: '',
    havePay: true,
  });
});

// A blank "orderInfo" is passed over for "payParams"; a list is no object, so its text isn't
// looked for.
it.each([
  [' a=1&sign=x ', 'a=1&sign=x', false],
  [{ orderInfo: ' ', payParams: 'a=1' }, 'a=1', false],
  [{ data: 'a=1', havePay: 1 }, 'a=1', true],
  [null, '', false],
  [['a=1'], '', false],
])('finds the text for Alipay in %j', (data, orderInfo, havePay) => {
  expect(AlipayOrderPayInfo.fromJson(data)).toEqual({ orderInfo, havePay });
});

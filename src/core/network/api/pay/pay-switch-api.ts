import { isJsonObject } from '../../../json/json-object';
import { type RecordOf, record, trimmedFlagOr } from '../../../json/record';
import { Log } from '../../../log/log';
import { provide, provideAsync } from '../../../state/provider';
import { networkReachabilityRecoveryProvider } from '../../reachability/network-reachability-recovery';
import { type ApiOf, apiOf, get } from '../endpoint';

const unlessSwitchedOff = trimmedFlagOr(true);

const Switches = record({
  aliPaySwitch: unlessSwitchedOff,
  wxPaySwitch: unlessSwitchedOff,
  balancePaySwitch: unlessSwitchedOff,
  appleIapSwitch: unlessSwitchedOff,
});

/** The ways to pay that the service's operators have open. Only a clear no closes one. */
export type UnifiedPaymentSwitchConfig = RecordOf<typeof Switches>;
export const UnifiedPaymentSwitchConfig = {
  fromJson: (data: unknown): UnifiedPaymentSwitchConfig => Switches.fromJson(isJsonObject(data) ? data : {}),
};

const rows = {
  getSysPaySwitch: get('/sys/config/info/getSysPaySwitch', {
    read: UnifiedPaymentSwitchConfig.fromJson,
    empty: () => UnifiedPaymentSwitchConfig.fromJson(null),
  }),
};

export type PaySwitchApi = ApiOf<typeof rows>;

export const paySwitchApiProvider = provide('paySwitchApiProvider', (ref): PaySwitchApi => apiOf(ref, rows), {
  keep: 'app',
});

/** A service that can't be reached hides no way to pay, and opens none. It is asked again when the network is back. */
export const paySwitchConfigProvider = provideAsync<UnifiedPaymentSwitchConfig>(
  'paySwitchConfigProvider',
  async (ref) => {
    ref.watch(networkReachabilityRecoveryProvider);
    try {
      return await ref.handle(paySwitchApiProvider).getSysPaySwitch();
    } catch (error) {
      Log.e('获取系统支付开关失败', error);
      return ref.previous?.data ?? UnifiedPaymentSwitchConfig.fromJson(null);
    }
  },
  { keep: 'app' },
);

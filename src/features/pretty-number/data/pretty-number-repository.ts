import { prettyNoApiProvider } from '@/core/network/api/user/pretty-no-api';
import { ServiceCalls } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';

const words = {
  getMyAssets: ['获取我的靓号', 'load your premium numbers'],
  getMallPage: ['获取靓号', 'load the premium numbers'],
  getMallDetail: ['获取靓号套餐', 'load the packages'],
  purchase: ['购买靓号', 'buy the number'],
  renew: ['续费靓号', 'renew the number'],
  wear: ['佩戴靓号', 'equip the number'],
} as const;

/** The store's one way to the service. Who pays hears of the outcome from the payment, which looks up what a lost answer left open. */
export const prettyNumberRepositoryProvider = provide(
  'prettyNumberRepositoryProvider',
  (ref) => {
    const api = ref.handle(prettyNoApiProvider);
    const calls = new ServiceCalls(ref);
    return {
      ...calls.of(api, words, { isAct: true }),
      pay: (order: { readonly orderNo: string }) =>
        calls.make({ name: '支付靓号订单' }, () => api.pay(order)),
      /** What the user holds, for who has words of their own when it can't be told. */
      lookUpMyAssets: () => calls.make({ name: '核对我的靓号' }, () => api.getMyAssets()),
    };
  },
  { keep: 'app' },
);

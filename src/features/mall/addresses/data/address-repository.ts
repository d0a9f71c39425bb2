/*
 * Lists, saves, deletes and marks shipping addresses through the mall API, and lists the areas for
 * the region choice. Requests go through `calls.make` with the words for that action. A save
 * either adds or updates, and an update that is refused may turn into an add when the address is
 * no longer listed. Adds share one record of unanswered calls, which a successful delete clears.
 */
import type { JsonObject } from '@/core/json/json-object';
import { many } from '@/core/json/record';
import { mallApiProvider } from '@/core/network/api/mall/mall-api';
import { UnansweredCalls } from '@/core/network/api/unanswered-calls';
import { NetworkException } from '@/core/network/network-exception';
import { isRefusal } from '@/core/network/refusal';
import { actCall, ServiceCalls, serviceCall } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';
import { MallAreaOption, MallShippingAddress } from '../../shop/domain/address';
import type { AddressRepository } from '../../shop/domain/repositories';

const words = {
  list: serviceCall('加载收货地址', 'load the addresses'),
  save: actCall('保存地址', 'save the address', '保存收货地址'),
  remove: actCall('删除', 'delete the address', '删除收货地址'),
  makeDefault: actCall('操作', 'make it the default address', '设置默认地址'),
};

export const addressRepositoryProvider = provide(
  'addressRepositoryProvider',
  (ref): AddressRepository => {
    const { address, area } = ref.handle(mallApiProvider);
    const calls = new ServiceCalls(ref);
    // Has no `calls.make` of its own: the save below uses it inside a call that is already
    // wrapped, while `listShippingAddresses` wraps it separately.
    const list = async () => many(MallShippingAddress)(await address.list({ isDefaultFirst: false }));
    /** Who saves a new address again after a lost answer wants one, not two. */
    const unanswered = new UnansweredCalls();
    // `callNumber` comes from `unanswered` and stands behind the spread, so nothing in the body
    // can replace it.
    const add = (wanted: MallShippingAddress) =>
      unanswered.make(wanted, (callNumber) => address.addAddr({ ...bodyOf(wanted), callNumber }));
    return {
      listShippingAddresses: () => calls.make(words.list, list),
      saveShippingAddress: (wanted) =>
        calls.make(words.save, async () => {
          // '0' is the id of an address that the service doesn't have yet.
          const { addrId } = wanted;
          const answer = await (addrId === '0'
            ? add(wanted)
            : address.updateAddr(bodyOf(wanted)).catch(async (error) => {
                // It may have been deleted on another phone while it was edited here.
                const isGone = isRefusal(error) && !(await list()).some((one) => one.addrId === addrId);
                // The list is asked for only after a refusal; on other errors the update may have
                // gone through, and adding could make a second address. If the list itself fails,
                // its error ends the save and nothing is added.
                if (!isGone) throw error;
                // Whoever has signed in meanwhile lives elsewhere.
                if (!ref.isCurrent) throw NetworkException.cancelled();
                // A copy under '0', so `wanted` keeps its old id. It goes through `add` and thus
                // gets a call number too.
                return add({ ...wanted, addrId: '0' });
              }));
          return answer?.trim() ?? '';
        }),
      async deleteShippingAddress(addrId) {
        // A failed delete throws here, so the unanswered calls are forgotten only once the address
        // is gone.
        await calls.make(words.remove, () => address.deleteAddr({ addrId }));
        // It may be the one that seemed not to be saved, and is wanted again after all.
        unanswered.forget();
      },
      setDefaultShippingAddress: async (addrId) =>
        void (await calls.make(words.makeDefault, () => address.setDefault({ addrId }))),
      async listAreaChildren(parentId) {
        const areas = await calls.make({ name: '加载行政区' }, () =>
          area.listByPid({ pid: Number(parentId) }),
        );
        return many(MallAreaOption)(areas).filter(({ areaName }) => areaName !== '');
      },
    };
  },
  { keep: 'account' },
);

/**
 * Missing coordinates go out as empty strings, while a coordinate of 0 stays 0 because `??`
 * replaces only null and undefined.
 */
const bodyOf = ({ lat, lng, ...address }: MallShippingAddress): JsonObject => ({
  ...address,
  userType: 0,
  lat: lat ?? '',
  lng: lng ?? '',
});

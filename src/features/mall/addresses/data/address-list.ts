import type { AsyncValue } from '@/core/state/async-value';
import type { Container } from '@/core/state/container';
import { AsyncController, provideController } from '@/core/state/provider';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { MallShippingAddress } from '../../shop/domain/address';
import { addressRepositoryProvider } from './address-repository';

type Addresses = readonly MallShippingAddress[];

/** The user's addresses as the service has them. Who changes one hears of a failure. */
class AddressList extends AsyncController<Addresses> {
  protected override async load(): Promise<Addresses> {
    const isGuest = this.ref.container.read(currentUserIdProvider) === null;
    return isGuest ? [] : this.repository.listShippingAddresses();
  }

  /** Answers what to tell the user, which may be nothing. */
  save(address: MallShippingAddress): Promise<string> {
    return this.repository.saveShippingAddress(address).finally(this.readAgain);
  }

  remove(addrId: string): Promise<void> {
    return this.repository.deleteShippingAddress(addrId).finally(this.readAgain);
  }

  /** Shown without reading the list again, unless one is on its way that may have been written before. */
  async makeDefault(addrId: string): Promise<void> {
    await this.repository.setDefaultShippingAddress(addrId).catch((error) => {
      this.readAgain();
      throw error;
    });
    const mark = (address: MallShippingAddress) => ({
      ...address,
      commonAddr: address.addrId === addrId ? 1 : 0,
    });
    const isAtRest = this.ref.isCurrent && this.state.status === 'data';
    this.update((now): AsyncValue<Addresses> => (now.data ? { ...now, data: now.data.map(mark) } : now));
    if (!isAtRest) this.readAgain();
  }

  /** Also after a failure: what had no answer may be done all the same. */
  private readonly readAgain = (): void => this.ref.container.invalidate(addressListProvider);

  private get repository() {
    return this.ref.container.read(addressRepositoryProvider);
  }
}

export const addressListProvider = provideController('mallAddressListProvider', () => new AddressList(), {
  keep: 'account',
});

/** For a screen that opens: what is known is shown, and read again meanwhile. */
export function readAddressesAgain(container: Container): void {
  if (container.peek(addressListProvider)?.status !== 'loading') container.invalidate(addressListProvider);
}

/** One of them as it is now: it may have been changed on another phone since the list was read. */
export async function readAddress(
  container: Container,
  addrId: string,
): Promise<MallShippingAddress | undefined> {
  readAddressesAgain(container);
  const { data: shown } = container.read(addressListProvider);
  const known = await container.ask(addressListProvider).catch((error) => {
    // What is shown in the list can be changed also while the service can't be asked.
    if (shown) return shown;
    throw error;
  });
  return known.find((address) => address.addrId === addrId);
}

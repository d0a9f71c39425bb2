/*
 * Checks what saveNickname answers and, above all, what it sends, because a change sent twice or
 * at an untold price would cost the user diamonds. Each test opens an account over a small fake
 * service that holds the nickname, the price, the balance and a possible refusal. look reads the
 * price as the page does, save attempts the name Ann, and changes records each request that
 * reached the service. A test that leaves out look saves before the price is known.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { Log } from '@/core/log/log';
import { assetWalletApiProvider } from '@/core/network/api/asset/asset-wallet-api';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { override } from '@/core/state/container';
import { anna, openTestAccount } from '@/shared/account/open-test-account';
import type { NicknameChangePreview } from '@/shared/ports/auth';
import { nicknameModifyQuotaControllerProvider } from './nickname-modify-quota-controller';
import { saveNickname } from './save-nickname';

beforeEach(() => {
  // A failed reading of the price is logged by the quota controller, and one scene brings that
  // about on purpose.
  vi.spyOn(Log, 'e').mockReturnValue();
});

/**
 * A null price makes the preview fail. The class of the refusal matters: an ApiException leaves
 * the old name in place, any other error comes after the name was changed.
 */
interface Scene {
  readonly price: Partial<NicknameChangePreview> | null;
  readonly balance?: number;
  readonly refusal?: Error;
}

function open({ price, balance = 0, refusal }: Scene) {
  const changes: unknown[][] = [];
  const user = { ...anna, id: '7' };
  /** As the service has it, and whether anybody can ask. */
  const service = { nickName: user.nickName, isReachable: true };
  const { container, signIn } = openTestAccount(
    user,
    [
      override(
        assetWalletApiProvider,
        () =>
          ({ getBalanceDetail: async () => ({ availableBalance: balance, totalBalance: balance }) }) as never,
      ),
    ],
    {
      async refreshUser() {
        // When the service can't be reached this does nothing and throws nothing, so the profile
        // keeps the name it had last.
        if (service.isReachable) signIn({ ...user, nickName: service.nickName });
      },
      async getNicknameChangePreview() {
        if (!price) throw new NetworkException('offline');
        return {
          remainingFreeCount: 0,
          cardCount: 0,
          nextChangeFee: 500,
          feeAssetCode: '',
          ...price,
        } as never;
      },
      async changeNickname(...change) {
        // Recorded before anything can fail, so that refused and lost attempts count as well.
        changes.push(change);
        if (refusal instanceof ApiException) throw refusal;
        service.nickName = change[0];
        // The name is already written here: this is the change that succeeds while its answer gets
        // lost.
        if (refusal) throw refusal;
        return { nickName: change[0] };
      },
    },
  );
  container.listen(nicknameModifyQuotaControllerProvider, () => {});
  const look = () => container.handle(nicknameModifyQuotaControllerProvider).refresh();
  // A failure becomes the name of its class, so that one comparison covers the outcome and the
  // requests together.
  const save = () => saveNickname(container, 'Ann').catch((error: Error) => error.constructor.name);
  return { look, save, changes, service, signIn };
}

const sent = (usesCard: boolean) => [['Ann', usesCard]];

// The two balances sit on either side of the fee of 500: 500 is enough and the change is sent, 499
// gives false and nothing is sent.
it.each<[string, Scene, unknown[]]>([
  ['a free change', { price: { remainingFreeCount: 1, nextPayType: 'free' } }, [true, sent(false)]],
  ['a card', { price: { nextPayType: 'card' } }, [true, sent(true)]],
  ['enough diamonds', { price: { nextPayType: 'diamond' }, balance: 500 }, [true, sent(false)]],
  ['too few diamonds', { price: { nextPayType: 'diamond' }, balance: 499 }, [false, []]],
  ['a price that nobody knows', { price: null, balance: 9999 }, ['ApiException', []]],
  [
    'diamonds that were spent elsewhere',
    { price: { nextPayType: 'diamond' }, balance: 500, refusal: new ApiException('x', '1019001005') },
    [false, sent(false)],
  ],
  [
    'a refusal',
    { price: { nextPayType: 'free' }, refusal: new ApiException('昵称违规', '400') },
    ['ApiException', sent(false)],
  ],
])('%s', async (_, scene, expected) => {
  const { look, save, changes } = open(scene);
  await look();
  expect([await save(), changes]).toEqual(expected);
});

it('takes no diamonds for a change that the page has called free', async () => {
  const { save, changes } = open({ price: { nextPayType: 'diamond' }, balance: 5000 });
  // Without look the told price is still that of the placeholder, and 500 diamonds are more than
  // that, so the first attempt stops. Its own reading has put 500 into the quota, so the second
  // finds the price unchanged and goes through.
  expect([await save(), changes]).toEqual(['ApiException', []]);
  expect([await save(), changes]).toEqual([true, sent(false)]);
});

it('names nobody who has signed in before it was sent, and takes none of their diamonds', async () => {
  const scene = { price: { nextPayType: 'diamond' }, balance: 5000 } as const;
  const { look, save, changes, service, signIn } = open(scene);
  await look();
  // Otherwise the refresh inside save could sign user 7 in again over user 8.
  service.isReachable = false;
  // save reads its owner before it first waits, so the sign-in of user 8 falls between that and
  // the sending.
  const saved = save();
  signIn({ ...anna, id: '8' });
  expect([await saved, changes]).toEqual(['ApiException', []]);
});

it('pays once for a name, though the answer gets lost', async () => {
  const lost = {
    price: { nextPayType: 'diamond' },
    balance: 5000,
    refusal: new NetworkException('lost'),
  } as const;
  const found = open(lost);
  await found.look();
  // The error is no refusal, so saveNickname looks the name up, finds Ann and answers true.
  expect([await found.save(), found.changes]).toEqual([true, sent(false)]);

  const { look, save, changes, service } = open(lost);
  await look();
  // Now the lookup after the error can't see the new name, and the error gets through. On the next
  // attempt the lookup at the start finds Ann, so changes still holds a single request.
  service.isReachable = false;
  expect(await save()).toBe('NetworkException');
  service.isReachable = true;
  expect([await save(), changes]).toEqual([true, sent(false)]);
});

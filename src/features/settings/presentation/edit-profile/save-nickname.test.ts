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
  vi.spyOn(Log, 'e').mockReturnValue();
});

interface Scene {
  readonly price: Partial<NicknameChangePreview> | null;
  readonly balance?: number;
  readonly refusal?: Error;
}

async function save({ price, balance = 0, refusal }: Scene) {
  const changes: unknown[][] = [];
  const { container } = openTestAccount(
    { ...anna, id: '7' },
    [
      override(
        assetWalletApiProvider,
        () =>
          ({ getBalanceDetail: async () => ({ availableBalance: balance, totalBalance: balance }) }) as never,
      ),
    ],
    {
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
        changes.push(change);
        if (refusal) throw refusal;
        return { nickName: change[0] };
      },
    },
  );
  container.listen(nicknameModifyQuotaControllerProvider, () => {});
  const outcome = await saveNickname(container, 'Ann').catch((error: Error) => error.constructor.name);
  return [outcome, changes];
}

const sent = (usesCard: boolean) => [['Ann', usesCard]];

it.each<[string, Scene, unknown[]]>([
  ['a free change', { price: { remainingFreeCount: 1, nextPayType: 'free' } }, [null, sent(false)]],
  ['a card', { price: { nextPayType: 'card' } }, [null, sent(true)]],
  ['enough diamonds', { price: { nextPayType: 'diamond' }, balance: 500 }, [null, sent(false)]],
  ['too few diamonds', { price: { nextPayType: 'diamond' }, balance: 499 }, [499, []]],
  ['a price that nobody knows', { price: null, balance: 9999 }, ['ApiException', []]],
  [
    'diamonds that were spent elsewhere',
    { price: { nextPayType: 'diamond' }, balance: 500, refusal: new ApiException('x', '1019001005') },
    [500, sent(false)],
  ],
  [
    'a refusal',
    { price: { nextPayType: 'free' }, refusal: new ApiException('昵称违规', '400') },
    ['ApiException', sent(false)],
  ],
])('%s', async (_, scene, expected) => {
  expect(await save(scene)).toEqual(expected);
});

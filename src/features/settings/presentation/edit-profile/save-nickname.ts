import { pick } from '@/core/l10n/pick';
import { ApiException } from '@/core/network/api-exception';
import { LiveBusinessErrorCodes } from '@/core/network/live-business-error-codes';
import type { Container } from '@/core/state/container';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { refreshDiamondBalance } from '@/shared/asset/diamond-balance';
import { NicknameModifyQuota } from '../../domain/nickname-modify-quota';
import { nicknameModifyQuotaControllerProvider } from './nickname-modify-quota-controller';

export const notChanged = (): string =>
  pick('操作失败，请稍后重试', 'Operation failed, please try again later');

/**
 * Changes the nickname for what the user was told that it costs: without knowing the price nothing is sent. Ends with
 * nothing when it is done, or with the diamonds that the user has when they are too few.
 */
export async function saveNickname(container: Container, name: string): Promise<number | null> {
  const quotas = container.handle(nicknameModifyQuotaControllerProvider);
  const price = quotas.state.isLoaded ? quotas.state : await quotas.refresh();
  if (!price.isLoaded) throw new ApiException(notChanged());
  const diamonds = NicknameModifyQuota.requiredDiamonds(price);
  if (diamonds > 0) {
    const balance = await refreshDiamondBalance(container);
    if (balance < diamonds) return balance;
  }
  try {
    await container.read(currentUserActionsProvider).changeNickname(name, price.nextPayType === 'card');
  } catch (error) {
    if (!isInsufficientDiamond(error)) throw error;
    return refreshDiamondBalance(container).catch(() => 0);
  }
  if (diamonds > 0) void refreshDiamondBalance(container).catch(() => {});
  return null;
}

function isInsufficientDiamond(error: unknown): boolean {
  if (!(error instanceof ApiException)) return false;
  return (
    LiveBusinessErrorCodes.isInsufficientDiamondBalance(error) || /余额不足|钻石不足/.test(error.message)
  );
}

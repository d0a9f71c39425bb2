import { pick } from '@/core/l10n/pick';
import { ApiException } from '@/core/network/api-exception';
import { LiveBusinessErrorCodes } from '@/core/network/live-business-error-codes';
import { isRefusal } from '@/core/network/refusal';
import type { Container } from '@/core/state/container';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { refreshDiamondBalance } from '@/shared/asset/diamond-balance';
import { NicknameModifyQuota } from '../../domain/nickname-modify-quota';
import { nicknameModifyQuotaControllerProvider } from './nickname-modify-quota-controller';

export const notChanged = (): string =>
  pick('操作失败，请稍后重试', 'Operation failed, please try again later');

/**
 * Changes the nickname for what the user was told that it costs: without knowing the price nothing is sent. Answers false
 * when the user has too few diamonds.
 */
export async function saveNickname(container: Container, name: string): Promise<boolean> {
  const owner = container.read(currentUserIdProvider);
  const quotas = container.handle(nicknameModifyQuotaControllerProvider);
  const told = NicknameModifyQuota.requiredDiamonds(quotas.state);
  // Perhaps only the answer to the last attempt was lost.
  if (await isNamed(container, name)) return true;
  const price = await quotas.refresh();
  if (!price.isLoaded) throw new ApiException(notChanged());
  const diamonds = NicknameModifyQuota.requiredDiamonds(price);
  // The free changes may have been used up on another phone, or the price wasn't known when the page named it.
  if (diamonds > told)
    throw new ApiException(
      pick('本次修改的费用有变，请确认后再保存', 'The price has changed. Please check it and save again'),
    );
  if (diamonds > 0 && (await refreshDiamondBalance(container)) < diamonds) return false;
  // Somebody else may have signed in meanwhile.
  if (container.read(currentUserIdProvider) !== owner) throw new ApiException(notChanged());
  try {
    await container.read(currentUserActionsProvider).changeNickname(name, price.nextPayType === 'card');
  } catch (error) {
    if (isInsufficientDiamond(error)) return false;
    if (isRefusal(error) || !(await isNamed(container, name))) throw error;
  }
  if (diamonds > 0) void refreshDiamondBalance(container);
  return true;
}

/** As the service says, or as it said last when it can't be reached. */
async function isNamed(container: Container, name: string): Promise<boolean> {
  await container.read(currentUserActionsProvider).refreshUser({ force: true });
  return container.read(currentUserProfileProvider)?.nickName === name;
}

function isInsufficientDiamond(error: unknown): boolean {
  if (!(error instanceof ApiException)) return false;
  return (
    LiveBusinessErrorCodes.isInsufficientDiamondBalance(error) || /余额不足|钻石不足/.test(error.message)
  );
}

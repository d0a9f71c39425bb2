import { AppAssetAccountTypeCode } from '@/core/network/api/asset/asset-account-type-code';

/** Names one balance: whose it is, in which of their accounts, and of what. */
export interface AssetKey {
  readonly userId: string;
  readonly accountTypeCode: string;
  readonly assetCode: string;
}

export const AppAssetKeys = {
  /** The balance that the whole app shows. */
  walletDiamond: (userId: string): AssetKey => ({
    userId,
    accountTypeCode: AppAssetAccountTypeCode.wallet,
    assetCode: 'DIAMOND',
  }),
};

/** The accounts in which somebody holds an asset, diamonds or cash, by the service's codes. */
export const AppAssetAccountTypeCode = {
  partnerWallet: 'PARTNER_WALLET',
  wallet: 'WALLET',
  income: 'INCOME',
  familyIncome: 'FAMILY_INCOME',
} as const;
export type AppAssetAccountTypeCode = (typeof AppAssetAccountTypeCode)[keyof typeof AppAssetAccountTypeCode];

export type AssetCode = 'DIAMOND' | 'CASH';

/** The accounts in which somebody holds an asset, diamonds or cash, by the service's codes. */
export type AppAssetAccountTypeCode = 'WALLET' | 'INCOME' | 'PARTNER_WALLET' | 'FAMILY_INCOME';

export type AssetCode = 'DIAMOND' | 'CASH';

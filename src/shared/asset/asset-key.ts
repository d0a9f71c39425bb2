/** Names one balance: whose it is, in which of their accounts, and of what. */
export interface AssetKey {
  readonly userId: string;
  readonly accountTypeCode: string;
  readonly assetCode: string;
}

import { provide } from '../state/provider';
import { Env } from './env';

export interface AssetConfig {
  /** What stands before the path of an asset on the CDN. */
  readonly cdnPrefix: string;
}

export class ProdAssetConfig implements AssetConfig {
  get cdnPrefix(): string {
    return Env.instance.assetCdnPrefix;
  }
}

export const assetConfigProvider = provide<AssetConfig>('assetConfigProvider', () => new ProdAssetConfig(), {
  keep: 'app',
});

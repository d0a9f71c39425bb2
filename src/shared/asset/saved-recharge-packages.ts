import { decodeJson, encodeJson } from '@/core/json/json-codec';
import { each } from '@/core/json/record';
import { Log } from '@/core/log/log';
import { MineWalletRechargePackageDto } from '@/core/network/api/asset/asset-wallet-dto';
import type { StorageService } from '@/core/storage/storage-service';

const KEY = 'mine_wallet_recharge_packages_v1';
const NAME = '[MineWalletRechargePackagesLocalCache]';

type Packages = readonly MineWalletRechargePackageDto[];

/** What was for sale last time, so that the wallet opens at once. They are the same for everybody. */
export const SavedRechargePackages = {
  read(storage: StorageService): Packages {
    const text = storage.getString(KEY);
    if (!text) return [];
    try {
      return each(MineWalletRechargePackageDto)(decodeJson(text));
    } catch (error) {
      Log.w(`${NAME} 解析失败`, error);
      return [];
    }
  },

  /** Nobody waits for it. That nothing is for sale is no news to keep. */
  save(storage: StorageService, packages: Packages): void {
    if (packages.length === 0) return;
    storage.setString(KEY, encodeJson(packages, ['id'])).catch((error) => Log.w(`${NAME} 保存失败`, error));
  },
};

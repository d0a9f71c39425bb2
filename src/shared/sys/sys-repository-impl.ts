import { Log } from '@/core/log/log';
import { type SysApi, sysApiProvider } from '@/core/network/api/sys/sys-api';
import { readSysConfig, type SysConfig } from '@/core/network/api/sys/sys-config';
import { SysConfigKey } from '@/core/network/api/sys/sys-config-key';
import type { PrettyNoRenewConfig } from '@/core/network/api/user/pretty-no-renew-config';
import { provide, provideAsync, provideAsyncFamily } from '@/core/state/provider';
import { type CacheManager, cacheManagerProvider } from '@/core/storage/cache-manager';

/** One of the choices of a dictionary that the service's operators keep. */
export interface SysDictItem {
  readonly code: string;
  readonly label: string;
}

/** Shown at each entry of a live room, so they are kept. */
const KEPT: readonly string[] = ['LIVE_RISK_NOTICE_ANCHOR_CONFIG', 'LIVE_RISK_NOTICE_AUDIENCE_CONFIG'];
const DAY = 86_400_000;

/** Texts, switches and dictionaries that the service's operators set. */
export class SysRepositoryImpl {
  constructor(
    private readonly api: SysApi,
    private readonly cache: CacheManager,
  ) {}

  /** Fails when the text can't be had, so that nobody takes it for an empty one. */
  async getSysConfig(name: string): Promise<SysConfig> {
    const key = SysConfigKey.resolve(name);
    try {
      return await (KEPT.includes(key) ? this.getKeptConfig(key) : this.fetchConfig(key));
    } catch (error) {
      Log.e(`Failed to parse sys config ${key}`, error);
      throw error;
    }
  }

  /** Null when there is none, or it can't be had. */
  getWebConfigInfo(key: string): Promise<string | null> {
    return this.api.getWebConfigInfo({ key }).catch((error) => {
      Log.e(`Failed to parse web config ${key}`, error);
      return null;
    });
  }

  /** How premium numbers are renewed; null when that can't be found out. */
  getWebConfig(): Promise<PrettyNoRenewConfig | null> {
    return this.api.getWebConfig().catch((error) => {
      Log.e('Failed to parse web config', error);
      return null;
    });
  }

  /** Empty when the dictionary can't be had. */
  async listEnabledDictItems(type: string): Promise<readonly SysDictItem[]> {
    try {
      const items = await this.api.listEnabledDictItems({ type });
      return items
        .filter(({ dictCode }) => dictCode)
        .map(({ dictCode, dictLabel }) => ({ code: dictCode, label: dictLabel }));
    } catch (error) {
      Log.w(`Failed to load enabled dict ${type}`, error);
      return [];
    }
  }

  private async fetchConfig(key: string): Promise<SysConfig> {
    return (await this.api.getSysConfig({ key })) ?? { content: '' };
  }

  /** Asks once a day, and makes do with an older text when there is no newer one. */
  private async getKeptConfig(key: string): Promise<SysConfig> {
    const name = `sys:config:${key}`;
    try {
      return await this.cache.execute({
        key: name,
        strategy: 'cacheFirst',
        ttl: DAY,
        fetcher: async () => {
          const config = await this.fetchConfig(key);
          if (!config.content.trim()) throw new Error(`live risk notice config empty: ${key}`);
          return config;
        },
        decoder: readSysConfig,
        encoder: (config) => config,
      });
    } catch (error) {
      const old = await this.cache.peek(name, readSysConfig);
      if (!old) throw error;
      Log.w(`Failed to load cached live risk notice ${key}`, error);
      return old;
    }
  }
}

export const sysRepositoryProvider = provide(
  'sysRepositoryProvider',
  (ref) => new SysRepositoryImpl(ref.handle(sysApiProvider), ref.handle(cacheManagerProvider)),
);

/** The text under a key, which may be a short name. */
export const sysConfigProvider = provideAsyncFamily<string, string>(
  'sysConfigProvider',
  async (ref, key) => (await ref.handle(sysRepositoryProvider).getSysConfig(key)).content,
);

export const webConfigInfoProvider = provideAsyncFamily<string, string>(
  'webConfigInfoProvider',
  async (ref, key) => (await ref.handle(sysRepositoryProvider).getWebConfigInfo(key)) ?? '',
);

export const prettyNoRenewConfigProvider = provideAsync<PrettyNoRenewConfig | null>(
  'prettyNoRenewConfigProvider',
  (ref) => ref.handle(sysRepositoryProvider).getWebConfig(),
);

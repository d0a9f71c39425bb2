/*
 * Fetches settings by key, from two endpoints. The web config comes back as trimmed text, while a
 * system config goes through readSysConfig.
 */
import { jsonParseString } from '../../json/json-readers';
import { provide } from '../../state/provider';
import { type ApiOf, apiOf, get } from './endpoint';
import { readSysConfig } from './sys-config';
import { SysConfigKey } from './sys-config-key';

/** What the service's operators configure. */
const rows = {
  getWebConfigInfo: get('/webConfig/get-info/{key}', {
    // Without this, a blank key would leave the path with no key in it.
    skipIf: ({ key }: { key: string }) => key.trim() === '',
    read: (data) => jsonParseString(data).trim(),
  }),
  getSysConfig: get('/sys/config/get/{key}', {
    segments: ({ key }: { key: string }) => ({ key: SysConfigKey.resolve(key) }),
    read: readSysConfig,
  }),
};

export type SysApi = ApiOf<typeof rows>;

export const sysApiProvider = provide('sysApiProvider', (ref): SysApi => apiOf(ref, rows), { keep: 'app' });

/*
 * Fetches what operators configure: web texts, system settings, dictionary entries and the renewal
 * rules for premium numbers. Each row pairs a path with the reader for its answer, and apiOf turns
 * the rows into the calls that the provider hands out.
 */
import { decodeJson } from '../../../json/json-codec';
import { jsonParseString } from '../../../json/json-readers';
import { each, filled, type RecordOf, record, trimmed } from '../../../json/record';
import { provide } from '../../../state/provider';
import { type ApiOf, apiOf, get } from '../endpoint';
import { PrettyNoRenewConfig } from '../user/pretty-no-renew-config';
import { readSysConfig } from './sys-config';
import { SysConfigKey } from './sys-config-key';

/** An entry of one of the service's dictionaries. */
export const SysEnabledDictItemDto = record({ dictCode: trimmed, dictLabel: trimmed, colorType: filled });
export type SysEnabledDictItemDto = RecordOf<typeof SysEnabledDictItemDto>;

/** What the service's operators configure. */
const rows = {
  getWebConfigInfo: get('/webConfig/get-info/{key}', {
    skipIf: ({ key }: { key: string }) => key.trim() === '',
    read: (data) => jsonParseString(data).trim(),
  }),
  getSysConfig: get('/sys/config/get/{key}', {
    // The path carries what resolve makes of the key, which need not be the text the caller
    // passed.
    segments: ({ key }: { key: string }) => ({ key: SysConfigKey.resolve(key) }),
    read: readSysConfig,
  }),
  listEnabledDictItems: get('/p/sys/dict/listEnabled/{type}', {
    skipIf: ({ type }: { type: string }) => type.trim() === '',
    read: each(SysEnabledDictItemDto),
    // A dictionary without data is an empty list, so callers can loop over it unchecked.
    empty: () => [],
  }),
  /** How premium numbers are renewed. */
  getWebConfig: get('/webConfig/get-info/PRETTY_NO_RENEW_CONFIG', {
    // The config is JSON held in a text: the text has to be taken out first, then decoded, and
    // only then read as a record.
    read: (data) => PrettyNoRenewConfig.fromJson(decodeJson(jsonParseString(data))),
  }),
};

export type SysApi = ApiOf<typeof rows>;

export const sysApiProvider = provide('sysApiProvider', (ref): SysApi => apiOf(ref, rows), { keep: 'app' });

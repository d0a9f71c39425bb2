import { decodeJson } from '@/core/json/json-codec';
import { isJsonObject } from '@/core/json/json-object';
import { Log } from '@/core/log/log';
import { sysApiProvider } from '@/core/network/api/sys/sys-api';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { provideAsync } from '@/core/state/provider';
import { storageServiceProvider } from '@/core/storage/storage-service';

const KEY = 'PRIVATE_CHAT_SWITCH';
const STORED_AS = 'private_chat_switch_v1';
const WORDS: Readonly<Record<string, boolean>> = {
  true: true,
  '1': true,
  yes: true,
  on: true,
  false: false,
  '0': false,
  no: false,
  off: false,
};

/**
 * Whether the service's operators have private chat switched on. Without a network the last answer holds, so that the
 * chats which the device has kept are there; fails where there has never been one.
 */
export const privateChatUiEnabledProvider = provideAsync<boolean>(
  'privateChatUiEnabledProvider',
  async (ref) => {
    ref.watch(networkReachabilityRecoveryProvider);
    const storage = ref.handle(storageServiceProvider);
    try {
      const value = await ref.handle(sysApiProvider).getWebConfigInfo({ key: KEY });
      const isEnabled = parsePrivateChatSwitch(value);
      Log.i(`[PrivateChatUi] ${KEY}=${value ?? '(null)'} → enabled=${isEnabled}`);
      void storage.setBool(STORED_AS, isEnabled);
      return isEnabled;
    } catch (error) {
      const last = storage.getBool(STORED_AS);
      if (last === null) throw error;
      Log.w(`[PrivateChatUi] 读取 ${KEY} 失败，沿用上次结果 enabled=${last}`, error);
      return last;
    }
  },
  { keep: 'app' },
);

/** A word, a number, or an object that says it under one of three names. */
export function parsePrivateChatSwitch(value: string | null): boolean {
  const word = value?.trim().toLowerCase() ?? '';
  if (Object.hasOwn(WORDS, word)) return WORDS[word] as boolean;
  let json: unknown;
  try {
    json = decodeJson(word);
  } catch {
    return false;
  }
  if (!isJsonObject(json)) return isOn(json);
  const said = json.enabled ?? json.enable ?? json.open;
  return typeof said === 'string' ? parsePrivateChatSwitch(said) : isOn(said);
}

const isOn = (said: unknown) => said === true || (typeof said === 'number' && said !== 0);

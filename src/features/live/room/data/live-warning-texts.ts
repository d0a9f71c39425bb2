import { provideAsync } from '@/core/state/provider';
import { sysRepositoryProvider } from '@/shared/sys/sys-repository-impl';

/** What the service has live rooms say, by its code. Those without words are left out; none when it can't be read. */
export const liveWarningMessageDictProvider = provideAsync<ReadonlyMap<string, string>>(
  'liveWarningMessageDictProvider',
  async (ref) => {
    const items = await ref.handle(sysRepositoryProvider).listEnabledDictItems('LIVE_WARNING_MESSAGE_CONFIG');
    const texts = items.map(({ code, label }) => [code, label.trim()] as const);
    return new Map(texts.filter(([code, text]) => code && text));
  },
);

/** Null where the app's own words stand. */
export const resolveLiveDisclaimerNoticeBody = (texts: ReadonlyMap<string, string>): string | null =>
  texts.get('LIVE_DISCLAIMER_NOTICE') ?? null;

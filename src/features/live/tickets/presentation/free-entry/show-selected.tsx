import { pick } from '@/core/l10n/pick';
import { LiveStreamingPaidSettingsSubpageTitleAction } from '../people/subpage-shell';

/** Leads to those who are in already. */
export function ShowSelected({ onTap }: { readonly onTap: () => void }) {
  return <LiveStreamingPaidSettingsSubpageTitleAction label={pick('已选用户', 'Selected')} onTap={onTap} />;
}

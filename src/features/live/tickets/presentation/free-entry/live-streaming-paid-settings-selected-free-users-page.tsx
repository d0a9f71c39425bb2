/*
 * Shows who comes in without a ticket, and lets the anchor search them, remove one, or remove all
 * after a question. It changes no list itself: each removal goes through the controller, which
 * then reads both the free users and the candidates again, and the rows follow from that. The page
 * that opens it has already cleared the old search and started the read.
 */
import { pick } from '@/core/l10n/pick';
import { useHandle } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { h, w } from '@/uikit/foundation/design-units';
import { PeopleListView } from '../people/people-list-view';
import { PersonLine } from '../people/person-line';
import {
  LiveStreamingPaidSettingsSubpageShell,
  LiveStreamingPaidSettingsSubpageTitleAction,
} from '../people/subpage-shell';
import { LiveStreamingPaidSettingsFreeUsersSearchField } from './candidate-filters';
import { freeEntryUsersProvider, freeUsersProvider } from './free-entry-users';
import { LiveStreamingPaidSettingsUserActionTag } from './user-action-tags';

/** Who comes in without a ticket. */
export function LiveStreamingPaidSettingsSelectedFreeUsersPage({ onBack }: { readonly onBack: () => void }) {
  const sheet = useScreen();
  const users = useHandle(freeEntryUsersProvider);
  // The search above the list doesn't limit this. The controller first gathers the ids in pages of
  // 100, so 115 people take two reads, and then removes them in one call.
  const removeAll = async () => {
    const isMeant = await MvDialog.show(sheet, pick('确定一键移除吗?', 'Remove all selected?'), {
      variant: 'gradient',
      message: pick(
        '选中用户不再享受本场免费入场，需购买门票进入，是否确认？',
        'Selected users will no longer get free entry for this stream and must buy a ticket. Confirm?',
      ),
      confirmBackgroundColor: '#ff0d70',
      width: w(275),
      actionWidth: w(100),
      actionHeight: h(40),
    });
    // Asks for the screen again, since it may have closed behind the dialog, and then nobody is
    // removed.
    if (isMeant && sheet.isShown) await users.removeAll();
  };
  return (
    <LiveStreamingPaidSettingsSubpageShell
      title={pick('已选用户', 'Selected')}
      onBack={onBack}
      action={
        <LiveStreamingPaidSettingsSubpageTitleAction
          label={pick('清空所有', 'Clear all')}
          color="#ff0c71"
          onTap={() => void removeAll()}
        />
      }
    >
      <LiveStreamingPaidSettingsFreeUsersSearchField onChanged={(text) => users.search('freeUsers', text)} />
      <PeopleListView
        list={freeUsersProvider}
        row={(person) => (
          <PersonLine person={person}>
            <LiveStreamingPaidSettingsUserActionTag
              look="secondary"
              label={pick('移除', 'Remove')}
              onTap={() => void users.remove(person)}
            />
          </PersonLine>
        )}
      />
    </LiveStreamingPaidSettingsSubpageShell>
  );
}

/*
 * Switches between three views: the candidates, the page for ticking several, and those who are in
 * already. Which one is open is local state, but the lists, the search and the source sit in the
 * shared controllers and outlast each switch. Going to the selected people and coming back from
 * them therefore goes with a call to the controller, which resets their search and reads the
 * lists. Grants start from a row or from the button for all, and `sayIfUnready` looks at their
 * outcome.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { PeopleListView } from '../people/people-list-view';
import { PersonLine } from '../people/person-line';
import { LiveStreamingPaidSettingsSubpageShell } from '../people/subpage-shell';
import { CandidateSources, LiveStreamingPaidSettingsFreeUsersSearchField } from './candidate-filters';
import { candidatesProvider, freeEntryUsersProvider } from './free-entry-users';
import { LiveStreamingPaidSettingsFreeUsersMultiSelectPage } from './live-streaming-paid-settings-free-users-multi-select-page';
import { LiveStreamingPaidSettingsSelectedFreeUsersPage } from './live-streaming-paid-settings-selected-free-users-page';
import { sayIfUnready } from './say-if-unready';
import { ShowSelected } from './show-selected';
import {
  LiveStreamingPaidSettingsFreeUsersActionGroup,
  LiveStreamingPaidSettingsUserActionTag,
} from './user-action-tags';

/** Whom the anchor lets in without a ticket: one by one, several, or all; and who is in already. */
export function LiveStreamingPaidSettingsFreeUsersPage({ onBack }: { readonly onBack: () => void }) {
  const users = useHandle(freeEntryUsersProvider);
  const [view, setView] = useState<'candidates' | 'multiSelect' | 'selected'>('candidates');
  // Both other views come here. The search field of the selected page starts without a text, so
  // the old query is cleared and the list read before that page opens.
  const showSelected = () => {
    users.showFreeUsers();
    setView('selected');
  };
  const showCandidates = () => setView('candidates');
  /** Its answer may come when the anchor has gone on to those who are in already. */
  const endMultiSelect = () => setView((now) => (now === 'multiSelect' ? 'candidates' : now));
  // Back from the selected people must go this way and not straight to `showCandidates`: whoever
  // was removed there would otherwise be missing from the candidates until the next read.
  const leaveSelected = () => {
    users.leaveFreeUsers();
    showCandidates();
  };
  switch (view) {
    case 'selected':
      return <LiveStreamingPaidSettingsSelectedFreeUsersPage onBack={leaveSelected} />;
    case 'multiSelect':
      return (
        <LiveStreamingPaidSettingsFreeUsersMultiSelectPage
          onClose={endMultiSelect}
          onSelected={showSelected}
        />
      );
    case 'candidates':
      return (
        <Candidates onBack={onBack} onSelected={showSelected} onMultiSelect={() => setView('multiSelect')} />
      );
  }
}

interface CandidatesProps {
  readonly onBack: () => void;
  readonly onSelected: () => void;
  readonly onMultiSelect: () => void;
}

/**
 * Built anew each time the view returns to it, and its search field then starts with the query the
 * controller holds, so the text and the list agree.
 */
function Candidates({ onBack, onSelected, onMultiSelect }: CandidatesProps) {
  const sheet = useScreen();
  const users = useHandle(freeEntryUsersProvider);
  const source = useWatch(freeEntryUsersProvider);

  // No ids are sent: the service is given the source and the search of the moment, so people on
  // pages that haven't been loaded are let in too.
  const grantAll = async () => {
    const isMeant = await MvDialog.show(sheet, pick('确定一键免费吗?', 'Enable free for all?'), {
      variant: 'gradient',
      message: pick('将所有粉丝设置为免费入场，是否确认？', 'Set all fans as free entry. Confirm?'),
      confirmBackgroundColor: '#ff0d70',
    });
    // The screen may have gone while the dialog was open. In that case nothing is granted, even if
    // the answer was yes.
    if (isMeant && sheet.isShown) sayIfUnready(sheet, await users.grantAll());
  };
  return (
    <LiveStreamingPaidSettingsSubpageShell
      title={pick('免费用户选择', 'Select free users')}
      onBack={onBack}
      action={<ShowSelected onTap={onSelected} />}
    >
      <LiveStreamingPaidSettingsFreeUsersSearchField
        initialText={users.candidateQuery}
        onChanged={(text) => users.search('candidates', text)}
      />
      <CandidateSources source={source} onChanged={(next) => users.changeSource(next)}>
        <LiveStreamingPaidSettingsFreeUsersActionGroup
          onMultiSelect={onMultiSelect}
          onFreeAll={() => void grantAll()}
        />
      </CandidateSources>
      <PeopleListView
        list={candidatesProvider}
        row={(person) => (
          <PersonLine person={person}>
            <LiveStreamingPaidSettingsUserActionTag
              look="filled"
              label={pick('选择', 'Select')}
              onTap={async () => {
                // Somebody who is in the loaded free list already gives `done` without a call to
                // the service.
                const outcome = await users.grant(person);
                // Speaks only for `unready`, and the words further down only for `failed`, so one
                // tap never brings up two messages.
                sayIfUnready(sheet, outcome);
                // `done` needs no words, since the row leaves the list. `busy` passes in silence:
                // of two quick taps on different rows, the second does nothing and its row stays.
                // The screen is checked again because it may have closed during the grant.
                if (outcome !== 'failed' || !sheet.isShown) return;
                const words = pick(
                  '添加免费用户失败，请稍后重试',
                  'Failed to add free user. Please try again.',
                );
                MvToast.show(sheet, words, { type: 'error' });
              }}
            />
          </PersonLine>
        )}
      />
    </LiveStreamingPaidSettingsSubpageShell>
  );
}

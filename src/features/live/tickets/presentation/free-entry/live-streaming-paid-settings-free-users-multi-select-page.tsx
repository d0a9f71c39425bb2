/*
 * Lets the anchor tick several candidates and hands them to the free-entry controller in one call.
 * The candidates, their source and the search live in shared controllers, while the ticks and the
 * typed text belong to this page and go when it closes. Typing narrows the loaded people at once
 * and also starts a search in the service. Confirm sends the ticked people who are loaded, and the
 * page closes when the outcome is `done`.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { isEachChosen, peopleWith, toggledAll, toggledOne } from '../../domain/choose-people';
import { isSamePerson, keyOf, type LiveStreamingPaidSettingsUserItem } from '../../domain/ticket-person';
import { PeopleListView } from '../people/people-list-view';
import { PersonLine } from '../people/person-line';
import { LiveStreamingPaidSettingsSubpageShell } from '../people/subpage-shell';
import { CandidateSources, LiveStreamingPaidSettingsFreeUsersSearchField } from './candidate-filters';
import { candidatesProvider, freeEntryUsersProvider, freeUsersProvider } from './free-entry-users';
import styles from './live-streaming-paid-settings-free-users-multi-select-page.module.css';
import { sayIfUnready } from './say-if-unready';
import { LiveStreamingPaidSettingsSelectCircle } from './select-circle';
import { ShowSelected } from './show-selected';

export interface LiveStreamingPaidSettingsFreeUsersMultiSelectPageProps {
  /**
   * Called for back and Cancel, and again by a grant that ends well, even if Cancel was tapped
   * meanwhile. The owner has to bear a second call.
   */
  readonly onClose: () => void;
  readonly onSelected: () => void;
}

/** Lets several people in at once. */
export function LiveStreamingPaidSettingsFreeUsersMultiSelectPage({
  onClose,
  onSelected,
}: LiveStreamingPaidSettingsFreeUsersMultiSelectPageProps) {
  const sheet = useScreen();
  const users = useHandle(freeEntryUsersProvider);
  const source = useWatch(freeEntryUsersProvider);
  const candidates = useWatch(candidatesProvider, ({ items }) => items);
  const freeUsers = useWatch(freeUsersProvider, ({ items }) => items);
  // Starts with the search left by the page before, since the candidates on hand were read with
  // it.
  const [text, setText] = useState(users.candidateQuery);
  // Holds keys rather than people, so ticks outlast a reload that brings new objects. A new search
  // or source doesn't clear them.
  const [chosen, setChosen] = useState<ReadonlySet<string>>(new Set());
  // The list below filters with the same function and text, so "Select all" goes by the people in
  // sight.
  const shown = peopleWith(text, candidates);
  const isIn = (person: LiveStreamingPaidSettingsUserItem) =>
    freeUsers.some((one) => isSamePerson(one, person));
  // People who are in already have a disabled row, so "Select all" must not count or tick them
  // either.
  const selectable = shown.filter((person) => !isIn(person));
  const areAllChosen = isEachChosen(chosen, selectable);

  // While this runs, `isConfirming` locks the rows and "Select all", so the ticks stay those that
  // were sent.
  const [isConfirming, confirm] = useOneAtATime(async () => {
    // Goes through all loaded candidates, not only `shown`: somebody ticked and then hidden by the
    // typed text is let in too, while a ticked person who is no longer loaded is left out. With
    // nobody ticked, `grantMany` answers `done` without a call, and the page just closes.
    const outcome = await users.grantMany(candidates.filter((person) => chosen.has(keyOf(person))));
    // Any other outcome leaves the page open with its ticks, so Confirm can be tapped again.
    if (outcome === 'done') onClose();
    else sayIfUnready(sheet, outcome);
  });
  return (
    <LiveStreamingPaidSettingsSubpageShell
      title={pick('选择用户', 'Select users')}
      onBack={onClose}
      action={<ShowSelected onTap={onSelected} />}
    >
      <LiveStreamingPaidSettingsFreeUsersSearchField
        initialText={text}
        onChanged={(next) => {
          setText(next);
          // A delay of 0 replaces the usual 300 ms, so the service is asked without the typing
          // pause.
          users.search('candidates', next, 0);
        }}
      />
      <CandidateSources source={source} onChanged={(next) => users.changeSource(next)} />
      <PeopleListView
        list={candidatesProvider}
        filter={(people) => peopleWith(text, people)}
        row={(person) => {
          const isChosen = chosen.has(keyOf(person));
          return (
            <MvTapSurface
              role="checkbox"
              aria-checked={isChosen}
              className={styles.row}
              disabled={isConfirming || isIn(person)}
              onTap={() => setChosen((now) => toggledOne(now, person))}
            >
              <LiveStreamingPaidSettingsSelectCircle isSelected={isChosen} />
              <PersonLine person={person} isLinked={false} />
            </MvTapSurface>
          );
        }}
      />
      <div className={styles.bar}>
        <MvTapSurface
          role="checkbox"
          aria-checked={areAllChosen}
          className={styles.all}
          disabled={isConfirming}
          onTap={() => setChosen((now) => toggledAll(now, selectable))}
        >
          <LiveStreamingPaidSettingsSelectCircle isSelected={areAllChosen} />
          {pick('全选', 'Select all')}
        </MvTapSurface>
        <MvButton
          size="small"
          radius="full"
          backgroundColor="#e8e8ec"
          foregroundColor="var(--mv-color-text-primary)"
          label={pick('取消', 'Cancel')}
          onPressed={onClose}
        />
        <MvButton
          size="small"
          radius="full"
          backgroundColor="#ff0c71"
          foregroundColor="#fff"
          label={pick('确认', 'Confirm')}
          loading={isConfirming}
          onPressed={() => void confirm()}
        />
      </div>
    </LiveStreamingPaidSettingsSubpageShell>
  );
}

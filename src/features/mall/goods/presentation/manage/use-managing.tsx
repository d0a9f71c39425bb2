import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { MvAppScaffoldAction } from '@/shared/scaffold/mv-app-scaffold-action';

const NOTHING: ReadonlySet<string> = new Set();

/** A list that can be tidied up: some of its items are selected, and then something is done to them. */
export function useManaging<T>(items: readonly T[], idOf: (item: T) => string) {
  const [isManaging, setManaging] = useState(false);
  const [selected, select] = useState(NOTHING);
  // What has gone meanwhile, by another phone, can't be selected any more.
  const chosen = items.filter((item) => selected.has(idOf(item)));
  const isAllChosen = chosen.length === items.length;

  /** Begins or ends it, with nothing selected. */
  const manage = (isWanted: boolean) => {
    setManaging(isWanted);
    select(NOTHING);
  };
  const choose = (some: readonly T[], isWanted: boolean) =>
    select((before) => {
      const after = new Set(before);
      for (const item of some) isWanted ? after.add(idOf(item)) : after.delete(idOf(item));
      return after;
    });
  return {
    isManaging,
    manage,
    chosen,
    isAllChosen,
    isChosen: (item: T) => selected.has(idOf(item)),
    choose,
    toggleAll: () => choose(items, !isAllChosen),
    /** For the page's bar. */
    action: (
      <MvAppScaffoldAction onTap={() => manage(!isManaging)}>
        {isManaging ? pick('完成', 'Done') : pick('管理', 'Manage')}
      </MvAppScaffoldAction>
    ),
  };
}

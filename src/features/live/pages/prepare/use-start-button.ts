/*
 * Holds what the start button needs and runs the checks between a tap and startLive. A tap first
 * asks whether publishing is possible and no start is running, then isReady goes through ban,
 * agreement, title, cover and type in that order. The first obstacle ends the attempt, and the
 * anchor taps again once it is dealt with. Choices are written to the preparation and the
 * acceptance to its repository, so they aren't held by the button alone.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { showAnchorLiveStartAgreementDialog } from '@/shared/agreements/agreement-dialogs';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { liveAnchorStartAgreementRepositoryProvider } from '../../room/data/live-anchor-start-agreement-repository';
import { roomProvider } from '../../room/state/room';
import { useRoom } from '../../room/state/use-room';
import { useInVisit } from '../../room/visit/use-visit';
import { canPublish, liveObsPrepublishControllerProvider } from '../../session/anchor/encoder';
import { livePreparationProvider } from '../../session/anchor/preparation';
import { liveStartProvider } from '../../session/anchor/start-live';
import { showLiveAnchorStartBannedDialog } from '../notices/start-banned-dialog';
import { startLive } from './ask-before-start';

/** The button that begins a broadcast, with all that it looks for first. */
export function useStartButton() {
  const screen = useScreen();
  const container = useContainer();
  const userId = useWatch(currentUserIdProvider) ?? '';
  const agreements = container.handle(liveAnchorStartAgreementRepositoryProvider);
  // The initializer reads the stored answer on the first render; from then on agree changes state
  // and store together.
  const [hasAgreed, setAgreed] = useState(() => agreements.hasAccepted(userId));
  const chosen = useInVisit(livePreparationProvider, ({ category }) => category);
  const ownCategory = useRoom(({ ownRoom }) => ownRoom?.category ?? null);
  // A choice made now goes before the room's last category. With none chosen and 3 in the room
  // this is 3; a chosen 0 stays 0, as ?? passes over null and undefined only.
  const category = chosen ?? ownCategory;

  const agree = (isAgreed: boolean) => {
    setAgreed(isAgreed);
    void agreements.saveAccepted(userId, isAgreed);
  };

  /** Nothing is missing, and the anchor may be live. Otherwise they are told. */
  const isReady = async (): Promise<boolean> => {
    const preparation = container.handle(livePreparationProvider);
    // Who is quick goes on from the last broadcast, too.
    await preparation.load();
    // The details are read just for an anchor marked as banned. If none come back, the checks go
    // on, and startLive asks about a ban once more.
    const ban = preparation.isBanned ? await preparation.readBan() : null;
    if (ban) {
      if (screen.isShown) await showLiveAnchorStartBannedDialog(screen, ban);
      return false;
    }
    // Closing the dialog without a clear yes ends the attempt. A yes is saved, so the next tap
    // doesn't ask again.
    if (!hasAgreed) {
      if (!screen.isShown || (await showAnchorLiveStartAgreementDialog(screen)) !== true) return false;
      agree(true);
    }
    const { coverUrl, types } = preparation.state;
    // Read afresh after the load, as the values above belong to an earlier render.
    const wanted = preparation.state.category ?? container.read(roomProvider).ownRoom?.category;
    // Names one gap at a time. A title of blanks with no cover brings the toast about the title
    // alone. An empty list of types counts as no type chosen.
    const missing = !preparation.title.text.trim()
      ? pick('请填写直播标题', 'Please enter a live title')
      : !coverUrl?.trim()
        ? pick('请上传直播封面', 'Please upload a cover image')
        : !types.some(({ code }) => code === wanted)
          ? pick('未选择直播类型', 'Live type not selected')
          : null;
    if (missing) MvToast.show(screen, missing);
    // Complete answers aren't enough if the anchor has left the page during the waits.
    return missing === null && screen.isShown;
  };

  const [isBusy, start] = useOneAtATime(async () => {
    // Read at the tap and not from the last render, so a change in between counts.
    const isPossible = canPublish(container.read(liveObsPrepublishControllerProvider));
    if (!isPossible || container.read(liveStartProvider).isStarting) return;
    if (await isReady()) await startLive(screen, chosen);
  });

  const choose = (code: number) => container.handle(livePreparationProvider).changeCategory(code);
  return { category, choose, hasAgreed, agree, isBusy, start };
}

/*
 * Chooses what lies over the anchor's picture from the room's stage, and answers the events that
 * can interrupt a broadcast. The stage decides whether the page may be left, which scene is drawn
 * and when the takeover message appears. Moderation signals arrive beside it and lead to a dialog
 * or a forced stop.
 */
import { useEffect } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import { useLossGuard, useScreen } from '@/router/use-screen';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { isOnAir } from '../../room/domain/room-stages';
import { useSignal } from '../../room/signals/room-signal';
import { selfModerationSignal } from '../../room/signals/self-moderation';
import { roomProvider } from '../../room/state/room';
import { useRoom } from '../../room/state/use-room';
import { liveStartProvider } from '../../session/anchor/start-live';
import { liveStopProvider } from '../../session/anchor/stop-live';
import { CloseScene } from '../close/close-scene';
import { showLiveAnchorContentWarningDialog } from '../notices/content-warning-dialog';
import { PrepareScene } from '../prepare/prepare-scene';
import { confirmEndLive } from './confirm-end-live';
import { OnAirScene } from './on-air-scene';

/** What lies over the anchor's picture, by where the broadcast stands, and what the platform says meanwhile. */
export function AnchorScene() {
  const screen = useScreen();
  const container = useContainer();
  const stage = useRoom((room) => room.stage);

  // Nobody leaves a running broadcast by accident.
  useLossGuard((top) => {
    // Outside the stages that isOnAir accepts, leaving needs no question.
    if (!isOnAir(stage)) return true;
    // During the countdown the attempt is refused without a question. In both cases the guard
    // answers false at once, because the dialog's answer comes later and ends the broadcast
    // through the stop provider.
    if (container.read(liveStartProvider).countdownEndsAt === null) void confirmEndLive(top);
    return false;
  });
  useSignal(selfModerationSignal, ({ type, notice }) => {
    if (type === 'anchorWarned') void showLiveAnchorContentWarningDialog(screen, notice);
    // A ban does not pass through confirmEndLive: the anchor is not asked.
    if (type === 'anchorBanned') void container.handle(liveStopProvider).stop({ isForced: true });
  });
  useEffect(() => {
    if (stage !== 'anchorPreempted') return;
    // Closed first, so that a question such as the one about ending the broadcast does not stay
    // open over a broadcast this device has lost.
    screen.closeAbove();
    // Before the other phone has the broadcast, this one still sends.
    const words = container.read(roomProvider).handedOver
      ? pick('直播间被其它设备接管', 'This live room was taken over by another device')
      : pick(
          '直播已在同账号另一台设备开始，本设备已停止推流。',
          'Live started on another device signed in to this account. Streaming stopped on this device.',
        );
    // handedOver was read once and is not watched, so a later change of it brings no second toast.
    MvToast.show(screen, words);
  }, [screen, container, stage]);

  switch (stage) {
    case 'anchorStreaming':
    case 'anchorRecovering':
      return <OnAirScene />;
    case 'anchorStopping':
    case 'anchorSummary':
      return <CloseScene />;
    // 'anchorPreempted' has no case and lands here too, so the toast appears over the
    // preparations.
    default:
      return <PrepareScene />;
  }
}

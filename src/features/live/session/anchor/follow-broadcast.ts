/** What an anchor's phone does by itself while the visit lasts: it reads on what it hears of, and goes on after a break. */
import { type Cancel, clock } from '@/core/async/clock';
import { sleep } from '@/core/async/sleep';
import { appLifecycleProvider } from '@/core/lifecycle/app-lifecycle';
import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import { Log } from '@/core/log/log';
import { networkReachabilityFeedbackProvider } from '@/core/network/reachability/network-reachability-feedback';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { provide } from '@/core/state/provider';
import { imServiceProvider } from '@/shared/im/im-service';
import { liveServiceProvider } from '@/shared/media/live/live-service';
import { liveVisibilityModeProbeProvider } from '../../media/data/live-visibility-mode-probe';
import { liveEngineSessionProvider } from '../../media/presentation/anchor/live-engine-session';
import { isBeforeAir } from '../../room/domain/room-stages';
import { anchorPreemptedSignal } from '../../room/signals/anchor-preempted';
import { ownBroadcastNewsSignal } from '../../room/signals/own-broadcast-news';
import { hear } from '../../room/signals/room-signal';
import { roomProvider } from '../../room/state/room';
import { lookNowAndThen } from '../look-now-and-then';
import { liveObsPrepublishControllerProvider } from './encoder';
import { handoverProvider } from './handover';
import { ownBroadcastProvider } from './own-broadcast';
import { livePreparationProvider } from './preparation';
import { liveStartProvider } from './start-live';
import { liveStopProvider } from './stop-live';

const READ_AGAIN_MS = 2000;
const TRY_AGAIN_MS = 5000;
const LISTENER = 'live_anchor_handover';

export const followBroadcastProvider = provide(
  'followBroadcast',
  (ref) => {
    const { container } = ref;
    const room = ref.handle(roomProvider);
    const own = ref.handle(ownBroadcastProvider);
    const start = ref.handle(liveStartProvider);
    const stop = ref.handle(liveStopProvider);
    const engine = ref.handle(liveEngineSessionProvider);
    const handover = ref.handle(handoverProvider);
    const preparation = ref.handle(livePreparationProvider);
    const encoder = ref.handle(liveObsPrepublishControllerProvider);
    const im = ref.handle(imServiceProvider);
    const visibility = ref.handle(liveVisibilityModeProbeProvider);
    const service = ref.handle(liveServiceProvider);

    const readNews = async () => {
      if (stop.state.isStopping) return;
      if ((await own.readAgain()) || !room.state.entered) return;
      await sleep(READ_AGAIN_MS);
      if (room.isCurrent) await own.readAgain();
    };

    /** Null for a broadcast that doesn't live by this phone's pictures. */
    const pushHealth = () => {
      const { entered, record } = room.state;
      return entered && record?.sourceMode === 'MOBILE_SDK' ? engine.readAnchorPushHealth() : null;
    };

    /** The app is in front again, or the line is back. */
    const resume = async () => {
      if (stop.state.isStopping || start.state.isStarting) return;
      if (!room.state.entered) {
        if ((await stop.finish()) || !room.isCurrent) return;
        // What couldn't be read for want of a line.
        void preparation.load();
        if (!encoder.state.eligibility) void encoder.initialize();
      }
      if (!room.state.record) return;
      const isRead = await own.readAgain();
      const health = pushHealth();
      if (health === 'stopped' || health === 'interrupted') {
        if (!isRead || !(await start.goOn())) pushLater();
      } else if (isRead && room.state.record?.liveState !== 'LIVE') await own.checkMedia();
    };
    let cancelResume: Cancel = () => {};
    ref.onDispose(() => cancelResume());
    /** For what the anchor has no button for: a push that has given up, and an end whose figures are still to come. */
    const resumeLater = () => {
      cancelResume();
      if (room.isCurrent) cancelResume = clock.after(TRY_AGAIN_MS, () => void resume().then(finishStop));
    };
    const pushLater = () => {
      room.change('push lost');
      resumeLater();
    };
    const finishStop = () => room.state.stage === 'anchorStopping' && resumeLater();

    ref.onDispose(hear(container, ownBroadcastNewsSignal, () => void readNews()));
    // A hint like any other: only the service says who has the broadcast.
    ref.onDispose(hear(container, anchorPreemptedSignal, () => void readNews()));
    ref.listen(inForegroundProvider, (isInFront) => isInFront && void resume());
    // Whoever asks why a picture stopped finds here what had become of the app.
    ref.listen(appLifecycleProvider, async (lifecycle) => {
      if (!lifecycle || lifecycle === 'resumed' || !room.state.record || stop.state.isStopping) return;
      const seenAs = await visibility.resolve(lifecycle);
      Log.i(`[LiveController] 主播应用离开前台 lifecycle=${lifecycle} visibility=${seenAs}`);
    });
    ref.listen(networkReachabilityRecoveryProvider, () => void resume());
    ref.listen(networkReachabilityFeedbackProvider, (incident) => {
      if (!incident || pushHealth() === null) return;
      room.change('push lost');
      // The pictures may still arrive, whatever else doesn't.
      void own.checkMedia();
    });
    // A push that never came up tells of nothing.
    ref.listen(liveStartProvider, ({ isStarting }, before) => {
      if (before?.isStarting && !isStarting && pushHealth() === 'stopped') pushLater();
    });
    ref.listen(roomProvider, ({ stage }, before) => stage !== before?.stage && finishStop());
    // A room tells its news only to those who are in it, and an encoder's broadcast may be led from another phone.
    let isDeaf = false;
    void lookNowAndThen(ref, async () => {
      const { record, stage, entered } = room.state;
      const isPreparing = isBeforeAir(stage) || stage === 'anchorPreempted';
      const isUnheard = entered ? isDeaf : record?.sourceMode === 'OBS' && isPreparing;
      if (isUnheard && !start.state.isStarting && container.read(inForegroundProvider)) await own.readAgain();
    });
    service.setAnchorPushConnectionStateListener((state) => {
      // The SDK takes a lost line up by itself, and says when it has given up.
      if (state === 'disconnected') pushLater();
      handover.pushIs(state === 'connected');
      if (state === 'connected' || state === 'disconnected') void own.checkMedia();
    });
    ref.onDispose(() => service.setAnchorPushConnectionStateListener(null));
    im.addConnectionStatusListener(LISTENER, (status) => {
      isDeaf = status !== 'connected';
      if (status === 'connected') void handover.announce();
      // Another device of the same user, which may have the broadcast now or take it later.
      if (status === 'kickedOffline') void readNews();
    });
    ref.onDispose(() => im.removeConnectionStatusListener(LISTENER));
    return null;
  },
  { keep: 'visit' },
);

import { appLifecycleProvider } from '@/core/lifecycle/app-lifecycle';
import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { recordRefreshProvider } from '../room/state/record-refresh';
import { roomMetricsProvider } from '../room/state/room-metrics';
import { currentVisitProvider } from '../room/visit/current-visit';

/** Whether the viewer can see the app, be it behind something else. Nothing is tried again for nobody. */
export const viewerPresentProvider = provide<boolean>(
  'viewerPresent',
  (ref) =>
    ref.watch(appLifecycleProvider, (state) => state === null || state === 'resumed' || state === 'inactive'),
  { keep: 'app' },
);

/** Reads what was missed when the viewer comes back to the app, whose connections may have been cut meanwhile. */
export const returnOfViewerProvider = provide(
  'returnOfViewer',
  (ref) => {
    const { container } = ref;
    const visit = container.read(currentVisitProvider);
    const record = ref.handle(recordRefreshProvider);
    const counts = ref.handle(roomMetricsProvider);
    ref.listen(viewerPresentProvider, (isPresent) => {
      if (!isPresent || !visit) return;
      const messaging = container.handle(imSessionCoordinatorProvider);
      if (messaging.hasLiveSession && !messaging.hasActiveUserSession)
        messaging
          .reconnectLiveSession()
          .catch((error) => Log.w('[LiveController] 回到前台重连 IM 失败', error));
      void record.refreshLiveRuntimeV2FromDirty();
      void counts.readAgain();
    });
    return null;
  },
  { keep: 'visit' },
);

import { SingleFlight } from '@/core/async/single-flight';
import { pick } from '@/core/l10n/pick';
import type { Container } from '@/core/state/container';
import type { ScreenContext } from '@/router/screen-context';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { roomMetricsProvider } from '../../room/state/room-metrics';
import { liveStartProvider } from '../../session/anchor/start-live';
import { liveStopProvider } from '../../session/anchor/stop-live';

const questions = new SingleFlight<Container>();

/** Asks the anchor once more before the broadcast ends. A link that comes while they think adds no second question. */
export async function confirmEndLive(screen: ScreenContext): Promise<void> {
  const { container } = screen;
  // While the anchor read a question, the countdown would run out.
  if (container.read(liveStartProvider).countdownEndsAt !== null)
    return container.handle(liveStopProvider).stop();
  const views = container.read(roomMetricsProvider).totalViews ?? 0;
  const isMeant = await questions.run(container, () =>
    MvDialog.show(screen, pick('结束直播', 'End live'), {
      variant: 'gradient',
      message: pick(
        `您已获得助力，累计${views}人次观看，持续开播有更多流量~`,
        `You got a boost: ${views} ${views === 1 ? 'view' : 'views'}. Keep streaming for more reach~`,
      ),
    }),
  );
  if (isMeant && screen.isShown) await container.handle(liveStopProvider).stop();
}

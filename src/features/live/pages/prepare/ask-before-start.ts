/** The questions that stand between the anchor's tap and a broadcast. */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { MvDialog } from '@/uikit/feedback/dialog/mv-dialog';
import { liveRecordRuntimeRepositoryV2Provider } from '../../room/data/live-record-runtime-repository-v2';
import { roomProvider } from '../../room/state/room';
import { liveObsPrepublishControllerProvider } from '../../session/anchor/encoder';
import { handoverProvider } from '../../session/anchor/handover';
import { ownBroadcastProvider } from '../../session/anchor/own-broadcast';
import { questionBeforeStart } from '../../session/anchor/start-decision';
import { liveStartProvider, type StartIntent } from '../../session/anchor/start-live';
import { showLiveAnchorStartBannedDialog } from '../notices/start-banned-dialog';

/** A decision may be out of date by the time it reaches the service; the anchor is asked once more, and no third time. */
const MOST_STARTS = 2;

export async function startLive(screen: ScreenContext, category: number | null): Promise<void> {
  const { container } = screen;
  const start = container.handle(liveStartProvider);
  const { mode } = container.read(liveObsPrepublishControllerProvider);
  for (let starts = 0; starts < MOST_STARTS; starts++) {
    const intent = await decide(screen);
    // Whoever has gone on to another page meanwhile would be filmed without knowing.
    if (!intent || !screen.isOnTop) return;
    // The encoder's broadcast is over. Whoever wanted to go on with it didn't ask for the camera.
    if (mode === 'obs' && container.read(liveObsPrepublishControllerProvider).mode !== mode) return;
    if ((await start.begin(intent, category)) !== 'askAgain' || !screen.isShown) return;
  }
}

/** Null when the anchor wants nothing of it, or may not. */
async function decide(screen: ScreenContext): Promise<StartIntent | null> {
  const { container } = screen;
  const own = container.handle(ownBroadcastProvider);
  await container.handle(handoverProvider).letGo();
  if (!(await own.readAgain())) own.offer();
  if (!screen.isOnTop) return null;
  const room = container.read(roomProvider);
  switch (questionBeforeStart(room)) {
    case 'banned':
      await showLiveAnchorStartBannedDialog(screen, room.ownRoom?.banPromptDto ?? null);
      return null;
    case 'resume': {
      const goesOn = await askToResume(screen);
      return goesOn === undefined ? null : goesOn ? 'continueLive' : 'restart';
    }
    case 'takeOver':
      // What runs may be this phone's own: the same start given again tells, and ends nothing.
      if (container.handle(liveRecordRuntimeRepositoryV2Provider).isStartUnanswered) return 'new';
      return (await askToTakeOver(screen)) ? 'takeOver' : null;
    case 'nothing':
      return 'new';
  }
}

const askToResume = (screen: ScreenContext) =>
  MvDialog.show(screen, pick('直播意外中断，是否继续直播', 'Live was interrupted. Continue streaming?'), {
    variant: 'gradient',
    message: pick(
      '5分钟内继续直播将延续上一场统计；取消后当前直播仍会等待恢复。',
      'Continuing within 5 minutes keeps the current live statistics. Canceling leaves the live waiting for recovery.',
    ),
    cancelText: pick('重新开播', 'Restart Live'),
    confirmText: pick('继续直播', 'Continue Live'),
    onCancel: (dialog) => dialog.close(false),
  });

const askToTakeOver = (screen: ScreenContext) =>
  MvDialog.show(screen, pick('接管当前直播', 'Take Over Current Live'), {
    variant: 'gradient',
    message: pick(
      '当前账号正在另一台设备直播。确认后本设备将开始推流，另一台设备会退出直播但不会下播，观众将继续在同一直播间观看。',
      'This account is already live on another device. After confirmation, this device will start streaming, the other device will exit without ending the live, and viewers will keep watching in the same room.',
    ),
    confirmText: pick('接管直播', 'Take Over'),
  });

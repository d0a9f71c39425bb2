/*
 * Puts together the tools an anchor has while live and hands them to the shared tool sheet. Those
 * that need the phone's camera are wrapped in a check of the broadcasting mode; the others run in
 * any mode. Tools that open something use the page given to `run`, while flip and mirror act
 * through the container and need no page.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { shareLiveRoomToWechat } from '../../chat/sharing/share-live-room-to-wechat';
import { liveEngineSessionProvider } from '../../media/presentation/anchor/live-engine-session';
import { roomProvider } from '../../room/state/room';
import { anchorRoomConfigProvider } from '../../session/anchor/anchor-room-config';
import { liveObsPrepublishControllerProvider } from '../../session/anchor/encoder';
import { showLivePaidSettingsSheet } from '../../tickets/presentation/settings/live-streaming-paid-settings-sheet';
import { showLiveBeforeSettingsDialog } from './anchor-settings-sheet';
import { openBeautySheet } from './beauty-sheet';
import { type RoomTool, showRoomTools } from './room-tools-sheet';
import { chooseVideoQuality } from './video-quality-sheet';

/** An encoder has its own camera, and this phone nothing to say to it. */
const onlyWithCamera =
  (run: RoomTool['run']): RoomTool['run'] =>
  (page) => {
    // Read at the tap and not when the list is built, so a mode that changes while the sheet is
    // open still counts. Only 'mobile' lets the tool run; any other mode ends in the toast.
    const { mode } = page.container.read(liveObsPrepublishControllerProvider);
    if (mode === 'mobile') return run(page);
    MvToast.show(page, pick('OBS 模式暂不支持此功能', 'This feature is not available in OBS mode'));
  };

/** What an anchor can do while live. */
export function showLiveMoreSheet(screen: ScreenContext): Promise<unknown> {
  const { container } = screen;
  const config = container.handle(anchorRoomConfigProvider);
  return showRoomTools(screen, [
    {
      icon: AppSvgIcon.beautyFilter,
      label: pick('美颜', 'Beauty'),
      run: onlyWithCamera((page) => void openBeautySheet(page)),
    },
    {
      icon: AppSvgIcon.flip,
      label: pick('翻转', 'Flip'),
      run: onlyWithCamera(() => void container.handle(liveEngineSessionProvider).switchCamera()),
    },
    {
      icon: AppSvgIcon.icShare,
      label: pick('转发', 'Share'),
      run: (page) => void shareLiveRoomToWechat(page),
    },
    {
      icon: AppSvgIcon.icMirror,
      label: pick('镜像', 'Mirror'),
      run: onlyWithCamera(() => void config.toggleMirror()),
    },
    {
      icon: AppSvgIcon.livePaid,
      label: pick('付费设置', 'Paid settings'),
      // The visit is looked up at the tap and may be null by then; the paid settings still open,
      // with an empty room id.
      run: (page) => void showLivePaidSettingsSheet(page, container.read(roomProvider).visit?.roomId ?? ''),
    },
    {
      icon: AppSvgIcon.icHd,
      label: pick('清晰度', 'Quality'),
      run: onlyWithCamera((page) => void chooseVideoQuality(page)),
    },
    {
      icon: AppSvgIcon.liveSetup,
      label: pick('设置', 'Settings'),
      run: (page) => void showLiveBeforeSettingsDialog(page),
    },
  ]);
}

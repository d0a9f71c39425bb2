/*
 * Puts together what a viewer can do besides chatting, and hands it to the tools sheet as a list:
 * share, mini player where it is possible, settings. What is possible is read once when the sheet
 * opens, so an open sheet keeps its entries.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { shareLiveRoomToWechat } from '../../../chat/sharing/share-live-room-to-wechat';
import { isInRoom } from '../../../room/domain/room-stages';
import { roomProvider } from '../../../room/state/room';
import { viewerPictureProvider } from '../../../session/picture/viewer-picture';
import { type RoomTool, showRoomTools } from '../../anchor-sheets/room-tools-sheet';
import { smallWindowProvider } from '../../small-window/small-window';
import { showLiveAudienceGiftDisplaySettingsDialog } from './live-audience-settings-sheet';

/** What else a viewer can do in a room. */
export function showLiveAudienceMoreSheet(screen: ScreenContext): Promise<unknown> {
  const { container } = screen;
  // Both are needed: a stage that counts as being in the room, and a picture to go on showing. If
  // one is missing, the entry is left out, not greyed.
  const canMinimise =
    isInRoom(container.read(roomProvider).stage) && container.read(viewerPictureProvider) !== null;
  const minimise: RoomTool = {
    icon: AppSvgIcon.icMiniPlayer,
    label: pick('小窗播放', 'Mini player'),
    run: () => void container.handle(smallWindowProvider).minimise(),
  };
  return showRoomTools(screen, [
    {
      icon: AppSvgIcon.icShare,
      label: pick('转发', 'Share'),
      run: (page) => void shareLiveRoomToWechat(page),
    },
    ...(canMinimise ? [minimise] : []),
    {
      icon: AppSvgIcon.liveSetup,
      label: pick('设置', 'settings'),
      run: (page) => void showLiveAudienceGiftDisplaySettingsDialog(page),
    },
  ]);
}

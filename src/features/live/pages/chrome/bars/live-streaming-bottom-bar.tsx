/*
 * Fills the bottom bar with a single extra button, which opens the sheet of further live actions
 * on the current screen; the input itself comes from the shared bar around it.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { showLiveMoreSheet } from '../../anchor-sheets/live-more-sheet';
import { LiveRoomBottomBar } from '../composer/live-room-bottom-bar';
import { RoomBarButton } from './room-bar-button';

export function LiveStreamingBottomBar() {
  const screen = useScreen();
  return (
    <LiveRoomBottomBar>
      <RoomBarButton
        icon={MvSvgIcon.more}
        label={pick('更多', 'More')}
        onTap={() => void showLiveMoreSheet(screen)}
      />
    </LiveRoomBottomBar>
  );
}

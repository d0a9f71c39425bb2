/*
 * Fills a viewer's bottom bar: the shared input bar gets a gift button and a round button that
 * opens the sheet of further actions on the current screen. Nothing waits for that sheet's
 * promise, hence the void.
 */
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { LiveGiftButton } from '../../../gifts/presentation/sheet/live-gift-button';
import { LiveRoomBottomBar } from '../composer/live-room-bottom-bar';
import { showLiveAudienceMoreSheet } from './live-audience-more-sheet';
import { RoomBarButton } from './room-bar-button';

export function AudienceBottomBar() {
  const screen = useScreen();
  return (
    <LiveRoomBottomBar>
      <LiveGiftButton />
      <RoomBarButton
        icon={MvSvgIcon.more}
        label={pick('更多', 'More')}
        onTap={() => void showLiveAudienceMoreSheet(screen)}
      />
    </LiveRoomBottomBar>
  );
}

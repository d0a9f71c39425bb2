/*
 * Shows the sound mode and the gift effect switches together in one titled bottom sheet. The gift
 * settings are watched within the visit and handed down; a flipped switch comes back as a whole
 * settings object, which goes on to the room config. The component holds no copy, so the switches
 * show what the watched provider says. The sound row gets no props, as it reads its own provider.
 */
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { liveAnchorGiftPlaybackSettingsProvider } from '../../gifts/presentation/settings/gift-display-settings';
import { useInVisit } from '../../room/visit/use-visit';
import { anchorRoomConfigProvider } from '../../session/anchor/anchor-room-config';
import { GiftEffectRows } from './gift-effect-rows';
import { LiveRoomSettingsSheetScrollBody } from './settings-sheet-parts';
import { LiveSoundSettingsRow } from './sound-mode-row';

/** How the anchor's own room sounds and what it shows, before going live and during it. Each switch counts at once. */
export const showLiveBeforeSettingsDialog = (screen: ScreenContext) =>
  MvBottomSheet.show(screen, <AnchorSettings />, { title: pick('直播设置', 'Live settings') });

function AnchorSettings() {
  const container = useContainer();
  // The whole state is taken, since the rows build the next settings by copying this object.
  const settings = useInVisit(liveAnchorGiftPlaybackSettingsProvider, (state) => state);
  return (
    <LiveRoomSettingsSheetScrollBody>
      <LiveSoundSettingsRow />
      <GiftEffectRows
        settings={settings}
        onChanged={(next) => void container.handle(anchorRoomConfigProvider).updateGiftPlayback(next)}
      />
    </LiveRoomSettingsSheetScrollBody>
  );
}

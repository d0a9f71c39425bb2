/*
 * Shows a viewer's live settings in a bottom sheet. The sheet keeps no state of its own: it draws
 * what the settings provider holds, and a change goes to the provider as a whole settings object,
 * from where it comes back to the rows.
 */
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { liveAudienceGiftDisplaySettingsProvider } from '../../../gifts/presentation/settings/gift-display-settings';
import { useInVisit } from '../../../room/visit/use-visit';
import { GiftEffectRows } from '../../anchor-sheets/gift-effect-rows';
import {
  LiveRoomSettingsSection,
  LiveRoomSettingsSheetScrollBody,
  LiveRoomSettingsSwitchRow,
} from '../../anchor-sheets/settings-sheet-parts';

/** What a viewer sees and hears of gifts, and whether the room goes on beside other apps. Each switch counts at once. */
export const showLiveAudienceGiftDisplaySettingsDialog = (screen: ScreenContext) =>
  MvBottomSheet.show(screen, <AudienceSettings />, { title: pick('直播设置', 'Live settings') });

function AudienceSettings() {
  const container = useContainer();
  // Watched inside the sheet rather than passed in, so an open sheet follows the provider.
  const settings = useInVisit(liveAudienceGiftDisplaySettingsProvider, (state) => state);
  // Takes the full settings, not a patch: a caller spreads the old ones and replaces one field, or
  // the others would be lost. The promise isn't awaited.
  const change = (next: typeof settings) =>
    void container.handle(liveAudienceGiftDisplaySettingsProvider).change(next);
  return (
    <LiveRoomSettingsSheetScrollBody>
      <LiveRoomSettingsSection title={pick('后台播放设置', 'Background playback')}>
        <LiveRoomSettingsSwitchRow
          label={pick('退出应用后自动打开小窗播放直播', 'Auto open mini player after leaving the app')}
          value={settings.autoMiniPlayerOnBackground}
          onChanged={(isOn) => change({ ...settings, autoMiniPlayerOnBackground: isOn })}
        />
      </LiveRoomSettingsSection>
      <GiftEffectRows settings={settings} onChanged={change} />
    </LiveRoomSettingsSheetScrollBody>
  );
}

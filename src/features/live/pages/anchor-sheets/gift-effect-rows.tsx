/*
 * Draws the gift and arrival settings as switches in two sections. It holds no state: each flip
 * hands a complete new settings object to the caller.
 */
import { pick } from '@/core/l10n/pick';
import type { LiveAnchorGiftPlaybackSettings } from '../../gifts/domain/gift-display-settings';
import { LiveRoomSettingsSection, LiveRoomSettingsSwitchRow } from './settings-sheet-parts';

/**
 * Generic, so that a caller with a wider settings type gets that same type back, with the fields
 * that have no switch here.
 */
export interface GiftEffectRowsProps<S extends LiveAnchorGiftPlaybackSettings> {
  readonly settings: S;
  readonly onChanged: (settings: S) => void;
}

/** What is shown and heard of gifts and arrivals: the settings say what is off, the switches what is on. */
export function GiftEffectRows<S extends LiveAnchorGiftPlaybackSettings>({
  settings,
  onChanged,
}: GiftEffectRowsProps<S>) {
  // The value is negated in both directions: `disableSound: true` shows the switch off, and
  // turning it on hands over `disableSound: false`. The spread keeps the other fields as they
  // were.
  const row = (key: keyof LiveAnchorGiftPlaybackSettings, label: string) => (
    <LiveRoomSettingsSwitchRow
      label={label}
      value={!settings[key]}
      onChanged={(isOn) => onChanged({ ...settings, [key]: !isOn })}
    />
  );
  return (
    <>
      <LiveRoomSettingsSection title={pick('礼物特效设置', 'Gift effect settings')}>
        {row('disableEffects', pick('直播间展示礼物特效', 'Show gift effects in live room'))}
        {row('disableSound', pick('直播间播放礼物声音', 'Play gift effect sound in live room'))}
        {row('disableBubbles', pick('直播间展示送礼连击效果', 'Show gift combo effects in live room'))}
      </LiveRoomSettingsSection>
      <LiveRoomSettingsSection title={pick('直播间特效设置', 'Live room effect settings')}>
        {row('disableMemberEnterEffects', pick('直播间进场特效', 'Live room entry effects'))}
      </LiveRoomSettingsSection>
    </>
  );
}

import type { JsonObject } from '@/core/json/json-object';
import type { RecordReader } from '@/core/json/record';
import { Controller, provide, provideController } from '@/core/state/provider';
import { storageServiceProvider } from '@/core/storage/storage-service';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { sessionRoleOf } from '../../../room/domain/room-facts';
import { roomProvider } from '../../../room/state/room';
import {
  LiveAnchorGiftPlaybackSettings,
  LiveAudienceGiftDisplaySettings,
} from '../../domain/gift-display-settings';

/** A user's choices. Each visit begins with what is stored, so that a change that couldn't be stored ends with it. */
class GiftSettings<S extends object> extends Controller<S> {
  private key: string | null = null;

  constructor(
    private readonly prefix: string,
    private readonly reader: RecordReader<S>,
  ) {
    super();
  }

  protected override build(): S {
    const userId = this.ref.watch(currentUserIdProvider)?.trim();
    this.key = userId ? this.prefix + userId : null;
    const stored = this.key && this.storage.getObject(this.key, this.reader.fromJson);
    return stored || this.reader.fromJson({});
  }

  /** Counts at once; a guest's until the visit is over. */
  async change(settings: S): Promise<void> {
    this.state = settings;
    if (this.key) await this.storage.setObject(this.key, settings, (all) => ({ ...all }) as JsonObject);
  }

  private get storage() {
    return this.ref.container.read(storageServiceProvider);
  }
}

export const liveAnchorGiftPlaybackSettingsProvider = provideController(
  'liveAnchorGiftPlaybackSettings',
  () => new GiftSettings('live_anchor_gift_playback_', LiveAnchorGiftPlaybackSettings),
  { keep: 'visit' },
);

export const liveAudienceGiftDisplaySettingsProvider = provideController(
  'liveAudienceGiftDisplaySettings',
  () => new GiftSettings('live_audience_gift_display_', LiveAudienceGiftDisplaySettings),
  { keep: 'visit' },
);

/** The choices that count in the visited room: a viewer's there, the anchor's everywhere else. */
export const giftDisplayProvider = provide<LiveAnchorGiftPlaybackSettings>(
  'giftDisplay',
  (ref) =>
    ref.watch(roomProvider, sessionRoleOf) === 'audienceViewing'
      ? ref.watch(liveAudienceGiftDisplaySettingsProvider)
      : ref.watch(liveAnchorGiftPlaybackSettingsProvider),
  { keep: 'visit' },
);

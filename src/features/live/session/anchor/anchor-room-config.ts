/*
 * Keeps the anchor's gift, mirror and beauty settings together as one encoded string, stored under
 * a key per user. `applyFromRaw` merges the service's copy with the phone's and hands the result
 * to the gift, camera and beauty controllers, but only until the anchor has changed something
 * here. Each change goes to its controller first and is stored afterwards, because `persist`
 * collects what the controllers hold at that moment. The mirrors live in `cameraMirror`, from
 * which `AnchorCamera` has them restored after each opening of the camera.
 */
import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import { hasSameContent } from '@/core/state/same-content';
import { storageServiceProvider } from '@/core/storage/storage-service';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { liveAnchorGiftPlaybackSettingsProvider } from '../../gifts/presentation/settings/gift-display-settings';
import {
  type AnchorPicture,
  liveEngineSessionProvider,
} from '../../media/presentation/anchor/live-engine-session';
import { liveTencentBeautyControllerProvider } from '../../media/presentation/beauty/live-tencent-beauty-controller';
import {
  hasPersistedBeautyPreferences,
  type LiveRoomAnchorConfig,
  LiveRoomAnchorConfigCodec,
  mergeBeautyFallback,
} from '../../room/domain/live-room-anchor-config';

type GiftPlayback = LiveRoomAnchorConfig['giftPlayback'];

const mirrorsOf = ({ frontMirror, backMirror }: AnchorPicture): LiveRoomAnchorConfig['cameraMirror'] => ({
  frontEnabled: frontMirror,
  backEnabled: backMirror,
});

/** How the anchor has set beauty, mirrors and gifts: kept on the phone, and put in place again before each broadcast. */
export const anchorRoomConfigProvider = provide(
  'anchorRoomConfig',
  (ref) => {
    const userId = ref.container.read(currentUserIdProvider)?.trim();
    // A missing or blank id gives null: settings then work for this visit, but are neither read
    // from the phone nor written to it.
    const key = userId ? `live_anchor_room_config_v2_${userId}` : null;
    const storage = ref.handle(storageServiceProvider);
    const gifts = ref.handle(liveAnchorGiftPlaybackSettingsProvider);
    const engine = ref.handle(liveEngineSessionProvider);
    const beauty = ref.handle(liveTencentBeautyControllerProvider);
    /** The engine forgets them whenever the camera closes. */
    let cameraMirror = mirrorsOf(engine.state);
    /** From then on the service's word is the older one. */
    let isChosen = false;

    // The mirrors come from the variable and not from the engine, whose own may have been reset by
    // a closed camera.
    const current = (): LiveRoomAnchorConfig => {
      const { enabled, selectedEffectId, selectedFilterId, selectedGroup, touchedIds, values, updatedAtMs } =
        beauty.state;
      const touched = [...touchedIds];
      return {
        giftPlayback: gifts.state,
        cameraMirror,
        beauty: {
          enabled,
          selectedEffectId,
          selectedFilterId,
          selectedGroup,
          touchedIds: touched,
          values,
          updatedAtMs,
        },
      };
    };

    const persist = async () => {
      // Set before the key is looked at and before the write, so that a choice counts even where
      // it can't be stored.
      isChosen = true;
      if (!key) return;
      try {
        await storage.setString(key, LiveRoomAnchorConfigCodec.encode(current()));
      } catch (error) {
        Log.w('[LiveAnchorRoomConfig] 本机偏好写入失败', error);
      }
    };

    const restoreMirrors = async () => {
      const { frontEnabled, backEnabled } = cameraMirror;
      if (hasSameContent(mirrorsOf(engine.state), cameraMirror)) return;
      await engine
        .setCameraMirrorPreferences(frontEnabled, backEnabled)
        .catch((error) => Log.w('[LiveAnchorRoomConfig] 回填镜像失败', error));
    };

    return {
      persist,

      async updateGiftPlayback(settings: GiftPlayback): Promise<void> {
        // If this rejects, nothing is stored and the service's settings may still be applied.
        await gifts.change(settings);
        await persist();
      },

      async toggleMirror(): Promise<void> {
        const { isFrontCamera, frontMirror, backMirror } = engine.state;
        // Turns over only the camera in use: with the front camera and `frontMirror` true it
        // passes false.
        await engine.setMirrorEnabled(!(isFrontCamera ? frontMirror : backMirror));
        // Read back from the engine, so that what is stored is what the engine took.
        cameraMirror = mirrorsOf(engine.state);
        await persist();
      },

      restoreMirrors,

      /** `raw`: as the service keeps it with the room. Beauty that it knows nothing of comes from the phone. */
      async applyFromRaw(raw: string | null): Promise<void> {
        if (isChosen) return;
        const stored = key && storage.getString(key);
        const local = stored ? LiveRoomAnchorConfigCodec.decode(stored) : null;
        // With nothing on either side, the controllers keep what they have.
        if (!raw?.trim() && !local) return;
        // Without the service's copy the phone's serves as both sides of the merge. The cast holds
        // because the line above has returned where both are missing.
        const remote = raw?.trim() ? LiveRoomAnchorConfigCodec.decode(raw) : (local as LiveRoomAnchorConfig);
        const config = mergeBeautyFallback(local, remote);
        await gifts.change(config.giftPlayback);
        // The visit may have ended during the wait, so this is asked again after each step that
        // touches a controller still to come.
        if (!ref.isCurrent) return;
        // Must come before `restoreMirrors`, which reads it. It also stays for the next opening if
        // the engine refuses it now.
        cameraMirror = config.cameraMirror;
        await restoreMirrors();
        if (!ref.isCurrent || !hasPersistedBeautyPreferences(config)) return;
        await beauty.restorePersistedConfig(config.beauty);
        // Without it the engine would hear of nothing before the anchor opens the panel. It may take its time.
        if (config.beauty.enabled && !beauty.state.ready)
          beauty.prepare().catch((error) => Log.w('[LiveAnchorRoomConfig] 美颜预热失败', error));
      },
    };
  },
  { keep: 'visit' },
);

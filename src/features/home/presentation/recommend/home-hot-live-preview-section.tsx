/*
 * Shows a small grid of live rooms under a header whose action calls the parent's onAll. A
 * skeleton stands in while the list loads. A failed list keeps the header and offers a retry in
 * place of the grid, and a tap on a room enters it from the current screen.
 */
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { HotLiveRoomGrid } from '@/shared/content-cards/hot-live-room-grid';
import { enterLiveRoom } from '@/shared/live/enter-live-room';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { HomeHotLivePreviewSectionSkeleton } from '../home-skeletons';
import { useLiveTypes } from '../live/home-live-tab-controller';
import styles from './home-hot-live-preview-section.module.css';
import { homeHotLivePreviewProvider } from './home-previews';
import { HomeSectionHeader } from './home-section-header';

/** The hottest live rooms. */
export function HomeHotLivePreviewSection({ onAll }: { readonly onAll: () => void }) {
  const screen = useScreen();
  const { status, items: rooms } = useWatch(homeHotLivePreviewProvider);
  const section = useHandle(homeHotLivePreviewProvider);
  const typeOf = useLiveTypes();
  // The early returns come after all the hooks, because React needs the same hooks in the same
  // order at each render.
  if (status === 'loading') return <HomeHotLivePreviewSectionSkeleton />;
  // Only a ready list may remove the section, header included. A failed one can be empty too, and
  // hiding it would take the retry away.
  if (status === 'ready' && rooms.length === 0) return null;
  return (
    <section>
      <HomeSectionHeader
        title={pick('热门直播', 'Hot Live')}
        actionText={pick('全部', 'All')}
        onAction={onAll}
      />
      {status === 'failed' ? (
        <div className={styles.failed}>
          <MvStateView state="error" size="compact" onAction={() => void section.load(true)} />
        </div>
      ) : (
        <div className={styles.rooms}>
          <HotLiveRoomGrid
            rooms={rooms}
            typeOf={typeOf}
            onRoomTap={(room) => void enterLiveRoom(screen, room)}
          />
        </div>
      )}
    </section>
  );
}

/*
 * Shows the lessons as pages to flick through, with the film on a surface of its own beneath them.
 * The controller holds the state: the page turns its index and list into pager pages, tells it
 * when another screen lies on top, and shows a toast when it reports an end. The way out is a push
 * of the unlock page, which covers this one instead of replacing it.
 */
import { useEffect, useState } from 'react';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useCovered, useScreen } from '@/router/use-screen';
import { MediaSlot } from '@/shared/media/surfaces/media-slot';
import { useSurface } from '@/shared/media/surfaces/use-surface';
import { VodCorePlayerWidget } from '@/shared/media/vod/vod-core-player-widget';
import { YouthModePasswordUnlockRoute } from '@/shared/routes/youth-mode-routes';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { FlickPage, FlickPager } from '@/uikit/pager/flick-pager';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { YouthEducationAdjacentPreview } from './youth-education-adjacent-preview';
import {
  type YouthEducationPlayer,
  youthEducationPlayerControllerProvider,
} from './youth-education-player-controller';
import styles from './youth-education-player-page.module.css';
import { YouthEducationPlayerSurface } from './youth-education-player-surface';

/** All that youth mode lets be seen: lessons, and the way to the guardian's password. */
export function YouthEducationPlayerPage({ params: { videoId } }: PageProps<{ videoId: string }>) {
  const screen = useScreen();
  // Made once and kept for the life of the component, so redrawing does not ask for another
  // player.
  const [player] = useState(() => youthEducationPlayerControllerProvider(videoId));
  const controller = useHandle(player);
  // Watches single fields, as the page itself needs neither the phase nor the playing flag; the
  // surface below reads those.
  const at = useWatch(player, ({ currentIndex }) => currentIndex);
  const videos = useWatch(player, (state) => state.videos);
  const pictures = useSurface(() => <Picture player={player} />);

  const isCovered = useCovered();
  // Coming back from the unlock page without a password passes false here, and a film that had
  // been playing goes on.
  useEffect(() => controller.cover(isCovered), [controller, isCovered]);

  // The effect returns what listen returns, so that the listener goes with the page.
  useEffect(
    () =>
      controller.ends.listen((way) =>
        MvToast.show(
          screen,
          way < 0
            ? pick('已经是上一条', 'This is the first video')
            : pick('已经是下一条', 'This is the last video'),
        ),
      ),
    [controller, screen],
  );
  return (
    <div className={styles.page} data-mv-theme="dark">
      <MediaSlot surface={pictures} className={styles.pictures} />
      <FlickPager
        pages={controller.pages}
        at={at}
        count={Math.max(1, videos.length)}
        page={(index) => {
          const video = videos[index];
          // Before the list is known there is one page and videos[0] is undefined; it still gets
          // the surface, which shows loading or failure. With the index at 1, pages 0 and 2 get
          // previews.
          return index === at || !video ? (
            <YouthEducationPlayerSurface player={player} />
          ) : (
            <YouthEducationAdjacentPreview video={video} />
          );
        }}
      />
      <MvTapSurface
        className={styles.exit}
        onTap={() => void screen.push(YouthModePasswordUnlockRoute.to({}))}
      >
        {pick('退出青少年模式', 'Exit Youth Mode')}
      </MvTapSurface>
    </div>
  );
}

/** The film itself lies beneath the page, and goes where its lesson goes. */
function Picture({ player }: { readonly player: YouthEducationPlayer }) {
  const { pages } = useHandle(player);
  // The film is tied to the page of the current lesson and the pager's position, so it moves with
  // the finger and changes place when the index does.
  const at = useWatch(player, ({ currentIndex }) => currentIndex);
  const token = useWatch(player, ({ viewToken }) => viewToken);
  const aspectRatio = useWatch(player, (state) => state.aspectRatio);
  return (
    <FlickPage position={pages.position} index={at}>
      <div className={styles.stage} style={{ aspectRatio: aspectRatio ?? undefined }}>
        <VodCorePlayerWidget controller={token} />
      </div>
    </FlickPage>
  );
}

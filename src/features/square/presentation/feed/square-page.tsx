/*
 * Shows the recommended and followed feeds as two tabs, with a button for a new post, and decides
 * when a tab is refreshed and when a guest is asked to log in. It does not call a feed itself: a
 * refresh is sent as a tab index through a provider, and the list with that index scrolls up and
 * reloads. A guest who reaches the second tab is moved back to the first before the login opens.
 */
import { useEffect, useRef } from 'react';
import { nextFrame } from '@/core/async/after-frame';
import { pick } from '@/core/l10n/pick';
import { useContainer, useListen } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { ensureCommunityLogin } from '@/shared/community/ensure-community-login';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import {
  squareBranchReselectRefreshProvider,
  squareSubTabReselectRefreshProvider,
} from '@/shared/shell/reselect-refresh';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvTabPages } from '@/uikit/pager/mv-tab-pages';
import { usePagerController } from '@/uikit/pager/use-pager-controller';
import { SquarePublishButton } from '../publish/square-publish-button';
import { startSquarePost } from '../publish/start-square-post';
import styles from './square-page.module.css';
import { SquarePostWaterfallFeedList } from './square-post-waterfall-feed-list';

/**
 * Must agree with the order of the tabs below and with `indexOf` in the feed list.
 */
const FOLLOWING = 1;

/** The square: what everybody posts, what those post whom the viewer follows, and the way to a post of one's own. */
export function SquarePage() {
  const screen = useScreen();
  const container = useContainer();
  const pages = usePagerController();
  const isAskingToLogIn = useRef(false);

  const refreshTab = (index: number) => container.handle(squareSubTabReselectRefreshProvider).bump(index);
  useListen(squareBranchReselectRefreshProvider, () => refreshTab(pages.index));

  useEffect(
    () =>
      pages.listen(async () => {
        const isGuest = container.read(currentUserIdProvider) === null;
        // Goes on only once the pager rests on the second tab. The ref is set before the first
        // wait, so notices that arrive during the way back or the login do not start a second one.
        if (pages.isIndexChanging || pages.index !== FOLLOWING || !isGuest || isAskingToLogIn.current) return;
        isAskingToLogIn.current = true;
        try {
          await pages.animateTo(0);
          await nextFrame();
          if (screen.isShown) await ensureCommunityLogin(screen);
        } finally {
          // Reset even when the login throws; otherwise the guest would not be asked again while
          // this page stays mounted.
          isAskingToLogIn.current = false;
        }
      }),
    [pages, container, screen],
  );

  const publish = async () => {
    if (!(await startSquarePost(screen)) || !screen.isShown) return;
    MvToast.show(screen, pick('发布成功🎉', 'Published 🎉'));
    if (pages.index !== 0) void pages.animateTo(0);
    // Sent whichever tab is open; the pager may still be on its way to the first, as its move is
    // not awaited.
    refreshTab(0);
  };

  return (
    <MvAppScaffold
      showAppBar={false}
      backgroundMode="threeColorsVariant1"
      backgroundColor="#f1f2f6"
      body={
        <MvTabPages
          controller={pages}
          headerClassName={styles.header}
          labelMode="animated"
          isScrollable
          tabs={[
            { label: pick('推荐', 'Recommend'), page: <SquarePostWaterfallFeedList type="recommend" /> },
            { label: pick('关注', 'Follow'), page: <SquarePostWaterfallFeedList type="following" /> },
          ]}
          onTap={(index, isReselected) => {
            if (isReselected) refreshTab(index);
          }}
          trailing={<SquarePublishButton label={pick('发动态', 'Post')} onPressed={publish} />}
        />
      }
    />
  );
}

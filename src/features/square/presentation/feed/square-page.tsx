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
import { MvTabBar } from '@/uikit/navigation/tab-bar/mv-tab-bar';
import { Pager } from '@/uikit/pager/pager';
import { usePagerController } from '@/uikit/pager/use-pager-controller';
import { SquarePublishButton } from '../publish/square-publish-button';
import { startSquarePost } from '../publish/start-square-post';
import styles from './square-page.module.css';
import { SquarePostWaterfallFeedList } from './square-post-waterfall-feed-list';

const feeds = ['recommend', 'following'] as const;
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
        if (pages.isIndexChanging || pages.index !== FOLLOWING || !isGuest || isAskingToLogIn.current) return;
        isAskingToLogIn.current = true;
        try {
          await pages.animateTo(0);
          await nextFrame();
          if (screen.isShown) await ensureCommunityLogin(screen);
        } finally {
          isAskingToLogIn.current = false;
        }
      }),
    [pages, container, screen],
  );

  const publish = async () => {
    if (!(await startSquarePost(screen)) || !screen.isShown) return;
    MvToast.show(screen, pick('发布成功🎉', 'Published 🎉'));
    if (pages.index !== 0) void pages.animateTo(0);
    refreshTab(0);
  };

  return (
    <MvAppScaffold
      showAppBar={false}
      backgroundMode="threeColorsVariant1"
      backgroundColor="#f1f2f6"
      body={
        <div className={styles.page}>
          <div className={styles.header}>
            <div className={styles.tabs}>
              <MvTabBar
                controller={pages}
                labelMode="animated"
                labels={[pick('推荐', 'Recommend'), pick('关注', 'Follow')]}
                isScrollable
                onTap={(index, isReselected) => {
                  if (isReselected) refreshTab(index);
                }}
              />
            </div>
            <SquarePublishButton label={pick('发动态', 'Post')} onPressed={publish} />
          </div>
          <div className={styles.feeds}>
            <Pager
              controller={pages}
              count={feeds.length}
              page={(index) => <SquarePostWaterfallFeedList type={feeds[index] ?? 'recommend'} />}
            />
          </div>
        </div>
      }
    />
  );
}

import { useEffect, useRef } from 'react';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import { provideAsyncFamily } from '@/core/state/provider';
import { useContainer, useHandle, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { communityCommentThreadControllerProvider } from '@/shared/community/comments/community-comment-thread-controller';
import { ensureCommunityLogin } from '@/shared/community/ensure-community-login';
import { seedAuthorFollows } from '@/shared/community/follows/community-author-follow-seeds';
import { LONG_AGO, nextMoment } from '@/shared/community/moments';
import { removeCommunityLikedPostLocally } from '@/shared/community/posts/community-liked-posts-local-controller';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import {
  communityPostRepositoryProvider,
  isPostGone,
} from '@/shared/community/posts/community-post-repository';
import { usePostReactions } from '@/shared/community/posts/use-post-reactions';
import { seedPostSnapshots } from '@/shared/community/reactions/community-target-snapshot-seeds';
import { type CommunityPostDetailExtra, SquareHomeRoute } from '@/shared/routes/square-routes';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { loadAhead } from '@/uikit/gestures/load-ahead';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvBackButton } from '@/uikit/navigation/back-button/mv-back-button';
import styles from './community-post-detail-page.module.css';
import { initialPostOf } from './initial-post';
import { openCommentComposer } from './open-comment-composer';
import { openCommunityPostDetailShareFlow } from './open-post-share-flow';
import { PostBodySection } from './post-body-section';
import { PostBottomBar } from './post-bottom-bar';
import { PostCommentSection } from './post-comment-section';
import { PostMediaSection } from './post-media-section';
import { PostTopBar } from './post-top-bar';

/** Closer to the end than this, more comments are asked for. */
const AHEAD_PX = 320;

/**
 * Read with each opening of the page, and anew for a guest who signs in there. What it says of the post goes to everybody
 * who shows it.
 */
const postDetailProvider = provideAsyncFamily('postDetailProvider', async (ref, postId: string) => {
  ref.watch(currentUserIdProvider);
  const { container } = ref;
  const asked = nextMoment();
  const post = await container.read(communityPostRepositoryProvider).fetchPostDetail(postId);
  if (ref.isCurrent) {
    seedPostSnapshots(container, [post], asked);
    seedAuthorFollows(container, [post], asked);
  }
  return post;
});

type Props = PageProps<{ postId: string; commentId?: string | undefined }, CommunityPostDetailExtra>;

/** One post with all that people say to it. */
export function CommunityPostDetailPage({ params: { postId, commentId }, extra }: Props) {
  const screen = useScreen();
  const container = useContainer();
  const { data, error } = useWatch(postDetailProvider(postId));
  const initial = initialPostOf(postId, extra);
  const post = data ?? initial;
  // This very page, whatever the user has opened over it while an answer was on its way.
  const leave = () => (screen.canPop ? screen.close() : screen.navigator.go(SquareHomeRoute.at()));

  const newest = useRef({ leave, hasPost: false });
  newest.current = { leave, hasPost: post !== null };
  useEffect(() => {
    if (error === undefined) return;
    // The user has been told. Without the network nobody knows whether the post is still there.
    if (isPostGone(error)) void removeCommunityLikedPostLocally(container, postId);
    if (!newest.current.hasPost) newest.current.leave();
  }, [error, container, postId]);

  if (!post)
    return (
      <div className={styles.page}>
        <div className={styles.back}>
          <MvBackButton onPressed={leave} />
        </div>
        <div className={styles.waiting}>{error === undefined && <MvLoadingIndicator />}</div>
      </div>
    );
  return (
    <Post post={post} isRead={data !== undefined} showsComments={Boolean(commentId?.trim())} leave={leave} />
  );
}

interface PostProps {
  readonly post: CommunityPost;
  readonly isRead: boolean;
  /** A link leads to what was said, not to the post. */
  readonly showsComments: boolean;
  readonly leave: () => void;
}

function Post({ post, isRead, showsComments, leave }: PostProps) {
  const screen = useScreen();
  const container = useContainer();
  const target = CommunityTarget.post(post.postId);
  const thread = useHandle(communityCommentThreadControllerProvider(target));
  // Not in an effect: until a slow phone has drawn all this, the comments have been asked for without it.
  thread.bindPageActorId(post.authorId);
  const reactions = usePostReactions(post);
  const isOwnPost = useWatch(
    currentUserIdProvider,
    (id) => id !== null && id.trim() === post.authorId.trim(),
  );
  const comments = useRef<HTMLDivElement>(null);

  // Until the post has been read, what the list knew of it will do.
  const first = useRef(post);
  useEffect(() => seedPostSnapshots(container, [first.current], LONG_AGO), [container]);

  const scrollToComments = () => comments.current?.scrollIntoView({ behavior: 'smooth', block: 'start' });
  const isComplete = useWatch(
    communityCommentThreadControllerProvider(target),
    ({ loading }) => loading !== 'first',
  );
  // What the link leads to is newer than a conversation that has been open for a while.
  useEffect(() => {
    if (showsComments && thread.state.loading === null) void thread.refresh({ keepExpanded: true });
  }, [showsComments, thread]);

  const isLed = useRef(false);
  useEffect(() => {
    if (!isRead || !isComplete || !showsComments || isLed.current) return;
    isLed.current = true;
    comments.current?.scrollIntoView();
  }, [isRead, isComplete, showsComments]);

  const follow = loadAhead(AHEAD_PX, () => thread.loadMore());
  const comment = async () => {
    if (!(await ensureCommunityLogin(screen))) return;
    thread.clearReplyTarget();
    // The newest comment is the first.
    if (await openCommentComposer(screen, target))
      comments.current?.scrollIntoView({ behavior: 'smooth', block: 'nearest' });
  };
  const share = () => void openCommunityPostDetailShareFlow(screen, post, { isOwnPost, leave });

  return (
    <div className={styles.page}>
      <PostTopBar post={post} isOwnPost={isOwnPost} onLeave={leave} onShare={share} />
      <MvScrollView className={styles.post} onScroll={follow}>
        <PostMediaSection key={post.postId} post={post} />
        <PostBodySection post={post} />
        <PostCommentSection
          ref={comments}
          post={post}
          commentTotal={reactions.commentTotal}
          isOwnPost={isOwnPost}
          onShare={share}
          onComment={comment}
        />
      </MvScrollView>
      <PostBottomBar reactions={reactions} onComment={comment} onCommentCountTap={scrollToComments} />
    </div>
  );
}

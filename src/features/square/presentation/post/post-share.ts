/*
 * Builds the card that stands for a post and uses it in two ways: sending it to a channel and
 * copying a web link. Both start from the same content, so the copied link is derived from the
 * very address that a shared card carries. Both use the same wording when the post can't be turned
 * into something to share.
 */
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import type { CommunityPost } from '@/shared/community/posts/community-post';
import { buildUri, parseUri } from '@/shared/navigation/protocol/uri';
import type { ShareContent } from '@/shared/share/share-content';
import { type ShareChannel, sharedShareServiceProvider } from '@/shared/share/share-coordinator';
import { shareLandingUriCodecProvider } from '@/shared/share/share-landing-uri-codec';
import { shareWords, truncateShareDescription } from '@/shared/share/share-words';
import { tellShare } from '@/shared/share/tell-share';
import { copyText } from '@/uikit/common/copy/copy-text';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { resolveImageUrl } from '@/uikit/foundation/config/mv-uikit-config';
import { communityPostDetailImageUrls, splitCommunityPostContent } from './post-layout';

/** A post as the card that it is shared as. */
export function resolveCommunityPostShareContent(post: CommunityPost): ShareContent {
  const { title, body } = splitCommunityPostContent(post.content);
  // The first non-empty value wins. Text of a single paragraph yields no title, so the author's
  // nickname heads the card and the text becomes its description.
  const heading =
    title || post.authorNickName.trim() || post.authorId.trim() || pick('墨凡动态', 'Morvane Post');
  const [picture] = communityPostDetailImageUrls(post);
  // Only an address with a scheme is kept below, so a post without pictures, or with an address
  // that is still relative, is shared without a thumbnail.
  const thumbnail = picture ? parseUri(resolveImageUrl(picture).trim()) : null;
  return {
    navigationUri: buildUri('mv', 'community', ['post', post.postId.trim()], null),
    title: heading,
    description: truncateShareDescription(body || post.content.trim() || heading),
    thumbnail: thumbnail?.scheme ? thumbnail : null,
  };
}

/**
 * A function rather than a constant, so that the language is picked when the message is needed.
 */
const incomplete = () =>
  pick('动态信息不完整，暂无法分享', 'Post information is incomplete and cannot be shared.');

/** Shares the post, and tells the user what has come of it. */
export async function shareCommunityPostToWechat(
  screen: ScreenContext,
  post: CommunityPost,
  channel: ShareChannel,
): Promise<void> {
  const outcome = await screen.container
    .read(sharedShareServiceProvider)
    .share(channel, resolveCommunityPostShareContent(post));
  // An invalid target gets the wording about the post; other outcomes take the common share
  // wording. The message isn't awaited, so the caller can finish before it does.
  void tellShare(screen, outcome, outcome === 'invalidTarget' ? incomplete() : shareWords(outcome));
}

/** Puts the address of the post's web page on the clipboard. */
export async function copyCommunityPostShareLink(screen: ScreenContext, post: CommunityPost): Promise<void> {
  const { navigationUri } = resolveCommunityPostShareContent(post);
  // The result has a uri only when the address could be turned into a web page; otherwise nothing
  // is copied and the error toast is shown.
  const page = screen.container.read(shareLandingUriCodecProvider).toLandingPage(navigationUri);
  if ('uri' in page) await copyText(screen, page.uri.text, pick('已复制', 'Copied'));
  else if (screen.isShown) MvToast.show(screen, incomplete(), { type: 'error' });
}

/** Names the cover of a post in one list, so that it flies from there into the post's page and back, and from no other. */
export const communityPostCoverHeroTag = (postId: string, scope: string) =>
  `community-post-cover-${scope}-${postId.trim()}`;

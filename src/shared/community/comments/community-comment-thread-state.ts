import type { CommunityTarget } from '@/core/network/api/community/community-target';
import type { CommunityComment } from './community-comment';

/** The replies under one comment. */
export interface ReplySection {
  /** The service's order; null until they have been read. */
  readonly replies: readonly CommunityComment[] | null;
  /** All are shown, not only the first. */
  readonly isExpanded: boolean;
  /** The last page that was read; 0 while they are to be read, or read again. */
  readonly page: number;
  readonly hasMore: boolean;
  readonly loading: 'first' | 'more' | null;
}

/** The comment that the composer answers. */
export interface CommunityCommentReplyTarget {
  readonly rootId: string;
  readonly parentId: string;
  /** "0" for a reply that doesn't name whom it answers. */
  readonly replyToActorId: string;
  readonly mentionActor: boolean;
  readonly replyToName: string;
  /** What is answered, in one line. */
  readonly previewText: string;
}

export interface CommunityCommentThreadState {
  readonly target: CommunityTarget;
  readonly comments: readonly CommunityComment[];
  /** By the id of the comment that they stand under. */
  readonly sections: ReadonlyMap<string, ReplySection>;
  /**
   * What is being read: the first page with nothing to show meanwhile, the first page behind comments that are shown,
   * or the next one.
   */
  readonly loading: 'first' | 'again' | 'more' | null;
  /** The last reading failed and there is nothing to show. */
  readonly hasError: boolean;
  readonly page: number;
  readonly hasMore: boolean;
  readonly isSubmitting: boolean;
  readonly likingCommentIds: ReadonlySet<string>;
  readonly deletingCommentIds: ReadonlySet<string>;
  /** None while the composer comments on the target itself. */
  readonly replyTarget: CommunityCommentReplyTarget | null;
}

export const newThread = (target: CommunityTarget): CommunityCommentThreadState => ({
  target,
  comments: [],
  sections: new Map(),
  loading: 'first',
  hasError: false,
  page: 0,
  hasMore: true,
  isSubmitting: false,
  likingCommentIds: new Set(),
  deletingCommentIds: new Set(),
  replyTarget: null,
});

const unread: ReplySection = { replies: null, isExpanded: false, page: 0, hasMore: false, loading: null };

export const sectionOf = ({ sections }: CommunityCommentThreadState, rootId: string): ReplySection =>
  sections.get(rootId) ?? unread;

export const isComposeTarget = ({ replyTarget }: CommunityCommentThreadState, commentId: string): boolean =>
  replyTarget !== null && replyTarget.parentId.trim() === commentId.trim();

/** The same state with one section changed. */
export function withSection(
  state: CommunityCommentThreadState,
  rootId: string,
  change: Partial<ReplySection>,
): CommunityCommentThreadState {
  const section = { ...sectionOf(state, rootId), ...change };
  return { ...state, sections: new Map(state.sections).set(rootId, section) };
}

/** The sections as they are shown, of which each is to be read again. */
export function toBeRead(
  sections: CommunityCommentThreadState['sections'],
  change: Partial<ReplySection> = {},
): CommunityCommentThreadState['sections'] {
  return new Map([...sections].map(([rootId, section]) => [rootId, { ...section, ...change, page: 0 }]));
}

/** What stands under the comments that were read anew. Where the number of replies has changed, they are to be read, too. */
export function sectionsUnder(
  comments: readonly CommunityComment[],
  { comments: before, sections }: CommunityCommentThreadState,
): CommunityCommentThreadState['sections'] {
  const counts = new Map(before.map(({ commentId, replyCount }) => [commentId, replyCount]));
  return new Map(
    comments.flatMap(({ commentId, replyCount }) => {
      const section = sections.get(commentId);
      if (!section) return [];
      return [[commentId, counts.get(commentId) === replyCount ? section : { ...section, page: 0 }]];
    }),
  );
}

/** The same state with a comment changed wherever it stands. */
export function withComment(
  state: CommunityCommentThreadState,
  commentId: string,
  change: Partial<CommunityComment>,
): CommunityCommentThreadState {
  const changed = (list: readonly CommunityComment[]) =>
    list.some((comment) => comment.commentId === commentId)
      ? list.map((comment) => (comment.commentId === commentId ? { ...comment, ...change } : comment))
      : list;
  const sections = [...state.sections].map(([rootId, section]): [string, ReplySection] => {
    const replies = section.replies && changed(section.replies);
    return [rootId, replies === section.replies ? section : { ...section, replies }];
  });
  return { ...state, comments: changed(state.comments), sections: new Map(sections) };
}

/** The same state without a comment, wherever it stands, and without what stands under it. */
export function withoutComment(
  state: CommunityCommentThreadState,
  commentId: string,
): CommunityCommentThreadState {
  const others = (list: readonly CommunityComment[]) =>
    list.filter((comment) => comment.commentId !== commentId);
  const sections = [...state.sections]
    .filter(([rootId]) => rootId !== commentId)
    .map(([rootId, section]): [string, ReplySection] => [
      rootId,
      { ...section, replies: section.replies && others(section.replies) },
    ]);
  return { ...state, comments: others(state.comments), sections: new Map(sections) };
}

export function withId(ids: ReadonlySet<string>, id: string): ReadonlySet<string> {
  return new Set(ids).add(id);
}

export function withoutId(ids: ReadonlySet<string>, id: string): ReadonlySet<string> {
  const next = new Set(ids);
  next.delete(id);
  return next;
}

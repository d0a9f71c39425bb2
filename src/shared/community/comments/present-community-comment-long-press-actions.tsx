/*
 * Opens a bottom sheet for a held comment, waits for the choice and carries it out. The ids of the
 * viewer, the comment's writer and the post's author decide what is offered; the deletion itself
 * is left to the caller's `onDelete`. Since the screen may go away during any wait, it is checked
 * again after the sheet, after the pause before reporting and after the question before deleting.
 */
import { sleep } from '@/core/async/sleep';
import { pick } from '@/core/l10n/pick';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { copyText } from '@/uikit/common/copy/copy-text';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg, type MvSvgIconSource } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { currentUserIdProvider } from '../../account/current-user-id';
import { hapticImpact } from '../../device/haptic-impact';
import { showCommunityUserReportSheet } from '../reports/show-community-user-report-sheet';
import type { CommunityComment } from './community-comment';
import styles from './present-community-comment-long-press-actions.module.css';

type Action = 'copy' | 'report' | 'delete';

/** The page beneath must have come to rest. */
const SHEET_CLOSES_MS = 200;

interface Options {
  /** Whoever wrote the post may delete what is said under it. */
  readonly postAuthorId?: string | null;
  /**
   * Called only after the viewer has confirmed. It is awaited, so a failure reaches whoever called
   * the presenter.
   */
  readonly onDelete: (comment: CommunityComment) => Promise<void>;
}

/** What can be done about a comment that is held; ends when the choice has been carried out. */
export async function presentCommunityCommentLongPressActions(
  screen: ScreenContext,
  comment: CommunityComment,
  { postAuthorId, onDelete }: Options,
): Promise<void> {
  // A blank id becomes null like a missing one. Otherwise a viewer without an id would match a
  // comment whose `actorId` is blank and be offered its deletion.
  const viewerId = screen.container.read(currentUserIdProvider)?.trim() || null;
  const isOwn = viewerId !== null && viewerId === comment.actorId.trim();
  const isOnOwnPost = viewerId !== null && viewerId === postAuthorId?.trim();
  hapticImpact(screen.container, 'medium');
  // The order here is the order in the sheet. Viewer 7 holding a comment by 9 under their own post
  // gets copy, report, delete; under somebody else's post, copy and report; on their own comment,
  // copy and delete.
  const actions: Action[] = ['copy'];
  if (!isOwn) actions.push('report');
  if (isOwn || isOnOwnPost) actions.push('delete');

  const action = await MvBottomSheet.show<Action>(screen, <Actions actions={actions} />, {
    title: pick('评论', 'Comment'),
    showHeader: false,
  });
  // Closing the sheet without a choice ends here.
  if (!action || !screen.isShown) return;
  if (action === 'copy') await copyText(screen, comment.content, pick('已复制', 'Copied'));
  else if (action === 'report') await report(screen, comment.commentId.trim());
  else if (await confirmDeletion(screen)) await onDelete(comment);
}

async function report(screen: ScreenContext, commentId: string): Promise<void> {
  // Without an id there is nothing to report, so no time is spent waiting either.
  if (!commentId) return;
  await sleep(SHEET_CLOSES_MS);
  if (screen.isShown) await showCommunityUserReportSheet(screen, CommunityTarget.comment(commentId));
}

async function confirmDeletion(screen: ScreenContext): Promise<boolean> {
  const message = pick('删除后将无法恢复，是否确认删除？', 'This cannot be undone. Delete this comment?');
  const isSure = await MvModal.showConfirm(screen, message, {
    preset: 'splitAction',
    title: pick('确认删除评论', 'Delete this comment?'),
  });
  // Only an explicit true counts as consent; any other result leaves the comment alone.
  return isSure === true && screen.isShown;
}

/**
 * Functions, so that `pick` chooses the language when the sheet is drawn and not once when the
 * module loads. The `Record` makes the compiler demand an entry for each new `Action`.
 */
const looks: Record<Action, () => readonly [MvSvgIconSource, string]> = {
  copy: () => [MvSvgIcon.copy, pick('复制', 'Copy')],
  report: () => [AppSvgIcon.icReport, pick('举报', 'Report')],
  delete: () => [AppSvgIcon.icDelete, pick('删除', 'Delete')],
};

function Actions({ actions }: { readonly actions: readonly Action[] }) {
  // Read inside the sheet, this is the sheet's own screen: closing it with an action hands that
  // action to the waiting `show`.
  const sheet = useScreen();
  return (
    <div className={styles.sheet}>
      <div className={styles.handle} />
      {actions.map((action) => {
        const [icon, label] = looks[action]();
        return (
          <MvTapSurface
            key={action}
            className={action === 'delete' ? `${styles.action} ${styles.danger}` : styles.action}
            onTap={() => sheet.close(action)}
          >
            <MvSvg icon={icon} size={24} color="currentColor" />
            {label}
          </MvTapSurface>
        );
      })}
    </div>
  );
}

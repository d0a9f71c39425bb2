/*
 * Opens a bottom sheet in which the user picks one scene, one or more reasons, and may add a text
 * and pictures. The sheet's state lives in CommunityUserReportSheet; the rows of choices hold none
 * and report taps back to it. Pictures are uploaded as they are added, so submitting sends just
 * their paths. Submitting checks scene, reasons and login in that order, creates the report,
 * closes the sheet and thanks the user on the page that is then shown.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import type { CommunityTarget } from '@/core/network/api/community/community-target';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvInput } from '@/uikit/form/input/mv-input';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { LineGlyph } from '@/uikit/paint/line-glyph';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { MvImageUploader } from '../../files/mv-image-uploader';
import { MvSelectableImageStrip } from '../../image-strip/mv-selectable-image-strip';
import { ensureCommunityLogin } from '../ensure-community-login';
import {
  type CommunityUserReportScene,
  type ReportChoice,
  type ReportReason,
  reasonChoices,
  reportOf,
  sceneChoices,
} from './community-report-choices';
import { communityReportRepositoryProvider } from './community-report-repository';
import styles from './show-community-user-report-sheet.module.css';

/**
 * Limits both the strip and addPicture. The strip keeps its add tile when full, so the check in
 * addPicture is what stops a fifth upload.
 */
const MOST_PICTURES = 4;
const MOST_LETTERS = 100;

/** Lets the user report anything of the community; `scene` is chosen already. Ends when the sheet is closed. */
export async function showCommunityUserReportSheet(
  screen: ScreenContext,
  target: CommunityTarget,
  scene: CommunityUserReportScene | null = null,
): Promise<void> {
  await MvBottomSheet.show(screen, <CommunityUserReportSheet target={target} initialScene={scene} />, {
    title: pick('举报', 'Report'),
    showHeader: false,
    maxHeightFactor: 0.92,
  });
}

interface SheetProps {
  readonly target: CommunityTarget;
  readonly initialScene: CommunityUserReportScene | null;
}

function CommunityUserReportSheet({ target, initialScene }: SheetProps) {
  const sheet = useScreen();
  // Null while nothing is chosen. The prop gives just the first value; tapping the chosen scene
  // again sets it back to null, which submit refuses.
  const [scene, setScene] = useState(initialScene);
  const [reasons, setReasons] = useState<ReadonlySet<ReportReason>>(new Set());
  // Made by a function so that one controller lasts as long as the sheet; a new one at a later
  // render would lose the typed text.
  const [description] = useState(() => new TextEditingController());
  // Uploaded paths in the order they were added. They are sent joined by commas, so two paths 'a'
  // and 'b' go out as 'a,b', and an empty list goes out as null.
  const [pictures, setPictures] = useState<readonly string[]>([]);

  const toggleReason = (reason: ReportReason) =>
    setReasons((chosen) => {
      // A copy, because React skips the render when it gets the same set back.
      const next = new Set(chosen);
      // Set.delete tells whether the reason was there: if it was, it is now gone and the tap is
      // done; if not, it is added.
      if (!next.delete(reason)) next.add(reason);
      return next;
    });

  const [isUploading, addPicture] = useOneAtATime(async () => {
    // Must come before the picker opens, or the user would choose and upload a picture that has no
    // place.
    if (pictures.length >= MOST_PICTURES) return;
    const path = await MvImageUploader.pickCropAndUpload(sheet, { galleryOnly: true, skipCrop: true });
    // No path, or a blank one, adds nothing. The path is appended to the list as it is now, not as
    // it was when the upload began, so a picture removed meanwhile doesn't come back.
    if (path?.trim()) setPictures((all) => [...all, path.trim()]);
  });

  const [isSubmitting, submit] = useOneAtATime(async () => {
    // The checks that need no network come first, and just the first thing lacking is told.
    if (!scene) return MvToast.show(sheet, pick('请选择举报场景', 'Please select a report scenario'));
    if (reasons.size === 0)
      return MvToast.show(sheet, pick('请选择举报理由', 'Please select a report reason'));
    // Everybody may open the sheet, but the service hears only who has a name.
    if (!(await ensureCommunityLogin(sheet))) return;
    // After a failure everything stays chosen, to be sent again.
    await sheet.container.read(communityReportRepositoryProvider).createReport({
      target,
      ...reportOf({ scene, reasons, description: description.text }),
      evidenceUrl: pictures.join(',') || null,
    });
    // The user may have closed the sheet while the report was under way; then there is nothing
    // left to close, and no toast is shown.
    if (!sheet.isShown) return;
    // The sheet can't carry the toast once it is closed, so it goes to the page that closing hands
    // back. Without such a page the success stays silent.
    const page = await sheet.closeAndGoOn();
    if (page)
      MvToast.show(page, pick('提交成功，感谢反馈', 'Submitted successfully. Thank you for your feedback'), {
        type: 'success',
      });
  });

  // The inert wrapper freezes the form while a report is being sent, so what is on view stays what
  // was sent. The button lies outside it and shows its own busy state.
  return (
    <div className={styles.sheet}>
      <div inert={isSubmitting}>
        <Title text={pick('举报场景', 'Report scenario')} hint={pick('(单选)', '(Single choice)')} />
        <Choices
          role="radio"
          choices={sceneChoices()}
          isChosen={(value) => value === scene}
          onTap={(value) => setScene(value === scene ? null : value)}
        />
        <Title text={pick('举报理由', 'Report reason')} hint={pick('(多选)', '(Multiple choice)')} />
        <Choices
          role="checkbox"
          choices={reasonChoices()}
          isChosen={(value) => reasons.has(value)}
          onTap={toggleReason}
        />
        <Title text={pick('详细描述', 'Details')} hint={pick('(选填)', '(Optional)')} />
        <MvInput
          controller={description}
          placeholder={pick('请输入...', 'Please enter...')}
          minLines={4}
          maxLines={5}
          maxLength={MOST_LETTERS}
          showBorder={false}
          fillColor="#f7f7f7"
          borderRadius={12}
          placeholderStyle={{ color: '#8d8d8d' }}
          counterStyle={{ color: '#8d8d8d' }}
        />
        <div className={isUploading ? `${styles.pictures} ${styles.uploading}` : styles.pictures}>
          <MvSelectableImageStrip
            images={pictures}
            maxCount={MOST_PICTURES}
            showAddTileWhenFull
            onAdd={addPicture}
            onRemove={(index) => setPictures((all) => all.filter((_, at) => at !== index))}
          />
        </div>
      </div>
      <MvTapSurface className={styles.submit} busy={isSubmitting} onTap={submit}>
        {isSubmitting ? pick('加载中...', 'Loading...') : pick('举报', 'Report')}
      </MvTapSurface>
    </div>
  );
}

function Title({ text, hint }: { readonly text: string; readonly hint: string }) {
  return (
    <h2 className={styles.title}>
      {text} <span className={styles.hint}>{hint}</span>
    </h2>
  );
}

interface ChoicesProps<T> {
  readonly role: 'radio' | 'checkbox';
  readonly choices: readonly ReportChoice<T>[];
  /**
   * Asked twice for a choice at every render, for aria-checked and for the mark, so it should be
   * quick and change nothing.
   */
  readonly isChosen: (value: T) => boolean;
  /**
   * Called for a chosen value too; whether that clears it is up to the parent.
   */
  readonly onTap: (value: T) => void;
}

/**
 * T is a string because the value also serves as the React key, so no value may occur twice in
 * choices.
 */
function Choices<T extends string>({ role, choices, isChosen, onTap }: ChoicesProps<T>) {
  return (
    <div className={styles.choices}>
      {choices.map(({ value, label }) => (
        <MvTapSurface
          key={value}
          role={role}
          aria-checked={isChosen(value)}
          className={styles.choice}
          onTap={() => onTap(value)}
        >
          <span className={styles.mark}>
            {isChosen(value) && <LineGlyph path="M12 52 40 78 88 24" strokeWidth={14} />}
          </span>
          <span>{label}</span>
        </MvTapSurface>
      ))}
    </div>
  );
}

/*
 * Lists the profile of the signed-in user as rows, each opening its own editor, and writes the
 * changes to the service in the background. An editor ends with a value, change puts it in a list
 * of pending changes and in a serial queue, and the rows draw the pending values over those of the
 * profile. Once a write is done its entry leaves the list, and the row shows the profile again:
 * the new value if the profile has it by then, the old one after a failure. The nickname is the
 * exception, with a page of its own.
 */
import { useRef, useState } from 'react';
import { clock } from '@/core/async/clock';
import { SerialQueue } from '@/core/async/serial-queue';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { formatAbsoluteDate } from '@/core/time/date-formats';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { CurrentUserProfile } from '@/shared/account/current-user-profile';
import { forOneUser } from '@/shared/account/for-one-user';
import { ForSignedIn } from '@/shared/account/for-signed-in';
import { MvImageUploader } from '@/shared/files/mv-image-uploader';
import type { ProfileChange } from '@/shared/ports/auth';
import { EditNicknameRoute } from '@/shared/routes/profile-routes';
import { MineActionTile } from '@/shared/scaffold/mine-action-tile';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvTileGroup } from '@/uikit/data-display/tile/mv-tile-group';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvDatePicker } from '@/uikit/form/date-picker/mv-date-picker';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { readBirthday } from '../../domain/birthday';
import { changeProfile } from './change-profile';
import { editSignature } from './edit-signature';
import { ProfileBackgroundThumbnail } from './profile-background-thumbnail';

/**
 * These are the values both of gender in the profile and of sex in a change. Any other value finds
 * no word below, and its row asks to be filled in.
 */
const [MALE, FEMALE] = [1, 2];
/** The size in which the profile shows its background, in pixels. */
const background = { maxWidth: 750, maxHeight: 736, cropAspectRatio: { ratioX: 375, ratioY: 368 } };

/** What others see of the user, row by row; a tap changes it. */
export function EditProfilePage() {
  const user = useWatch(currentUserProfileProvider);
  return (
    <MvAppScaffold title={pick('编辑资料', 'Edit Profile')}>
      <ForSignedIn invitation={pick('登录后编辑你的资料', 'Sign in to edit your profile')}>
        {user && <Rows user={user} />}
      </ForSignedIn>
    </MvAppScaffold>
  );
}

const Rows = forOneUser(function Rows({ user }: { readonly user: CurrentUserProfile }) {
  const screen = useScreen();
  // The editors of all rows share this one run, so that two pickers or dialogs aren't open
  // together. They don't wait for change, so a slow write doesn't keep the next row from being
  // edited.
  const [, run] = useOneAtATime((edit: () => Promise<unknown>) => edit());
  /** On their way to the service, one after the other. Their rows show them already, and the others can be changed. */
  const [changes, setChanges] = useState<readonly ProfileChange[]>([]);
  // Made once and kept in the state. A new queue with each render would let a later write overtake
  // an earlier one.
  const [writes] = useState(() => new SerialQueue());
  // Shows the newest change at once, writes it in its turn and takes it off the list whatever came
  // of it. Answers false when the write failed and also when it was skipped because the user had
  // changed.
  const change = async (newest: ProfileChange) => {
    setChanges((all) => [...all, newest]);
    // Somebody else may have signed in before its turn comes.
    const isMine = () => screen.container.read(currentUserIdProvider) === user.userId;
    // The check sits inside the queued function, so it runs when the turn comes and not when the
    // change is added. changeProfile answers false instead of throwing, so a failed write still
    // gets to the removal below.
    const isWritten = await writes.add(async () => isMine() && (await changeProfile(screen, newest)));
    // Compared by identity: if the same value is pending twice, only the entry of this call goes.
    setChanges((all) => all.filter((one) => one !== newest));
    return isWritten;
  };
  // Later entries win: { sex: 1 }, { birthDate }, { sex: 2 } merge into that birthDate with sex 2.
  // With nothing pending the result is an empty object.
  const wanted: ProfileChange = Object.assign({}, ...changes);
  // The defaults step in only for undefined. A pending empty signature stays empty, so a bio that
  // was just cleared doesn't show its old words while it is being written.
  const { sex: gender = user.gender, birthDate = user.birthDate, signature = user.signature } = wanted;
  /** Words that the service hasn't taken, to be gone on with. */
  const unsaved = useRef<string | null>(null);

  const editAvatar = async () => {
    const avatarUrl = await MvImageUploader.pickCropAndUpload(screen, {
      title: pick('我的头像', 'My Avatar'),
      cropAspectRatio: { ratioX: 1, ratioY: 1 },
    });
    // No URL means that there is nothing to write. The upload can also outlast the page, and then
    // the picture isn't put on the profile.
    if (avatarUrl && screen.isShown) void change({ avatarUrl });
  };
  const editBackground = async () => {
    const backgroundPic = await MvImageUploader.pickCropAndUpload(screen, {
      title: pick('背景图', 'Background'),
      galleryOnly: true,
      ...background,
    });
    if (backgroundPic && screen.isShown) void change({ backgroundPic });
  };
  const editGender = async () => {
    const sex = await MvModal.showSelection<number | undefined>(screen, pick('性别', 'Gender'), [
      { label: pick('男', 'Male'), value: MALE },
      { label: pick('女', 'Female'), value: FEMALE },
      { label: pick('取消', 'Cancel'), value: undefined },
    ]);
    // Cancel gives undefined. The comparison is with the gender on show, pending or saved, so
    // choosing the same one again sends nothing.
    if (sex !== undefined && sex !== gender) void change({ sex });
  };
  const editBirthday = async () => {
    // One moment serves both as the last day and as the first suggestion for a user without a
    // readable birthday, so the suggestion can't lie past the end of the range.
    const today = new Date(clock.now());
    const day = await MvDatePicker.show(screen, {
      title: pick('生日', 'Birthday'),
      cancelText: pick('取消', 'Cancel'),
      confirmText: pick('确认', 'Confirm'),
      initialDate: readBirthday(birthDate) ?? today,
      firstDate: new Date(1900, 0, 1),
      lastDate: today,
    });
    // The day becomes text before it is compared, since birthDate is text too. A dismissed picker
    // gives no day, and nothing is sent.
    const chosen = day && formatAbsoluteDate(day);
    if (chosen && chosen !== birthDate) void change({ birthDate: chosen });
  };
  const changeSignature = async () => {
    // The dialog opens with the words still on their way, else with those the service didn't take,
    // else with the saved ones.
    const text = await editSignature(screen, wanted.signature ?? unsaved.current ?? signature ?? '');
    if (text === null) return;
    // Null above left the unsaved words for the next opening. Any other answer replaces them, even
    // one that equals the signature on show and therefore sends nothing.
    unsaved.current = null;
    if (text === (signature ?? '').trim()) return;
    // Not awaited, so the other rows are free meanwhile. If the write fails, the row falls back to
    // the old bio, but the typed words are kept for the next opening. A ref is enough, as nothing
    // on the page draws them.
    void change({ signature: text }).then((isWritten) => {
      unsaved.current = isWritten ? null : text;
    });
  };

  // Gives the props that a row spreads: the trimmed value, or an accented request to fill it in. A
  // value of spaces alone counts as missing.
  const filled = (value: string | null | undefined) =>
    value?.trim()
      ? { value: value.trim() }
      : { value: pick('请填写', 'Please fill in'), valueColor: mvAccent };
  const genderWord = { [MALE]: pick('男', 'Male'), [FEMALE]: pick('女', 'Female') }[gender];
  return (
    <MvTileGroup borderRadius={12}>
      <MineActionTile
        title={pick('我的头像', 'My Avatar')}
        trailing={
          <MvAvatar
            url={wanted.avatarUrl ?? user.avatarUrl ?? user.pic ?? ''}
            size={48}
            shape="roundedSquare"
            cornerRadius={8}
            enablePreview={false}
          />
        }
        onTap={() => void run(editAvatar)}
      />
      <MineActionTile
        title={pick('昵称', 'Nickname')}
        value={user.nickName || user.username || ''}
        onTap={() => void screen.push(EditNicknameRoute.to({}))}
      />
      <MineActionTile
        title={pick('性别', 'Gender')}
        {...filled(genderWord)}
        onTap={() => void run(editGender)}
      />
      <MineActionTile
        title={pick('生日', 'Birthday')}
        {...filled(birthDate)}
        onTap={() => void run(editBirthday)}
      />
      <MineActionTile
        title={pick('个性签名', 'Bio')}
        {...filled(signature)}
        onTap={() => void run(changeSignature)}
      />
      <MineActionTile
        title={pick('背景图', 'Background')}
        trailing={<ProfileBackgroundThumbnail url={wanted.backgroundPic ?? user.backgroundPic ?? ''} />}
        onTap={() => void run(editBackground)}
      />
    </MvTileGroup>
  );
});

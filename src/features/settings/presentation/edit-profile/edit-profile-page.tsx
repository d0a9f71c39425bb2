import { useRef } from 'react';
import { clock } from '@/core/async/clock';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { formatAbsoluteDate } from '@/core/time/date-formats';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import type { CurrentUserProfile } from '@/shared/account/current-user-profile';
import { forOneUser } from '@/shared/account/for-one-user';
import { ForSignedIn } from '@/shared/account/for-signed-in';
import { MvImageUploader } from '@/shared/files/mv-image-uploader';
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
  const { gender, birthDate, signature } = user;
  const [, run] = useOneAtATime((edit: () => Promise<unknown>) => edit());
  /** Words that the service hasn't taken, to be gone on with. */
  const unsaved = useRef<string | null>(null);

  const editAvatar = async () => {
    const avatarUrl = await MvImageUploader.pickCropAndUpload(screen, {
      title: pick('我的头像', 'My Avatar'),
      cropAspectRatio: { ratioX: 1, ratioY: 1 },
    });
    if (avatarUrl && screen.isShown) await changeProfile(screen, { avatarUrl });
  };
  const editBackground = async () => {
    const backgroundPic = await MvImageUploader.pickCropAndUpload(screen, {
      title: pick('背景图', 'Background'),
      galleryOnly: true,
      ...background,
    });
    if (backgroundPic && screen.isShown) await changeProfile(screen, { backgroundPic });
  };
  const editGender = async () => {
    const sex = await MvModal.showSelection<number | undefined>(screen, pick('性别', 'Gender'), [
      { label: pick('男', 'Male'), value: MALE },
      { label: pick('女', 'Female'), value: FEMALE },
      { label: pick('取消', 'Cancel'), value: undefined },
    ]);
    if (sex !== undefined && sex !== gender) await changeProfile(screen, { sex });
  };
  const editBirthday = async () => {
    const today = new Date(clock.now());
    const day = await MvDatePicker.show(screen, {
      title: pick('生日', 'Birthday'),
      cancelText: pick('取消', 'Cancel'),
      confirmText: pick('确认', 'Confirm'),
      initialDate: readBirthday(birthDate) ?? today,
      firstDate: new Date(1900, 0, 1),
      lastDate: today,
    });
    const changed = day && formatAbsoluteDate(day);
    if (changed && changed !== birthDate) await changeProfile(screen, { birthDate: changed });
  };
  const changeSignature = async () => {
    const text = await editSignature(screen, unsaved.current ?? signature ?? '');
    if (text === null) return;
    const isSaved = text === (signature ?? '').trim() || (await changeProfile(screen, { signature: text }));
    unsaved.current = isSaved ? null : text;
  };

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
            url={user.avatarUrl ?? user.pic ?? ''}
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
        trailing={<ProfileBackgroundThumbnail url={user.backgroundPic ?? ''} />}
        onTap={() => void run(editBackground)}
      />
    </MvTileGroup>
  );
});

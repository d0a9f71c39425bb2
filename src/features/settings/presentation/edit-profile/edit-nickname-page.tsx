/*
 * Lets the user type another nickname and saves it through saveNickname, with a hint of what the
 * change costs. The text lives in a controller made once for the page; the cost comes from the
 * quota controller, which saveNickname also reads as the price that the user was told. A save ends
 * in one of three ways: the page closes with a success toast, the diamond recharge is offered, or
 * an error toast shows and the page stays open for another attempt.
 */
import { useEffect, useState } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { forOneUser } from '@/shared/account/for-one-user';
import { ForSignedIn } from '@/shared/account/for-signed-in';
import { offerDiamonds } from '@/shared/asset/diamond-recharge-sheet';
import { popRouteSafely } from '@/shared/navigation/pop-route-safely';
import { MainActButton } from '@/shared/scaffold/main-act-button';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvAppScaffoldAction } from '@/shared/scaffold/mv-app-scaffold-action';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { MvInput } from '@/uikit/form/input/mv-input';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { nicknameQuotaHint } from '../../domain/nickname-quota-hint';
import styles from './edit-nickname-page.module.css';
import { nicknameModifyQuotaControllerProvider } from './nickname-modify-quota-controller';
import { notChanged, saveNickname } from './save-nickname';
import { showNicknameRules } from './show-nickname-rules';

const MOST_CHARACTERS = 15;

/** The user takes another name. The first changes are free, the others cost a card or diamonds. */
export const EditNicknamePage = forOneUser(function EditNicknamePage() {
  const screen = useScreen();
  const quotas = useHandle(nicknameModifyQuotaControllerProvider);
  const quota = useWatch(nicknameModifyQuotaControllerProvider);
  // The function runs once for each mount, so the controller and the focus node outlive the
  // renders. The profile is read and not watched here: a refresh of it while the user types can't
  // replace the text.
  const [{ name, focus, before }] = useState(() => {
    const user = screen.container.read(currentUserProfileProvider);
    // An empty nickname falls through to the username as well, which ?? would not do.
    const current = user?.nickName || user?.username || '';
    return { name: new TextEditingController(current), focus: new FocusNode(), before: current.trim() };
  });
  // The focus waits for a frame after the mount. What afterFrame returns is handed to React as the
  // cleanup of the effect.
  useEffect(() => afterFrame(() => focus.requestFocus()), [focus]);

  const [isSaving, save] = useOneAtATime(async () => {
    const { container } = screen;
    const fail = (words: string) => screen.isShown && MvToast.show(screen, words, { type: 'error' });
    const wanted = name.text.trim();
    if (!wanted) return void fail(pick('请填写', 'Please fill in'));
    // Both sides are trimmed. With "Ann" as the old name, "Ann " counts as unchanged: the page
    // closes, and neither a free change nor diamonds are spent on it.
    if (wanted === before) return popRouteSafely(screen);

    try {
      const isSaved = await saveNickname(container, wanted);
      // The user may have left while the change was under way. It stays saved then, but there is
      // no page left for a toast, an offer or a close.
      if (!screen.isShown) return;
      // The change isn't tried again by itself: the user presses once more.
      if (!isSaved) return offerDiamonds(screen);
    } catch (error) {
      fail(userWordsOf(error) ?? notChanged());
      // The hint and the price that the next attempt takes as told both come from this quota, so
      // it is read again after a failure, even when the page is gone. Nobody waits for it, as
      // refresh handles its own errors.
      void quotas.refresh();
      return;
    }
    MvToast.show(screen, pick('保存成功', 'Saved'), { type: 'success' });
    screen.close();
  });
  // This only colours the hint. Whether diamonds are needed is worked out anew in saveNickname.
  const isPaid = quota.nextPayType === 'diamond';
  return (
    <MvAppScaffold
      title={pick('修改昵称', 'Edit Nickname')}
      actions={
        <MvAppScaffoldAction
          aria-label={pick('昵称修改规则说明', 'Nickname Change Rules')}
          onTap={() => void showNicknameRules(screen)}
        >
          <MvSvg icon={AppSvgIcon.hintHelp} size={20} />
        </MvAppScaffoldAction>
      }
      body={
        <ForSignedIn invitation={pick('登录后修改你的昵称', 'Sign in to change your nickname')}>
          <MvScrollView className={styles.page} inert={isSaving}>
            <MvInput
              controller={name}
              focusNode={focus}
              placeholder={pick('请填写', 'Please fill in')}
              maxLength={MOST_CHARACTERS}
              textInputAction="done"
              onSubmitted={() => void save()}
            />
            <p className={`${styles.hint} ${isPaid ? styles.paid : ''}`}>{nicknameQuotaHint(quota)}</p>
            <MainActButton label={pick('保存', 'Save')} loading={isSaving} onPressed={() => void save()} />
          </MvScrollView>
        </ForSignedIn>
      }
    />
  );
});

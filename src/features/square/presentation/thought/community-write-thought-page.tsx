/*
 * Lets the user write a text on cards and turns it into a generation task. The editor owns the
 * text and its field; the chat input works on that same field, so keyboard, emoji panel and cards
 * all change one text. "Next" checks the text, asks for a login, starts the task through the
 * generation controller and opens the template page with the id it got. That page's answer decides
 * the end: true closes this page with true as well, anything falsy leaves the user here with the
 * text.
 */
import { useEffect, useState, useSyncExternalStore } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useHandle } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useLossGuard, useScreen } from '@/router/use-screen';
import { forOneUser } from '@/shared/account/for-one-user';
import { MvChatEmojiButton } from '@/shared/chat/emoji/mv-chat-emoji-button';
import { MvChatEmojiPanel } from '@/shared/chat/emoji/mv-chat-emoji-panel';
import { MvChatBottomContainerAdapter } from '@/shared/chat/input/mv-chat-bottom-container-adapter';
import { useChatBottom, useChatInput } from '@/shared/chat/input/use-chat-input';
import { ensureCommunityLogin } from '@/shared/community/ensure-community-login';
import { CommunityWriteThoughtTemplateRoute } from '@/shared/routes/square-routes';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { h, sp, w } from '@/uikit/foundation/design-units';
import { mvAccent, mvStateLayers } from '@/uikit/foundation/theme/mv-theme';
import { withOpacity } from '@/uikit/foundation/theme/with-opacity';
import { MvAppBar } from '@/uikit/navigation/app-bar/mv-app-bar';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import {
  CommunityTextImageInput,
  type CommunityTextImageInputError,
  LONGEST_THOUGHT,
} from '../../domain/community-text-image-input';
import { type Loss, MOST_CARDS } from '../../domain/thought-flow';
import { communityTextImageGenerationControllerProvider } from './community-text-image-generation-controller';
import styles from './community-write-thought-page.module.css';
import { ThoughtCards } from './thought-cards';
import { ThoughtEditor } from './thought-editor';

/** Taps on these leave keyboard and emojis where they are. */
const TAP_GROUP = 'write-thought';

/** A text that the service turns into picture cards. Closes with true when a post has come of it. */
export const CommunityWriteThoughtPage = forOneUser(WriteThought, { isForGuests: true });

function WriteThought() {
  const screen = useScreen();
  const generation = useHandle(communityTextImageGenerationControllerProvider);
  // Leaving stops the listening and the regular check, but doesn't cancel the task at the service.
  useEffect(() => () => generation.detach(), [generation]);
  // The initializer runs once, so one editor lasts as long as the page; a new one on a later
  // render would lose the text.
  const [editor] = useState(() => new ThoughtEditor((loss) => tellLoss(screen, loss)));
  // The returned value is dropped on purpose: the call is there to render again when the editor's
  // value changes.
  useSyncExternalStore(editor.listen, () => editor.value);
  const input = useChatInput(editor.field);
  const { shows } = useChatBottom(input);
  const isWriting = shows !== 'nothing';
  // Both "Next" buttons and the question on leaving depend on this: with an empty text the buttons
  // have no handler and the page closes unasked.
  const hasContent = useTextEditing(editor.field, () => editor.text !== '');

  // The question opens on the screen that the guard hands in. An empty text answers true at once,
  // without a dialog.
  useLossGuard((top) => !hasContent || confirmDiscard(top));

  // The keyboard's own key ends the writing, as "Done" does.
  useEffect(() => input.listen(() => input.value.shows === 'nothing' && input.focusNode.unfocus()), [input]);

  // The push at the end is awaited too, so a run lasts until the template page has closed, not
  // just until the task has started.
  const [isSubmitting, goNext] = useOneAtATime(async () => {
    // Comes before the text is read, so that what an input method is still composing is settled
    // first.
    editor.field.endComposition();
    // startGeneration checks the text again, but answers a bad one with a bare null. Checking here
    // gives the user the exact reason, and does so before any login is asked for.
    const error = CommunityTextImageInput.validate(editor.text);
    if (error) return MvToast.show(screen, inputErrorText(error));
    // Happens after the check, so that a rejected text leaves the keyboard open for correcting it.
    input.close();
    if (!(await ensureCommunityLogin(screen))) return;
    // Whoever has just signed in has another one than the guest had.
    const generation = screen.container.handle(communityTextImageGenerationControllerProvider);
    // Null stands for a rejected text, a failed call, or a task that was replaced or detached
    // while the call ran.
    const generationId = await generation.startGeneration(editor.text);
    // The login and the call may take long; a page that has gone meanwhile shows no toast and
    // opens nothing.
    if (!screen.isShown) return;
    if (generationId === null) {
      const message = pick('生成失败，请重试', 'Generation failed. Try again');
      return MvToast.show(screen, message, { type: 'error' });
    }
    // Stands after the failure message, so a failure is told even when another screen covers this
    // one, while the template page isn't pushed over that screen.
    if (!screen.isOnTop) return;
    // Cancel and "Retry" over there close with false, which ends up here with the text intact; the
    // next tap starts a new task.
    if (await screen.push(CommunityWriteThoughtTemplateRoute.to({}, { generationId }))) screen.close(true);
  });
  // Shared by the button in the app bar, shown while writing, and the one at the foot, shown
  // otherwise.
  const next = hasContent ? goNext : undefined;
  const nextLabel = pick('下一步', 'Next');

  return (
    <MvAppScaffold
      showAppBar={false}
      backgroundMode="twoColors"
      backgroundColor="#f1f2f6"
      resizeForKeyboard={false}
      body={
        <div className={styles.page}>
          <MvAppBar
            height={44}
            backgroundColor={mvStateLayers.transparent}
            titleView={<h1 className={styles.title}>{pick('写想法', 'Write a thought')}</h1>}
            actions={
              isWriting && (
                <div className={styles.action} data-tap-group={TAP_GROUP}>
                  <MvButton
                    height={h(28)}
                    backgroundColor={hasContent ? mvAccent : withOpacity(mvAccent, 0.4)}
                    foregroundColor="#fff"
                    style={{ padding: `0 ${w(14)}`, textStyle: { fontSize: sp(12) } }}
                    label={nextLabel}
                    onPressed={next}
                  />
                </div>
              )
            }
          />
          <ThoughtCards
            editor={editor}
            input={input}
            tapGroup={TAP_GROUP}
            isWriting={isWriting}
            isLocked={isSubmitting}
            onDelete={async () => {
              // The card is picked after the answer, so it is the one that is current then.
              if ((await confirmDelete(screen)) && screen.isShown) editor.deleteCurrent();
            }}
          />
          <MvChatBottomContainerAdapter
            controller={input}
            tapGroup={TAP_GROUP}
            panelBackgroundColor={isWriting ? '#fff' : undefined}
            panelBuilder={(_, height) => (
              <MvChatEmojiPanel
                mode="full"
                height={height}
                borderRadius={0}
                onEmojiSelected={({ text }) => editor.insert(text)}
                onClose={() => input.close()}
              />
            )}
          >
            {isWriting ? (
              <div className={styles.accessories}>
                <MvChatEmojiButton
                  plain
                  size={w(22)}
                  isPanelOpen={shows === 'emoji'}
                  onTap={() => input.toggleEmojis()}
                />
                <MvTapSurface className={styles.done} onTap={() => input.close()}>
                  {pick('收起', 'Done')}
                </MvTapSurface>
              </div>
            ) : (
              <div className={styles.next}>
                <MvButton
                  width={Number.POSITIVE_INFINITY}
                  height={h(40)}
                  backgroundColor={hasContent ? mvAccent : withOpacity(mvAccent, 0.5)}
                  foregroundColor="#fff"
                  style={{ textStyle: { fontSize: sp(14) } }}
                  loading={isSubmitting}
                  label={nextLabel}
                  onPressed={next}
                />
              </div>
            )}
          </MvChatBottomContainerAdapter>
        </div>
      }
    />
  );
}

/**
 * There is no default case, so under strict null checks a new kind of error fails to compile until
 * it has its message.
 */
function inputErrorText(error: CommunityTextImageInputError): string {
  switch (error) {
    case 'empty':
      return pick('先写点内容再继续吧', 'Write something before continuing');
    case 'tooLong':
      return pick(`最多输入 ${LONGEST_THOUGHT} 字`, `Maximum ${LONGEST_THOUGHT} characters`);
    case 'controlCharacter':
      return pick('请移除不支持的控制字符', 'Remove unsupported control characters');
  }
}

/**
 * The editor calls this when it has to give something up. A loss of 'length' shares its wording
 * with the check on "Next", so both name the same limit; every other loss is told as too many
 * cards, and a new kind would need its own branch.
 */
function tellLoss(screen: ScreenContext, loss: Loss): void {
  const message =
    loss === 'length'
      ? inputErrorText('tooLong')
      : pick(`最多支持 ${MOST_CARDS} 张卡片`, `Up to ${MOST_CARDS} cards`);
  MvToast.show(screen, message);
}

/**
 * Anything but a plain true counts as no, so a dialog that ends without a choice deletes nothing.
 */
async function confirmDelete(screen: ScreenContext): Promise<boolean> {
  const isSure = await MvModal.showConfirm(screen, pick('确认删除卡片', 'Delete this card?'), {
    preset: 'splitAction',
  });
  return isSure === true;
}

/**
 * True lets the page go, and the text with it; any other outcome of the dialog keeps both.
 */
async function confirmDiscard(screen: ScreenContext): Promise<boolean> {
  const message = pick(
    '生图文字不会保存，离开后无法恢复',
    'Image text is not saved and cannot be recovered after leaving',
  );
  const isSure = await MvModal.showConfirm(screen, message, {
    preset: 'splitAction',
    title: pick('放弃这次编辑?', 'Discard this text?'),
    confirmText: pick('放弃', 'Discard'),
  });
  return isSure === true;
}

/*
 * Lets a user write a title and description around pictures and publish them as a post. The texts
 * live in controllers outside React state, and the page follows only whether they are blank; the
 * pictures are plain state. One shared focus spans both fields and, together with the bottom
 * container, decides whether the user is writing, which moves the publish button from the bottom
 * into the app bar. Submitting checks the content, then the login, closes the keyboard or emojis,
 * publishes and closes the screen; leaving with content asks first.
 */
import { useState, useSyncExternalStore } from 'react';
import { globalErrorProvider } from '@/core/errors/global-error';
import { pick } from '@/core/l10n/pick';
import { ApiException } from '@/core/network/api-exception';
import { useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import type { ScreenContext } from '@/router/screen-context';
import { useLossGuard, useScreen } from '@/router/use-screen';
import { forOneUser } from '@/shared/account/for-one-user';
import type { ChatEmojiItem } from '@/shared/chat/emoji/chat-emoji-catalog';
import { MvChatEmojiPanel } from '@/shared/chat/emoji/mv-chat-emoji-panel';
import { MvChatBottomContainerAdapter } from '@/shared/chat/input/mv-chat-bottom-container-adapter';
import { useChatBottom, useChatInput } from '@/shared/chat/input/use-chat-input';
import { ensureCommunityLogin } from '@/shared/community/ensure-community-login';
import { MvSelectableImageStrip } from '@/shared/image-strip/mv-selectable-image-strip';
import type { CommunityPostComposeExtra } from '@/shared/routes/square-routes';
import { AppEditableTextField } from '@/shared/text-field/app-editable-text-field';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { mvAccent, mvColor } from '@/uikit/foundation/theme/mv-theme';
import { withOpacity } from '@/uikit/foundation/theme/with-opacity';
import { MvScaffold } from '@/uikit/layout/scaffold/mv-scaffold';
import { MvAppBar } from '@/uikit/navigation/app-bar/mv-app-bar';
import { MOST_POST_IMAGES, pickPostImages, tellMostPostImages } from '../publish/pick-post-images';
import { squarePostPublishControllerProvider } from '../publish/square-post-publish-controller';
import styles from './community-post-compose-page.module.css';
import { ComposeAccessoryBar } from './compose-accessory-bar';
import {
  LONGEST_DESCRIPTION,
  LONGEST_TITLE,
  limitTitle,
  noticeLongDescription,
  postContentOf,
} from './post-text-limits';
import { SharedFocus } from './shared-focus';

/** Taps on these leave keyboard and emojis where they are. */
const TAP_GROUP = 'post-compose';

/** How the service says that a text is too long. */
const TOO_LONG = /正文过长|内容过长|字数超/;

/**
 * Spaces and line breaks alone count as blank. It serves both as selector for `useTextEditing` and
 * as the check before publishing.
 */
const isBlank = ({ text }: TextEditingController) => text.trim() === '';

/** A post around uploaded pictures. Closes with true when it is out. */
export const CommunityPostComposePage = forOneUser(Compose, { isForGuests: true });

function Compose({ extra }: PageProps<unknown, CommunityPostComposeExtra>) {
  const screen = useScreen();
  // The pictures handed over are only the starting value; later changes to `extra` don't reach
  // this state.
  const [images, setImages] = useState(extra?.imageUrls ?? []);
  // Passing the function itself keeps one set of controllers and focus nodes across renders. New
  // ones on a render would lose the text and the focus.
  const [{ title, description, titleFocus, descriptionFocus, focus }] = useState(createFields);
  const input = useChatInput(description, focus);
  const { shows } = useChatBottom(input);
  // Either is enough: a focused field, or something shown in the bottom container. So the page
  // still counts as being written on while the emoji panel is open without a focused field.
  const isWriting = useSyncExternalStore(focus.listen, () => focus.hasFocus) || shows !== 'nothing';
  const hasTitle = !useTextEditing(title, isBlank);
  // The hook has to come before `|| hasTitle`. The other way round, a filled title would skip it,
  // and React needs the same hooks on every render.
  const hasText = !useTextEditing(description, isBlank) || hasTitle;
  const hasContent = hasText || images.length > 0;

  // Without content the screen may go at once; otherwise the answer of the dialog decides.
  useLossGuard((top) => !hasContent || confirmDiscard(top));

  const isPublishing = useWatch(squarePostPublishControllerProvider);
  const submit = async () => {
    // The checks go from title to pictures to length and stop at the first that fails, so the user
    // gets one message at a time. All of them come before the login, which nobody is asked for
    // over an incomplete post.
    if (isBlank(title)) return MvToast.show(screen, pick('请填写标题', 'Please enter a title'));
    if (images.length === 0)
      return MvToast.show(screen, pick('请至少添加一张图片', 'Please add at least one image'));
    // Counted in UTF-16 units, as the counter in the accessory bar does; a text exactly at the
    // limit passes.
    if (description.text.length > LONGEST_DESCRIPTION) return tellLongDescription(screen);
    if (!(await ensureCommunityLogin(screen))) return;
    input.close();
    try {
      const publisher = screen.container.handle(squarePostPublishControllerProvider);
      await publisher.publish(postContentOf(title.text, description.text), images);
      screen.close(true);
    } catch (error) {
      // Only a refusal for length is handled here, and only while the screen is shown. Any other
      // failure is thrown on. The service's message is matched as text, so a new wording for this
      // refusal needs adding to `TOO_LONG`.
      if (!screen.isShown || !(error instanceof ApiException && TOO_LONG.test(error.message))) throw error;
      // Clears the global error so that the toast with the actual limit takes its place.
      screen.container.handle(globalErrorProvider).clearError();
      tellLongDescription(screen);
    }
  };

  const addImages = async () => {
    if (images.length >= MOST_POST_IMAGES) return tellMostPostImages(screen);
    const added = await pickPostImages(screen, MOST_POST_IMAGES - images.length);
    // Works on the pictures as they are once picking is done, not on those from when it began, and
    // cuts again in case the list has grown meanwhile.
    setImages((before) => [...before, ...added].slice(0, MOST_POST_IMAGES));
  };
  const insertEmoji = (emoji: ChatEmojiItem) => {
    if (focus.current === descriptionFocus) return input.insertEmoji(emoji);
    const { text, selection } = title.value;
    // The emoji replaces the selection, so selected text doesn't count: 20 units with 2 selected
    // and an emoji text of 4 give 22. If that is over the limit, nothing is inserted and the title
    // stays whole.
    const length = text.length - (selection.end - selection.start) + emoji.text.length;
    if (length > LONGEST_TITLE) tellLongTitle(screen);
    else title.insert(emoji.text);
  };

  // Without content the button is only paler. It still calls `submit`, which tells the user what
  // is missing.
  const publishButton = (size: { width: number; height: number }) => (
    <MvButton
      {...size}
      backgroundColor={hasContent ? mvAccent : withOpacity(mvAccent, 0.5)}
      foregroundColor="#fff"
      label={pick('发布', 'Post')}
      loading={isPublishing}
      onPressed={submit}
    />
  );
  // Goes to both fields, so neither brings up the keyboard while the panel is shown.
  const shared = {
    suppressKeyboard: input.isPanelShown,
    textAlignVertical: 'top',
    hintStyle: { color: mvColor.textTertiary },
  } as const;

  // Pictures and fields are inert while publishing, so they can't drift from what was sent.
  return (
    <MvScaffold
      appBar={
        <MvAppBar
          actions={
            isWriting && (
              <div className={styles.action} data-tap-group={TAP_GROUP}>
                {publishButton({ width: 56, height: 28 })}
              </div>
            )
          }
        />
      }
      body={
        <div className={styles.page}>
          <div className={styles.post} inert={isPublishing}>
            <div className={styles.images}>
              <MvSelectableImageStrip
                images={images}
                maxCount={MOST_POST_IMAGES}
                onAdd={addImages}
                onRemove={(index) => setImages((before) => before.filter((_, at) => at !== index))}
                onReorder={(from, to) => setImages((before) => moved(before, from, to))}
              />
            </div>
            {/* biome-ignore lint/a11y: The fields inside are what a keyboard reaches. */}
            <div
              className={styles.fields}
              data-keeps-focus=""
              data-tap-group={TAP_GROUP}
              onClick={() => focus.hasFocus && input.showKeyboard()}
            >
              <div className={styles.title}>
                <AppEditableTextField
                  {...shared}
                  controller={title}
                  focusNode={titleFocus}
                  hintText={pick('添加标题', 'Add title')}
                  style={{ fontWeight: 600 }}
                  inputFormatters={[limitTitle(() => tellLongTitle(screen))]}
                />
                <TitleCount title={title} focusNode={titleFocus} />
              </div>
              <div className={styles.description}>
                <AppEditableTextField
                  {...shared}
                  controller={description}
                  focusNode={descriptionFocus}
                  hintText={pick(
                    '添加描述和话题，可以获得更多曝光和互动~',
                    'Add a description and topics to get more exposure~',
                  )}
                  maxLines={null}
                  expands
                  inputFormatters={[noticeLongDescription(() => tellLongDescription(screen))]}
                />
              </div>
            </div>
          </div>
          <MvChatBottomContainerAdapter
            controller={input}
            tapGroup={TAP_GROUP}
            panelBuilder={(_, height) => (
              <MvChatEmojiPanel
                mode="full"
                height={height}
                borderRadius={0}
                onEmojiSelected={insertEmoji}
                onClose={() => input.close()}
              />
            )}
          >
            {isWriting ? (
              <ComposeAccessoryBar input={input} description={description} />
            ) : (
              <div className={styles.publish}>
                {publishButton({ width: Number.POSITIVE_INFINITY, height: 40 })}
              </div>
            )}
          </MvChatBottomContainerAdapter>
        </div>
      }
    />
  );
}

/**
 * The shared focus must get the very nodes that the fields use, or it would miss their focus
 * changes.
 */
function createFields() {
  const titleFocus = new FocusNode();
  const descriptionFocus = new FocusNode();
  return {
    title: new TextEditingController(),
    description: new TextEditingController(),
    titleFocus,
    descriptionFocus,
    focus: new SharedFocus([descriptionFocus, titleFocus]),
  };
}

function TitleCount({ title, focusNode }: { title: TextEditingController; focusNode: FocusNode }) {
  // Followed here, so that the page itself needs to know only whether the title is blank.
  const length = useTextEditing(title, ({ text }) => text.length);
  const isShown = useSyncExternalStore(focusNode.listen, () => focusNode.hasFocus);
  return isShown && <span className={styles.count}>{`${length}/${LONGEST_TITLE}`}</span>;
}

/**
 * `to` is the place in the list without the moved picture: a, b, c from 0 to 2 leaves b, c and
 * becomes b, c, a. Taking the picture by `slice` means that a `from` past the end changes nothing,
 * where an index would insert undefined.
 */
function moved(images: readonly string[], from: number, to: number): readonly string[] {
  const rest = images.toSpliced(from, 1);
  return rest.toSpliced(to, 0, ...images.slice(from, from + 1));
}

async function confirmDiscard(screen: ScreenContext): Promise<boolean> {
  const message = pick('未保存的内容将丢失，确定返回吗？', 'Unsaved changes will be lost. Leave anyway?');
  const isSure = await MvModal.showConfirm(screen, message, {
    preset: 'splitAction',
    title: pick('不保存返回？', 'Leave without saving?'),
    confirmText: pick('不保存返回', 'Leave without saving'),
  });
  // Anything but a clear yes, such as no answer, keeps the user on the page.
  return isSure === true;
}

function tellLongTitle(screen: ScreenContext): void {
  MvToast.show(
    screen,
    pick(`标题最多输入${LONGEST_TITLE}字`, `Title can be up to ${LONGEST_TITLE} characters`),
  );
}

/**
 * One message for three cases: typing past the limit, publishing with too much text, and a refusal
 * by the service.
 */
function tellLongDescription(screen: ScreenContext): void {
  const message = pick(
    `最多只能输入${LONGEST_DESCRIPTION}个字`,
    `You can enter up to ${LONGEST_DESCRIPTION} characters`,
  );
  MvToast.show(screen, message);
}

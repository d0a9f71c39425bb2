/*
 * Draws the bar in which a chat message is written, and hands texts and pictures to the callbacks
 * of whoever mounts it. One controller holds the text, the focus and what stands beneath; the
 * field, the buttons and both panels act on it, and its changes draw the bar anew. A text leaves
 * the field before its sending is awaited and returns if it is refused. A picture goes from the
 * album or the camera straight to its callback, and the input closes once it is taken.
 */
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { useWatch } from '@/core/state/react-binding';
import type { PhotoLimits } from '@/host/channels/camera';
import { useScreen } from '@/router/use-screen';
import { MvAssetPicker } from '@/shared/album/mv-asset-picker';
import type { LocalFile } from '@/shared/files/local-file';
import { takePhoto } from '@/shared/files/take-photo';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvInput } from '@/uikit/form/input/mv-input';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { h, sp, w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { ChatEmojiCatalog } from '../emoji/chat-emoji-catalog';
import { chatEmojiRecentIdsProvider } from '../emoji/chat-emoji-recent-ids';
import { MvChatEmojiButton } from '../emoji/mv-chat-emoji-button';
import { MvChatEmojiPanel } from '../emoji/mv-chat-emoji-panel';
import { MvChatBottomContainerAdapter } from './mv-chat-bottom-container-adapter';
import styles from './mv-chat-composer.module.css';
import { type MvChatMediaMoreItem, MvChatMediaMorePanel } from './mv-chat-media-more-panel';
import { useChatBottom, useChatField, useChatInput } from './use-chat-input';

export interface MvChatComposerProps {
  /** Each answers whether it was taken. A text that wasn't comes back into the field. */
  readonly onSendText: (text: string) => Promise<boolean>;
  /**
   * While the answer is false the panel stays open, so another picture can be chosen at once.
   */
  readonly onSendImage: (image: LocalFile) => Promise<boolean>;
  readonly placeholder: string;
  readonly albumLabel: string;
  readonly cameraLabel: string;
  readonly photo: PhotoLimits;
  /** What else can be sent. The panel closes before. */
  readonly extraItems?: readonly MvChatMediaMoreItem[];
  /** Whether the emojis have a button that closes them. */
  readonly canCloseEmojis?: boolean;
  /**
   * Makes the field read-only and takes the tap handlers from the emoji, send and more buttons.
   */
  readonly disabled?: boolean;
}

/** Where the user of a chat writes: words, emojis, pictures. */
export function MvChatComposer({
  onSendText,
  onSendImage,
  placeholder,
  albumLabel,
  cameraLabel,
  photo,
  extraItems = [],
  canCloseEmojis = false,
  disabled = false,
}: MvChatComposerProps) {
  const screen = useScreen();
  const input = useChatInput();
  const { shows, height } = useChatBottom(input);
  const field = useChatField(input);
  // Blanks alone don't count, just as `sendText` refuses them: with "  " in the field the button
  // for more stays.
  const hasText = useTextEditing(input.text, ({ text }) => text.trim() !== '');
  // Asks for emojis that the catalog resolves, not for bare ids, since the strip draws those and
  // is told not to fall back on popular ones. Otherwise an empty strip could take up room.
  const hasRecents = useWatch(
    chatEmojiRecentIdsProvider,
    (ids) => ChatEmojiCatalog.resolveItems(ids).length > 0,
  );
  const unless = (action: () => void) => (disabled ? undefined : action);

  // Trimming only decides whether there is anything to send. The text itself goes out with its
  // spaces and line breaks.
  const sendText = async () => {
    const { text } = input.text;
    if (!text.trim()) return;
    // Emptied before the wait, so a second call meanwhile finds nothing and returns. If "hi" is
    // refused after " there" has been typed, the field ends up with "hi there".
    input.text.text = '';
    // Whatever was written since stands behind it.
    if (!(await onSendText(text))) input.text.text = text + input.text.text;
  };
  // Shared by album and camera. A choice of null ends it quietly, with the panel still open.
  const sendImage = async (choose: () => Promise<LocalFile | null>) => {
    try {
      const image = await choose();
      // The order matters: the page is asked for once after the choosing, so nothing is sent from
      // a page that has been left, and again after the sending, which takes time too.
      if (image && screen.isShown && (await onSendImage(image)) && screen.isShown) input.close();
    } catch (error) {
      // Failures of choosing and of sending both end here. They are logged in either case, but the
      // toast needs a page that is still shown.
      Log.e('[MvChatComposer] 图片选择失败', error);
      if (screen.isShown) MvToast.show(screen, pick('发生错误', 'An error occurred'), { type: 'error' });
    }
  };

  // This panel writes nothing, so the caret goes, whereas the emoji panel keeps it. Coming from
  // the keyboard, the panel takes over its height.
  const toggleMore = () =>
    shows === 'more' ? input.close() : input.showPanel('more', { requestFocus: false });
  // Copies the item and wraps its tap. The input closes first, so whatever the item opens starts
  // with the panel and the focus already gone.
  const closing = (item: MvChatMediaMoreItem) => ({
    ...item,
    onTap() {
      input.close();
      item.onTap();
    },
  });

  // The strip of recent emojis needs room beneath the input: it shows above the keyboard or the
  // emoji panel, but not above the other panel. Where no keyboard comes, the height falls to 0
  // after the wait and the strip goes with it.
  return (
    <div className={styles.bar}>
      <MvChatBottomContainerAdapter
        controller={input}
        restingHeight={`max(var(--mv-safe-bottom) - ${h(8)}, ${h(2)})`}
        panelBuilder={(panel, panelHeight) =>
          panel === 'emoji' ? (
            <MvChatEmojiPanel
              mode="full"
              height={panelHeight}
              borderRadius={0}
              showRecentRow={false}
              {...(canCloseEmojis && { onClose: () => input.close() })}
              onEmojiSelected={(emoji) => input.insertEmoji(emoji)}
            />
          ) : (
            <MvChatMediaMorePanel
              albumLabel={albumLabel}
              cameraLabel={cameraLabel}
              onAlbumTap={() => void sendImage(() => MvAssetPicker.pickSingleImage(screen))}
              onCameraTap={() => void sendImage(() => takePhoto(screen, photo))}
              extraItems={extraItems.map(closing)}
            />
          )
        }
      >
        <div className={styles.writing}>
          <div className={styles.capsule}>
            <div className={styles.field}>
              <MvInput
                {...field}
                readOnly={disabled}
                placeholder={placeholder}
                minLines={1}
                maxLines={5}
                showBorder={false}
                fillColor="transparent"
                contentPadding={`${h(9)} ${w(12)}`}
                textStyle={{ fontSize: sp(14), lineHeight: 1.43, color: '#272727' }}
                placeholderStyle={{ color: '#a6a6a6' }}
              />
            </div>
            <div className={styles.tool}>
              <MvChatEmojiButton
                plain
                size={w(34)}
                iconSize={w(22)}
                isPanelOpen={shows === 'emoji'}
                onTap={unless(() => input.toggleEmojis())}
              />
            </div>
            {hasText ? (
              // A button of its own: the second half of a double tap then does nothing.
              <MvTapSurface key="send" className={styles.send} onTap={unless(() => void sendText())}>
                {pick('发送', 'Send')}
              </MvTapSurface>
            ) : (
              <MvTapSurface
                className={styles.tool}
                aria-label={shows === 'more' ? pick('关闭', 'Close') : pick('更多', 'More')}
                onTap={unless(toggleMore)}
              >
                <MvSvg
                  icon={shows === 'more' ? AppSvgIcon.icCloseCircle : AppSvgIcon.customerServiceMore}
                  size={w(22)}
                  color="#333333"
                />
              </MvTapSurface>
            )}
          </div>
          {hasRecents && height > 0 && shows !== 'more' && (
            <div className={styles.recents}>
              <MvChatEmojiPanel
                mode="recent"
                useFallbackRecents={false}
                onEmojiSelected={(emoji) => input.insertEmoji(emoji)}
              />
            </div>
          )}
        </div>
      </MvChatBottomContainerAdapter>
    </div>
  );
}

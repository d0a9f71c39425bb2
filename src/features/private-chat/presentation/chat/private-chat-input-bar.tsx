import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvAssetPicker } from '@/shared/album/mv-asset-picker';
import { ChatEmojiCatalog } from '@/shared/chat/emoji/chat-emoji-catalog';
import { chatEmojiRecentIdsProvider } from '@/shared/chat/emoji/chat-emoji-recent-ids';
import { MvChatEmojiButton } from '@/shared/chat/emoji/mv-chat-emoji-button';
import { MvChatEmojiPanel } from '@/shared/chat/emoji/mv-chat-emoji-panel';
import { MvChatBottomContainerAdapter } from '@/shared/chat/input/mv-chat-bottom-container-adapter';
import { MvChatMediaMorePanel } from '@/shared/chat/input/mv-chat-media-more-panel';
import { useChatBottom, useChatField, useChatInput } from '@/shared/chat/input/use-chat-input';
import type { LocalFile } from '@/shared/files/local-file';
import { takePhoto } from '@/shared/files/take-photo';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { MvInput } from '@/uikit/form/input/mv-input';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { h, sp, w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './private-chat-input-bar.module.css';
import type { PrivateChatSendOutcome } from './private-chat-outgoing';

/** Sharp on every phone, and on its way in a moment. */
const PHOTO = { maxWidth: 2048, maxHeight: 2048, quality: 85 };

export interface PrivateChatInputBarProps {
  readonly onSendText: (text: string) => Promise<PrivateChatSendOutcome>;
  readonly onSendImage: (image: LocalFile) => Promise<PrivateChatSendOutcome>;
  readonly isSendDisabled: boolean;
}

/** Where the user writes: words, emojis, pictures. */
export function PrivateChatInputBar({ onSendText, onSendImage, isSendDisabled }: PrivateChatInputBarProps) {
  const screen = useScreen();
  const input = useChatInput();
  const { shows, height } = useChatBottom(input);
  const field = useChatField(input);
  const hasText = useTextEditing(input.text, ({ text }) => text.trim() !== '');
  const hasRecents = useWatch(
    chatEmojiRecentIdsProvider,
    (ids) => ChatEmojiCatalog.resolveItems(ids).length > 0,
  );
  const unless = (action: () => void) => (isSendDisabled ? undefined : action);

  const sendText = async () => {
    const { text } = input.text;
    if (!text.trim()) return;
    input.text.text = '';
    const outcome = await onSendText(text);
    // Whatever was written since stands behind it.
    if (outcome !== 'accepted') input.text.text = text + input.text.text;
    if (screen.isShown) tellRefusal(outcome);
  };
  const sendImage = async (choose: () => Promise<LocalFile | null>) => {
    try {
      const image = await choose();
      if (!image || !screen.isShown) return;
      const outcome = await onSendImage(image);
      if (!screen.isShown) return;
      if (outcome === 'accepted') input.close();
      tellRefusal(outcome);
    } catch (error) {
      Log.e('私聊选图失败', error);
    }
  };
  const tellRefusal = (outcome: PrivateChatSendOutcome) => {
    if (outcome === 'blockedBySystemMute')
      MvToast.show(screen, pick('您当前的账号处于禁言中', 'Your account is currently muted'), {
        dedupeKey: 'private_chat_system_mute_send_blocked',
        replace: true,
      });
    if (outcome === 'blockedByDestroyedAccount') tellDeactivated(screen);
  };

  const toggleMore = () =>
    shows === 'more' ? input.close() : input.showPanel('more', { requestFocus: false });
  const toggleEmojis = () => (shows === 'emoji' ? input.showKeyboard() : input.showPanel('emoji'));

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
              onEmojiSelected={(emoji) => input.insertEmoji(emoji)}
            />
          ) : (
            <MvChatMediaMorePanel
              albumLabel={pick('相册', 'Album')}
              cameraLabel={pick('拍照', 'Camera')}
              onAlbumTap={() => void sendImage(() => MvAssetPicker.pickSingleImage(screen))}
              onCameraTap={() => void sendImage(() => takePhoto(screen, PHOTO))}
            />
          )
        }
      >
        <div className={styles.writing}>
          <div className={styles.capsule}>
            <div className={styles.field}>
              <MvInput
                {...field}
                readOnly={isSendDisabled}
                placeholder={
                  isSendDisabled
                    ? pick('当前无法发送消息', 'You cannot send messages right now')
                    : pick('发消息...', 'Send a message...')
                }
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
                size={w(22)}
                isPanelOpen={shows === 'emoji'}
                onTap={unless(toggleEmojis)}
              />
            </div>
            {hasText ? (
              <MvTapSurface className={styles.send} onTap={unless(() => void sendText())}>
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

/** Also for who tries to send an old message again. */
export function tellDeactivated(screen: ScreenContext): void {
  MvToast.show(screen, pick('该用户已注销', 'This user has deactivated their account!'), {
    dedupeKey: 'private_chat_peer_account_destroyed',
    replace: true,
  });
}

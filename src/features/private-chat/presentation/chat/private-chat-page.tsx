/*
 * Draws a private chat as a title with the other person, a body that depends on the phase, and an
 * input bar. PrivateChat and Peer look up the same provider from the same arguments, so title,
 * body and bar work on one controller. State comes in through useWatch selectors, while sends and
 * the retry go out as calls on the handle. Once the state holds messages the body shows them
 * whatever the phase; without them it shows a spinner while opening and an error with a retry
 * after a failure.
 */
import { firstCharacters } from '@/core/format/first-characters';
import { pick } from '@/core/l10n/pick';
import { useHandle, useWatch } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { forOneUser } from '@/shared/account/for-one-user';
import { useLook } from '@/shared/chat/timeline/use-look';
import { AppRouteFacade } from '@/shared/navigation/app-route-facade';
import { displayNameOf } from '@/shared/private-chat/private-chat-session-profile';
import { PrivateChatSettingsRoute } from '@/shared/routes/private-chat-routes';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { MvAppScaffoldAction } from '@/shared/scaffold/mv-app-scaffold-action';
import { MvAvatar } from '@/uikit/common/image/mv-avatar';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { MvStateView } from '@/uikit/feedback/state-view/mv-state-view';
import { w } from '@/uikit/foundation/design-units';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { PrivateChatGate } from '../private-chat-gate';
import { PrivateChatInputBar } from './private-chat-input-bar';
import { PrivateChatMessages } from './private-chat-messages';
import { type PrivateChatArgs, privateChatProvider } from './private-chat-notifier';
import styles from './private-chat-page.module.css';

/**
 * A name of 15 characters is shown as its first 12 and three dots.
 */
const LONGEST_NAME = 12;

/** A chat with one other person. */
export function PrivateChatPage({ params }: PageProps<PrivateChatArgs>) {
  return (
    <PrivateChatGate>
      <PrivateChat {...params} />
    </PrivateChatGate>
  );
}

const PrivateChat = forOneUser(function PrivateChat(args: PrivateChatArgs) {
  const screen = useScreen();
  const provider = privateChatProvider(args);
  const chat = useHandle(provider);
  useLook(chat);
  // What the device has kept is there before the rest.
  const phase = useWatch(provider, (state) => (state.messages.length > 0 ? 'open' : state.phase));
  // Takes away the way to the settings only. The input bar stays, and a message written there is
  // turned down by the refusal check in privateChatOutgoing.
  const isGone = useWatch(provider, (state) => state.peerAccountDestroyed);
  // Reads the id from the handle at the moment of the tap, so the page needn't watch it.
  const openSettings = () => {
    const { targetUserId } = chat.state;
    void screen.push(PrivateChatSettingsRoute.to({ targetUserId }));
  };
  // The bar already takes messages while the chat is opening, because sending waits in channel()
  // until the conversation's name is found. Only a failure with no messages to show disables it;
  // with kept messages phase reads 'open' here.
  return (
    <MvAppScaffold
      backgroundColor="#ffffff"
      titleCentered={false}
      appBarTitleSpacing={0}
      titleView={<Peer {...args} />}
      actions={
        !isGone && (
          <MvAppScaffoldAction aria-label={pick('更多设置', 'More')} onTap={openSettings}>
            <MvSvg icon={MvSvgIcon.more} size={w(24)} color="#333333" />
          </MvAppScaffoldAction>
        )
      }
      resizeForKeyboard={false}
      body={
        <div className={styles.chat}>
          <div className={styles.body}>
            {phase === 'opening' && (
              <div className={styles.opening}>
                <MvLoadingIndicator />
              </div>
            )}
            {phase === 'failed' && (
              <MvStateView
                state="error"
                message={pick('会话初始化失败', 'Failed to open chat')}
                onAction={() => void chat.open()}
              />
            )}
            {phase === 'open' && <PrivateChatMessages {...args} />}
          </div>
          <PrivateChatInputBar
            isSendDisabled={phase === 'failed'}
            onSendText={(text) => chat.sendText(text)}
            onSendImage={(image) => chat.sendLocalImage(image)}
          />
        </div>
      }
    />
  );
});

/**
 * Watches the name and picture itself, so that PrivateChat needn't watch them for the title.
 */
function Peer(args: PrivateChatArgs) {
  const screen = useScreen();
  const provider = privateChatProvider(args);
  const avatarUrl = useWatch(provider, ({ peerAvatarUrl }) => peerAvatarUrl);
  const name = useWatch(provider, (state) =>
    state.peerAccountDestroyed ? pick('已注销用户', 'Deactivated user') : displayNameOf(state),
  );
  // Equal to the name when nothing had to be cut, which is how the heading decides about the dots.
  // An empty name is equal too and falls back to the general title.
  const shortName = firstCharacters(name, LONGEST_NAME);
  const targetUserId = useWatch(provider, (state) => state.targetUserId);
  return (
    <MvTapSurface
      className={styles.peer}
      onTap={() => void AppRouteFacade.pushUserProfile(screen, targetUserId)}
    >
      <MvAvatar url={avatarUrl} size={w(32)} />
      <h1 className={styles.name}>{name === shortName ? name || pick('私聊', 'Chat') : `${shortName}...`}</h1>
    </MvTapSurface>
  );
}

/*
 * A catalogue page that shows the chat input's parts, both alone in fixed states and joined into a
 * working composer. In the composer one input object ties everything together: the field's props
 * come from it, the buttons call it, and the adapter takes it as its controller and asks for the
 * panel to draw. Nothing is sent anywhere, as the text only moves into an output above the field.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import type { CatalogueEntry } from '@/uikit/catalogue/catalogue-entry';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvInput } from '@/uikit/form/input/mv-input';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvChatEmojiButton } from '../emoji/mv-chat-emoji-button';
import { MvChatEmojiPanel } from '../emoji/mv-chat-emoji-panel';
import { MvChatBottomContainerAdapter } from '../input/mv-chat-bottom-container-adapter';
import { MvChatMediaMorePanel } from '../input/mv-chat-media-more-panel';
import { useChatBottom, useChatField, useChatInput } from '../input/use-chat-input';

/**
 * For the cases that are only looked at: their taps lead nowhere.
 */
const nothing = () => {};

export const entry: CatalogueEntry = {
  title: 'ChatInput',
  // A function, so the cases are built when the sections are asked for and not when the module
  // loads.
  sections: () => [
    { title: 'an input with its panels', cases: { 'a message': <Composer /> } },
    {
      title: 'emojis',
      cases: {
        'all of them': <MvChatEmojiPanel mode="full" onEmojiSelected={nothing} onClose={nothing} />,
        'those used last': <MvChatEmojiPanel mode="recent" onEmojiSelected={nothing} />,
        'all that were used last': (
          <MvChatEmojiPanel mode="recent" recentStripScrollable onEmojiSelected={nothing} />
        ),
      },
    },
    {
      title: 'the emoji button',
      inRow: true,
      cases: {
        plain: <MvChatEmojiButton plain isPanelOpen={false} onTap={nothing} />,
        'plain, open': <MvChatEmojiButton plain isPanelOpen onTap={nothing} />,
        'on a picture': <MvChatEmojiButton isPanelOpen={false} onTap={nothing} />,
        'on a picture, open': <MvChatEmojiButton isPanelOpen onTap={nothing} />,
      },
    },
  ],
};

/** How the parts of the kit belong together. */
function Composer() {
  // Comes first, as both hooks below work on this same object. A second one would leave the
  // buttons without effect on the field.
  const input = useChatInput();
  // Tells which panel shows, so the emoji button can change its icon and label with it.
  const { shows } = useChatBottom(input);
  const field = useChatField(input);
  const [sent, setSent] = useState('');
  // The builder draws the media panel for whatever isn't 'emoji', and only the emoji panel is
  // given the adapter's height.
  return (
    <MvChatBottomContainerAdapter
      controller={input}
      panelBuilder={(panel, height) =>
        panel === 'emoji' ? (
          <MvChatEmojiPanel
            mode="full"
            height={height}
            onEmojiSelected={(emoji) => input.insertEmoji(emoji)}
          />
        ) : (
          <MvChatMediaMorePanel
            albumLabel={pick('相册', 'Album')}
            cameraLabel={pick('拍照', 'Camera')}
            onAlbumTap={nothing}
            onCameraTap={nothing}
          />
        )
      }
    >
      <output>{sent}</output>
      <div style={{ display: 'flex', gap: 8, alignItems: 'center', padding: '8px 0' }}>
        <div style={{ display: 'grid', flex: 1 }}>
          <MvInput
            {...field}
            placeholder={pick('发消息...', 'Send a message...')}
            minLines={1}
            maxLines={4}
            showBorder={false}
            fillColor={mvColor.fill}
          />
        </div>
        <MvChatEmojiButton plain isPanelOpen={shows === 'emoji'} onTap={() => input.toggleEmojis()} />
        <MvButton
          size="small"
          variant="gray"
          label={pick('更多', 'More')}
          onPressed={() => input.showPanel('more', { requestFocus: false })}
        />
        <MvButton
          size="small"
          label={pick('发送', 'Send')}
          onPressed={() => {
            // Read before the next line empties it, or the output would show nothing. Setting the
            // text on the input object is what clears the field.
            setSent(input.text.text);
            input.text.text = '';
          }}
        />
      </div>
    </MvChatBottomContainerAdapter>
  );
}

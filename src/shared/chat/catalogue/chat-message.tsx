/*
 * A catalogue page that shows the text bubble for somebody else's message and for one's own in
 * four send states, with fixed texts in place of a real chat.
 */
import { pick } from '@/core/l10n/pick';
import type { CatalogueEntry } from '@/uikit/catalogue/catalogue-entry';
import { MvChatTextBubble } from '../message/mv-chat-text-bubble';
import { ChatSendStatus } from '../timeline/timeline-message';

const nothing = () => {};

export const entry: CatalogueEntry = {
  title: 'ChatMessage',
  // The texts are picked in here, so they are chosen when the sections are asked for and not at
  // import.
  sections: () => {
    const short = pick('好的！', 'Sure!');
    const long = pick(
      '今晚八点直播间见，记得带上你上次说的那首歌，我练了一个星期了～',
      'See you in the room at eight tonight. Bring the song that you told me about, I have practised it for a week!',
    );
    // Each of one's own bubbles gets a retry that does nothing, whatever its status, so only the
    // status and the text differ between cases.
    const own = (text: string, sendStatus: number) => (
      <MvChatTextBubble isMine avatarUrl={null} text={text} sendStatus={sendStatus} onRetry={nothing} />
    );
    return [
      {
        title: 'texts',
        cases: {
          "somebody else's": (
            <MvChatTextBubble isMine={false} avatarUrl={null} text={long} sendStatus={ChatSendStatus.sent} />
          ),
          sent: own(long, ChatSendStatus.sent),
          sending: own(short, ChatSendStatus.sending),
          'looked for': own(short, ChatSendStatus.checking),
          failed: own(long, ChatSendStatus.failed),
        },
      },
    ];
  },
};

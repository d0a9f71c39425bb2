// @vitest-environment happy-dom

import { expect, test } from 'vitest';
import { Container, override } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import { mutedProfileIdsProvider } from '@/shared/account/muted-profile-ids';
import { mountInTest } from '@/uikit/mount-in-test';
import { chatMessage } from '../domain/chat-message';
import { LiveChatMessageViewport } from './live-chat-message-viewport';

/**
 * Nobody is muted here, and both draws share this one container.
 */
const container = new Container({ overrides: [override(mutedProfileIdsProvider, () => new Set<string>())] });

/** The newest first. */
const chat = (...texts: readonly string[]) => (
  <ContainerScope container={container}>
    <LiveChatMessageViewport
      height={12}
      lines={texts.map((text) => chatMessage({ id: text, createdAt: 0, text, isSystem: true }))}
    />
  </ContainerScope>
);

test('a gift that is given again among many new lines stands in the chat once', async () => {
  const draw = mountInTest(chat('a', 'gift', 'b'));
  // Six lines are new above the gift, more than the four made in a frame. The first step puts 4 to
  // 1 before the old a, gift, b; the next has only 6 and 5 left and takes the whole new list.
  draw(chat('6', '5', '4', '3', '2', '1', 'gift', 'a', 'b'));
  const rows = () => [...document.querySelectorAll('[role=log] > * > * > *')].map((row) => row.textContent);
  await expect.poll(rows).toContain('6');
  expect(rows()).toEqual(['b', 'a', 'gift', '1', '2', '3', '4', '5', '6']);
});

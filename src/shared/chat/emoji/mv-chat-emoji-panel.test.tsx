// @vitest-environment happy-dom

import { act } from 'react';
import { afterEach, expect, it } from 'vitest';
import { Container, override } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import { StorageService, storageServiceProvider } from '@/core/storage/storage-service';
import { mountInTest } from '@/uikit/mount-in-test';
import { MvChatEmojiPanel } from './mv-chat-emoji-panel';

// A panel left in the document would add its buttons to those the next case finds.
afterEach(() => document.body.replaceChildren());

// Each row holds the stored emojis, the one in third place, and what the next opening shows. With
// nothing used, the third of the popular ones is tapped, and afterwards it stands alone.
it.each([
  ['the newest first to who looks again', ['😂', '👍', '🙏'], '🙏', ['🙏', '😂', '👍']],
  ['those used to who has used none before', [], '🥰', ['🥰']],
])('gives the same emoji for each tap on its place, and %s', async (_, used, third, then) => {
  const store = { get: () => used, set: async () => true };
  const container = new Container({
    overrides: [override(storageServiceProvider, () => new StorageService(store as never))],
  });
  let written = '';
  // Another key mounts a new panel, whose order is worked out afresh.
  const strip = (opening: number) => (
    <ContainerScope container={container}>
      <MvChatEmojiPanel key={opening} mode="recent" onEmojiSelected={({ text }) => (written += text)} />
    </ContainerScope>
  );
  const draw = mountInTest(strip(1));
  const emojis = () => [...document.querySelectorAll<HTMLElement>('[role=button]')];
  // The buttons are looked up again for each tap, so a strip that reordered itself would write
  // something else.
  for (let tap = 0; tap < 3; tap++) await act(async () => emojis()[2]?.click());
  expect(written).toBe(third.repeat(3));
  draw(strip(2));
  expect(emojis().map(({ textContent }) => textContent)).toEqual(then);
});

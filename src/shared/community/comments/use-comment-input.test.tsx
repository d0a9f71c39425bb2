// @vitest-environment happy-dom
import { act } from 'react';
import { expect, it } from 'vitest';
import { CommunityTarget } from '@/core/network/api/community/community-target';
import { override } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { mountInTest } from '@/uikit/mount-in-test';
import { anna, openTestAccount } from '../../account/open-test-account';
import { useCommentInput } from './use-comment-input';

/**
 * Set again at each render, so the test reads what the hook returned last.
 */
let composer: ReturnType<typeof useCommentInput>;

function Composer() {
  composer = useCommentInput(CommunityTarget.post('1'));
  return null;
}

it('words that couldn’t be sent since the session had ended are there for their writer, and for nobody else', async () => {
  const preferences = override(preferencesStoreProvider, () => new PreferencesStore());
  const { container, signIn } = openTestAccount(anna, [preferences]);
  const open = () =>
    mountInTest(
      <ContainerScope container={container}>
        <Composer />
      </ContainerScope>,
    );
  const draw = open();
  composer.input.text.text = 'So true';
  // Taken while Anna is signed in, since it holds her id in its closure. The one returned after
  // signing out has no writer and would keep nothing.
  const { keepWords } = composer;
  await act(async () => signIn(null));
  draw(null);
  keepWords();
  // Who is signed in when the composer opens, who is afterwards, and the words expected. Anna
  // comes last because reading the words also removes them.
  for (const [reader, user, words] of [
    [{ ...anna, id: 'ben' }, { ...anna, id: 'ben' }, ''],
    // A guest signs in where they want to write.
    [null, anna, 'So true'],
  ] as const) {
    await act(async () => signIn(reader));
    const close = open();
    // For the guest this changes the key while the input is still empty, so the effect runs again
    // and fills it.
    await act(async () => signIn(user));
    expect(composer.input.text.text).toBe(words);
    close(null);
  }
});

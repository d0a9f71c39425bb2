// @vitest-environment happy-dom
import { act, useState } from 'react';
import { expect, it } from 'vitest';
import { ContainerScope } from '@/core/state/react-binding';
import { mountInTest } from '@/uikit/mount-in-test';
import { forOneUser } from './for-one-user';
import { anna, openTestAccount } from './open-test-account';

/**
 * The prop is only the initial state, so the text goes back to it only when the form is mounted
 * anew.
 */
function Form({ extra = 'nothing' }: { readonly extra?: string }) {
  const [text, write] = useState(extra);
  return (
    <button type="button" onClick={() => write('a secret')}>
      {text}
    </button>
  );
}

it.each([
  ['one user', anna, forOneUser(Form)],
  ['a guest', null, forOneUser(Form, { isForGuests: true })],
])(
  'what %s has typed is there when they have signed in, and gone when another does',
  async (_, writer, Page) => {
    const { container, signIn } = openTestAccount(writer);
    mountInTest(
      <ContainerScope container={container}>
        <Page extra="an order" />
      </ContainerScope>,
    );
    // Looked up each time, because a new key makes React build another button.
    const button = () => document.body.lastElementChild?.querySelector('button');
    expect(button()?.textContent).toBe('an order');
    await act(async () => button()?.click());
    // Signing out doesn't change the owner, so anna finds her text; after a guest she takes the
    // form over with its key unchanged.
    for (const user of [null, anna]) await act(async () => signIn(user));
    expect(button()?.textContent).toBe('a secret');
    // The new id changes the key, and the opening prop is dropped too: the default shows, not "an
    // order".
    await act(async () => signIn({ ...anna, id: 'ben' }));
    expect(button()?.textContent).toBe('nothing');
  },
);

// @vitest-environment happy-dom
import { act, useState } from 'react';
import { expect, it } from 'vitest';
import { ContainerScope } from '@/core/state/react-binding';
import { mountInTest } from '@/uikit/mount-in-test';
import { forOneUser } from './for-one-user';
import { anna, openTestAccount } from './open-test-account';

const Form = forOneUser(function Form() {
  const [text, write] = useState('nothing');
  return (
    <button type="button" onClick={() => write('a secret')}>
      {text}
    </button>
  );
});

it('what one user has typed is there when they sign in again, and gone when another does', async () => {
  const { container, signIn } = openTestAccount(anna);
  mountInTest(
    <ContainerScope container={container}>
      <Form />
    </ContainerScope>,
  );
  const button = () => document.querySelector('button');
  await act(async () => button()?.click());
  for (const user of [null, anna]) await act(async () => signIn(user));
  expect(button()?.textContent).toBe('a secret');
  await act(async () => signIn({ ...anna, id: 'ben' }));
  expect(button()?.textContent).toBe('nothing');
});

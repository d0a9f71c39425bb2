/*
 * Checks that the private chat calls cut a messaging name down to the number at its end before
 * sending it, and reject without any request when no number stands there.
 */
import { expect, it } from 'vitest';
import { container, ID, requests, testRequests } from '../test-requests';
import { imPrivateApiProvider } from './im-private-api';

const chat = container.read(imPrivateApiProvider);

testRequests([
  [
    () => chat.checkMessageSend({ targetUserId: ` pre_0_${ID} ` }),
    `POST /p/im/private/message/check {"targetUserId":${ID}}`,
  ],
]);

it('sends nothing where an identifier is none or there is nothing to do', async () => {
  requests.length = 0;
  await expect(chat.clearConversation({ targetUserId: 'u_abc' })).rejects.toThrow('非法 targetUserId: u_abc');
  expect(requests).toEqual([]);
});

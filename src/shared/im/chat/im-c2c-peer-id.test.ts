/*
 * Checks how the different names of one person are brought together, and what follows from that
 * for matching messages to a conversation and for filtering the list of conversations.
 */
import { expect, it, test } from 'vitest';
import { ImC2cPeerId } from './im-c2c-peer-id';
import { ImConversationScope } from './im-conversation-scope';
import { ImPersonalSessionListAllowlist } from './im-personal-session-list-allowlist';

const { toTencentPeer, toBusinessPersonalChannelId, samePersonalPeer } = ImC2cPeerId;

it.each(['u_10086', 'U_10086', '0_10086', '10086', 'pre_0_10086', ' 10086 '])('%j names a person', (id) => {
  expect([toTencentPeer(id), toBusinessPersonalChannelId(id)]).toEqual(['u_10086', '0_10086']);
});

// Without digits alone at the end, or with a hyphen in the prefix, an id comes back unchanged.
it.each(['u_', 'u_abc', '0_12a', 'dev-0_12', '0_', 'customer_service'])('%j names nobody', (id) => {
  expect(toTencentPeer(id)).toBe(id);
});

test('a conversation knows its messages by whatever name they come', () => {
  expect(samePersonalPeer('7', 'dev_0_7')).toBe(true);
  // Both are equal once trimmed, yet a blank names nobody and so matches nothing.
  expect(samePersonalPeer('', ' ')).toBe(false);
  const scope = new ImConversationScope('a:b', 3, '0_7');
  expect(scope.matchesChannel('u_7', 1)).toBe(true);
  expect(scope.matchesChannel('u_7', 2)).toBe(false);
  expect(new ImConversationScope('a', 2, '0_7').matchesChannel('u_7', 2)).toBe(false);
  // The colon in the uid is escaped, which keeps it apart from the separators.
  expect(scope.listenerKey).toBe('a%3Ab:3:0_7');
});

test('the service’s own accounts are nobody to chat with', () => {
  const ids = [
    'c2c_administrator',
    'administrator_2',
    'customer_service',
    'c2c_2_1_1_9',
    ' ',
    'administrators',
  ];
  expect(ids.filter(ImPersonalSessionListAllowlist.allowsConversationId)).toEqual(['administrators']);
});

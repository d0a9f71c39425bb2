/**
 * One person has two names: the service and the app know `10086` and the conversation with them as `0_10086` (an
 * environment may stand before it), the messaging cloud knows `u_10086`. What names no person stays as it is.
 */
const PERSON = /^(?:(?:[A-Za-z]+_)?0_|[uU]_\s*)?(\d+)$/;

const personIn = (id: string): string | null => PERSON.exec(id)?.[1] ?? null;

function named(id: string, prefix: string): string {
  const text = id.trim();
  const person = personIn(text);
  return person === null ? text : prefix + person;
}

export const ImC2cPeerId = {
  toTencentPeer: (id: string): string => named(id, 'u_'),
  toBusinessPersonalChannelId: (id: string): string => named(id, '0_'),
  samePersonalPeer: (one: string, other: string): boolean =>
    one.trim() !== '' && named(one, '0_') === named(other, '0_'),
};

import { clock } from '@/core/async/clock';
import { randomHex } from '@/core/crypto/random-hex';

/** What the app calls a player or a pusher of the host. No other was ever called so. */
export const newIdentifier = (): string => `${clock.now().toString(16)}-${randomHex(8)}`;

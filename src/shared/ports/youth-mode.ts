/** Answered by `features/youth-mode/connections.ts`. */
import { valuePort } from './port';

/**
 * Says false until the feature's own value is there.
 */
export const youthModeEnabledProvider = valuePort<boolean>('youthModeEnabledProvider', false);

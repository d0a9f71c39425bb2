import { channel, method } from '../channel';
import { mapOf, oneOf } from '../shapes';

export type Permission = 'camera' | 'microphone' | 'installPackages';

/** `denied`: not given, but the user can be asked. */
const status = oneOf('granted', 'denied', 'permanentlyDenied', 'restricted', 'limited');
export type PermissionStatus = ReturnType<typeof status>;

/**
 * What the user lets the application do.
 *
 * - `read` answers the status of each named permission by its name, without asking anybody.
 * - `request` asks the user for all of them at once and answers the same when the user has decided.
 */
export const permissionsChannel = channel('morvane/permissions', {
  read: method<{ permissions: readonly Permission[] }, Record<string, PermissionStatus>>(mapOf(status)),
  request: method<{ permissions: readonly Permission[] }, Record<string, PermissionStatus>>(mapOf(status)),
});

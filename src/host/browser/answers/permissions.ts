import { type Permission, type PermissionStatus, permissionsChannel } from '../../channels/permissions';
import { answering } from '../stand-in';

const asTheBrowserSays = { granted: 'granted', prompt: 'denied', denied: 'permanentlyDenied' } as const;

/**
 * Camera and microphone are the browser's to give, and it asks the user itself; whatever else is asked for is given.
 * The workbench can refuse in the user's place.
 */
export const standIn = answering(permissionsChannel, ({ switches }) => {
  const given = new Set<Permission>();
  const refusal = (permission: Permission) =>
    switches.get<PermissionStatus | null>(`permission.${permission}`, null);

  async function read(permission: Permission): Promise<PermissionStatus> {
    const refused = refusal(permission);
    if (refused) return refused;
    if (given.has(permission)) return 'granted';
    if (permission === 'installPackages') return 'denied';
    const { state } = await navigator.permissions.query({ name: permission as PermissionName });
    return asTheBrowserSays[state];
  }

  async function readAll(permissions: readonly Permission[]): Promise<Record<string, PermissionStatus>> {
    await switches.settled;
    const statuses = permissions.map(async (permission) => [permission, await read(permission)] as const);
    return Object.fromEntries(await Promise.all(statuses));
  }

  /** False when the user says no. A machine without a camera refuses nothing. */
  async function openDevices(video: boolean, audio: boolean): Promise<boolean> {
    try {
      if (!video && !audio) return true;
      const stream = await navigator.mediaDevices.getUserMedia({ video, audio });
      for (const track of stream.getTracks()) track.stop();
      return true;
    } catch (error) {
      return (error as Error).name === 'NotFoundError';
    }
  }

  return {
    read: ({ permissions }) => readAll(permissions),
    async request({ permissions }) {
      await switches.settled;
      const wanted = permissions.filter((permission) => !refusal(permission));
      if (await openDevices(wanted.includes('camera'), wanted.includes('microphone'))) {
        for (const permission of wanted) given.add(permission);
      }
      return readAll(permissions);
    },
  };
});

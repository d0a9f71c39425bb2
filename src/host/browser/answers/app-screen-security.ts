import { appScreenSecurityChannel } from '../../channels/app-screen-security';
import { answering } from '../stand-in';

/** A page can't keep itself out of anything. That it should stands on it, for whoever looks. */
export const standIn = answering(appScreenSecurityChannel, () => ({
  setProtectionEnabled({ enabled }) {
    document.documentElement.toggleAttribute('data-screen-protected', enabled);
  },
}));

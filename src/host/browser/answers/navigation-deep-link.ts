import { navigationDeepLinkChannel } from '../../channels/navigation-deep-link';
import { answering } from '../stand-in';

/** `?link=` in the address that the page was opened at stands for the link that started the application. */
export const standIn = answering(navigationDeepLinkChannel, () => ({
  getInitialLink() {
    // By now the address has followed the app to another page.
    const [opened] = performance.getEntriesByType('navigation');
    return opened ? new URL(opened.name).searchParams.get('link') : null;
  },
}));

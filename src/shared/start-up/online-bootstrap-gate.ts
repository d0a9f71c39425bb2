import { Log } from '@/core/log/log';
import { connectivityServiceProvider } from '@/core/network/connectivity-service';
import { provide } from '@/core/state/provider';
import { storageServiceProvider } from '@/core/storage/storage-service';
import { PRIVACY_CONSENT_KEY } from './privacy-consent';

/** `restricted`: there is a connection, but it leads nowhere. */
export type OnlineBootstrapGateStatus =
  'ready' | 'waitingPrivacyConsent' | 'waitingNetworkPermission' | 'noNetwork' | 'restricted';

type Check = () => Promise<boolean>;

interface Checks {
  readonly privacyConsentCheck: Check;
  readonly networkPermissionCheck: Check;
  readonly connectionCheck: Check;
  readonly networkProbe: Check;
}

/** Decides whether work of the start may go online now. */
export class OnlineBootstrapGate {
  constructor(private readonly checks: Checks) {}

  /** The first thing that is in the way. Never fails: what can't be found out is in the way. */
  async evaluate(): Promise<OnlineBootstrapGateStatus> {
    if (!(await holds(this.checks.privacyConsentCheck))) return 'waitingPrivacyConsent';
    if (!(await holds(this.checks.networkPermissionCheck))) return 'waitingNetworkPermission';
    if (!(await holds(this.checks.connectionCheck))) return 'noNetwork';
    return (await holds(this.checks.networkProbe)) ? 'ready' : 'restricted';
  }
}

async function holds(check: Check): Promise<boolean> {
  try {
    return await check();
  } catch (error) {
    Log.w('[OnlineBootstrapGate] check failed', error);
    return false;
  }
}

export const onlineBootstrapGateProvider = provide(
  'onlineBootstrapGateProvider',
  (ref) => {
    const storage = ref.handle(storageServiceProvider);
    const connectivity = ref.handle(connectivityServiceProvider);
    const hasConnection = () => connectivity.hasConnection();
    return new OnlineBootstrapGate({
      privacyConsentCheck: async () => storage.getBool(PRIVACY_CONSENT_KEY) === true,
      networkPermissionCheck: async () => true,
      connectionCheck: hasConnection,
      networkProbe: hasConnection,
    });
  },
  { keep: 'app' },
);

import { provideAsync } from '@/core/state/provider';
import { type PackageInfo, packageInfoChannel } from '@/host/channels/package-info';
import { hostBridgeProvider } from '@/host/host-bridge';

/** The version that is installed. */
export const packageInfoProvider = provideAsync<PackageInfo>(
  'packageInfoProvider',
  (ref) => ref.handle(hostBridgeProvider).invoke(packageInfoChannel, 'read'),
  { keep: 'app' },
);

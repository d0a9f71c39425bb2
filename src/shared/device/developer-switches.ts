import { Env } from '@/core/config/env';
import { Log } from '@/core/log/log';
import { provide } from '@/core/state/provider';
import { type DeveloperSwitches, developerSwitchesChannel } from '@/host/channels/developer-switches';
import { hostBridgeProvider } from '@/host/host-bridge';
import { HostUnsupportedError } from '@/host/host-errors';

const kept = { keep: 'app' } as const;

/** Off for everybody but those who build the app; they switch them at the workbench. */
const developerSwitchesProvider = provide<DeveloperSwitches>(
  'developerSwitchesProvider',
  (ref) => {
    if (Env.instance.environment !== 'prod') {
      const bridge = ref.handle(hostBridgeProvider);
      const show = (switches: DeveloperSwitches) => ref.set(switches);
      ref.onDispose(bridge.listen(developerSwitchesChannel, 'changed', show));
      bridge.invoke(developerSwitchesChannel, 'read').then(show, (error) => {
        if (!(error instanceof HostUnsupportedError))
          Log.w('[DeveloperSwitches] unknown, all are off', error);
      });
    }
    return { developerMode: false, alipaySandbox: false, dramaMockData: false };
  },
  kept,
);

/** Offers what isn't ready for everybody: paying from the balance. */
export const developerModeProvider = provide<boolean>(
  'developerModeProvider',
  (ref) => ref.watch(developerSwitchesProvider, ({ developerMode }) => developerMode),
  kept,
);

export const alipaySandboxModeProvider = provide<boolean>(
  'alipaySandboxModeProvider',
  (ref) => ref.watch(developerSwitchesProvider, ({ alipaySandbox }) => alipaySandbox),
  kept,
);

/** Shows dramas and deliveries that are made up. */
export const dramaMockDataProvider = provide<boolean>(
  'dramaMockDataProvider',
  (ref) => ref.watch(developerSwitchesProvider, ({ dramaMockData }) => dramaMockData),
  kept,
);

import { channel, method } from '../channel';
import { record, truth } from '../shapes';

/** Variants for those who build the app. */
export interface DeveloperSwitches {
  /** Shows what isn't ready for everybody. */
  readonly developerMode: boolean;
  /** Alipay's trial surroundings, in which no money moves. */
  readonly alipaySandbox: boolean;
  /** Dramas and deliveries that are made up. */
  readonly dramaMockData: boolean;
}

const switches = record<DeveloperSwitches>({
  developerMode: truth,
  alipaySandbox: truth,
  dramaMockData: truth,
});

/** `read` answers how the switches stand, `changed` tells each change. A host for everybody has no such channel. */
export const developerSwitchesChannel = channel(
  'morvane/developer_switches',
  { read: method<void, DeveloperSwitches>(switches) },
  { changed: switches },
);

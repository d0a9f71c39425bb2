import { channel } from '../channel';
import { record, text } from '../shapes';

/** What the live SDK as a whole has to say: lines for the log, with the type "onLog". */
export const liveCloudPremierChannel = channel(
  'live_cloud_premier',
  {},
  { onPremierListener: record<{ type: string; params: unknown }>({ type: text, params: (value) => value }) },
);

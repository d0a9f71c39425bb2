/*
 * Answers the developer channel from three workbench switches, each off until somebody sets it. A
 * change of any one tells all three values again, so a listener never has to merge a partial
 * update.
 */
import { developerSwitchesChannel } from '../../channels/developer-switches';
import { answering } from '../stand-in';

const MODE = 'developer.mode';
const SANDBOX = 'developer.alipay-sandbox';
const MOCK_DATA = 'developer.drama-mock-data';

export const standIn = answering(developerSwitchesChannel, ({ switches, tell }) => {
  const read = () => ({
    developerMode: switches.get(MODE, false),
    alipaySandbox: switches.get(SANDBOX, false),
    dramaMockData: switches.get(MOCK_DATA, false),
  });
  for (const name of [MODE, SANDBOX, MOCK_DATA]) {
    switches.listen(name, false, () => tell(developerSwitchesChannel, 'changed', read()));
  }
  return { read };
});

/*
 * Feeds raw answers to the fan club records and compares what comes out, above all for second
 * names, skipped entries and an overview that isn't nested.
 */
import { testReadings, testRefusals } from '../test-records';
import {
  FanClubHomeDto,
  FanClubLiveRoomPanelDto,
  FanClubMemberPageDto,
  FanClubMyItemDto,
} from './fan-club-dto';

testReadings([
  [
    FanClubMyItemDto,
    { clubLevel: ' 3 ', currentLevelGrowthValue: 'abc', memberCurrentLevelGrowthValue: 7 },
    { clubLevel: 3, currentLevelGrowthValue: 7 },
  ],
  [
    FanClubMemberPageDto,
    { records: null, list: [{ totalContributionAmount: 12.5 }, 5] },
    { records: [{ totalContributionAmount: '12.5' }] },
  ],
  [FanClubLiveRoomPanelDto, { clubId: 1, currentLevel: 2 }, { overview: { clubId: '1', currentLevel: 2 } }],
]);

// Text in place of a strict number has to fail and name the field.
testRefusals([[FanClubHomeDto, { clubLevel: '3' }, 'Expected a number as "clubLevel"']]);

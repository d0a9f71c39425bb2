/*
 * Checks that a number as levelName is refused with a message naming the field.
 */
import { testRefusals } from '../test-records';
import { PartnerInfoDto } from './partner-api';

testRefusals([[PartnerInfoDto, { levelName: 3 }, 'Expected a string as "levelName"']]);

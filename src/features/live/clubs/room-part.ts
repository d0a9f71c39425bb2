/*
 * Names the providers that work during a visit: both roles get the opener of the club's sheet and
 * the club's news, and the audience also gets the upkeep of its own membership.
 */
import type { RoomParts } from '../room/visit/begin-visit';
import { clubNewsProvider } from './presentation/membership/hear-club-news';
import { clubSheetOpenerProvider } from './presentation/membership/open-club-sheet';
import { viewersMembershipProvider } from './presentation/membership/viewers-membership';

const always = [clubSheetOpenerProvider, clubNewsProvider];

export const roomParts: RoomParts = { audience: [...always, viewersMembershipProvider], anchor: always };

/*
 * Checks that the anchor's id lands in the path and that a keyword keeps its spaces.
 */
import { container, ID, testRequests } from '../test-requests';
import { fanClubApiProvider } from './fan-club-api';

testRequests([
  [
    () => container.read(fanClubApiProvider).getMembers({ anchorId: ID, pageNum: 1, keyword: ' a ' }),
    `GET /p/live/fanClub/${ID}/members?pageNum=1&pageSize=20&keyword=+a+`,
  ],
]);

/*
 * Checks that a blank category is left out of the search address.
 */
import { container, testRequests } from '../test-requests';
import { dramaApiProvider } from './drama-api';

testRequests([
  [
    () => container.read(dramaApiProvider).search({ size: 7, categoryId: '' }),
    'GET /p/video/search?current=1&size=7',
  ],
]);

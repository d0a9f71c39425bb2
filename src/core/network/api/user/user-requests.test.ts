/*
 * Checks that an empty keyword stays out of the mall page's query while `digits` goes in.
 */
import { container, testRequests } from '../test-requests';
import { prettyNoApiProvider } from './pretty-no-api';

testRequests([
  [
    () => container.read(prettyNoApiProvider).getMallPage({ current: 1, digits: 6, keyword: '' }),
    'GET /p/user/pretty-no/mall/page?current=1&size=20&digits=6',
  ],
]);

/*
 * Holds each call of the notification API to its method, path and JSON body. A "readStatus" that
 * isn't given is missing from the body, while 0 is sent, so it must not be dropped for being
 * falsy. The calls share one API, read once from the test container.
 */
import { container, testRequests } from '../test-requests';
import { appNotificationApiProvider } from './app-notification-api';

const api = container.read(appNotificationApiProvider);

testRequests([
  [() => api.overview(), 'POST /p/app-notification/overview'],
  [
    () => api.page({ category: 'SYSTEM', pageNo: 1, pageSize: 20 }),
    'POST /p/app-notification/page {"category":"SYSTEM","pageNo":1,"pageSize":20}',
  ],
  [
    () => api.page({ category: 'INTERACTION', pageNo: 2, pageSize: 100, readStatus: 0 }),
    'POST /p/app-notification/page {"category":"INTERACTION","pageNo":2,"pageSize":100,"readStatus":0}',
  ],
  [
    () => api.detail({ notificationId: '7', markRead: false }),
    'POST /p/app-notification/detail {"notificationId":"7","markRead":false}',
  ],
  [() => api.markRead({ notificationId: '7' }), 'POST /p/app-notification/read {"notificationId":"7"}'],
  [
    () => api.markCategoryRead({ category: 'INTERACTION' }),
    'POST /p/app-notification/read/category {"category":"INTERACTION"}',
  ],
]);

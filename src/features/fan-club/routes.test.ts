/*
 * Checks which addresses the fan club routes open, with which parameters, and which they refuse.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

// The long id goes beyond the integers that a number holds exactly, so ids must stay strings. In
// the rank cases a plus stands for a space and is trimmed, "Weekly" is dropped for its capital,
// and anchor-id wins over anchorId.
testRoutes(routes, {
  plain: ['/mine/fan-clubs'],
  opens: [
    ['/mine/fan-club/member-search/7', '/mine/fan-club/member-search/:anchorId', { anchorId: '7' }],
    ['/mine/fan-club/7/level-rules', '/mine/fan-club/:anchorId/level-rules', { anchorId: '7' }],
    [
      '/mine/fan-club/1234567890123456789?page-title=a+b',
      '/mine/fan-club/:anchorId',
      { anchorId: '1234567890123456789', pageTitle: 'a b' },
    ],
    ['/mine/my-fan-club/7', '/mine/my-fan-club/:anchorId', { anchorId: '7' }],
    ['/mine/my-fan-club/7/manage', '/mine/my-fan-club/:anchorId/manage', { anchorId: '7' }],
    [
      '/mine/fan-assist-rank?period=weekly&anchorId=+88+',
      '/mine/fan-assist-rank',
      { period: 'weekly', anchorId: '88' },
    ],
    [
      '/mine/fan-assist-rank?period=Weekly&anchor-id=77&anchorId=5',
      '/mine/fan-assist-rank',
      { anchorId: '77' },
    ],
    ['/mine/fan-assist-rank?anchorId=abc', '/mine/fan-assist-rank', {}],
  ],
  refuses: ['/mine/fan-club/abc', '/mine/fan-club/member-search/level-rules'],
});

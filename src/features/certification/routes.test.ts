/*
 * Checks which addresses the certification routes open, with which parameters, and which they
 * refuse.
 */
import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

// An entry in `opens` is an address, its path and the parameters read from it. The text 'false'
// must arrive as a boolean, while 'yes' is refused, as is a missing or unknown status.
testRoutes(routes, {
  plain: [
    '/mine/anchor-qualification-verification',
    '/mine/settlement-auth',
    '/mine/settlement-auth/add-bank-card',
    '/mine/settlement-auth/add-enterprise',
    '/mine/certification-center',
  ],
  opens: [
    ['/mine/personal-real-name-verification', '/mine/personal-real-name-verification', {}],
    [
      '/mine/personal-real-name-verification?force-form=false',
      '/mine/personal-real-name-verification',
      { forceForm: false },
    ],
    [
      '/mine/real-name-verification-status?status=failed&reason=x',
      '/mine/real-name-verification-status',
      { status: 'failed', reason: 'x' },
    ],
  ],
  refuses: [
    '/mine/personal-real-name-verification?force-form=yes',
    '/mine/real-name-verification-status',
    '/mine/real-name-verification-status?status=rejected',
  ],
});

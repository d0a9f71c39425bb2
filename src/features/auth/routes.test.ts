import { testRoutes } from '@/shared/navigation/test-routes';
import { routes } from './routes';

testRoutes(routes, {
  opens: [
    ['/login', '/login', {}],
    ['/login?redirect-to=%2Fmine%3Fa%3D1', '/login', { redirectTo: '/mine?a=1' }],
    ['/login/sms?redirect-to=%2F', '/login/sms', { redirectTo: '/' }],
  ],
});

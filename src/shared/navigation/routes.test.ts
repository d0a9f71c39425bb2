/*
 * Checks that an encoded address reaches the web view page decoded.
 */
import { routes } from './routes';
import { testRoutes } from './test-routes';

testRoutes(routes, {
  opens: [['/webview?url=about%3Ablank', '/webview', { url: 'about:blank' }]],
});

/*
 * Ties four auth ports to the code that answers them, with a dynamic import behind each. The
 * controller's entry hands over the loaded provider itself, while the other three resolve theirs
 * through the ref and hand over what it gives.
 */
import {
  authControllerProvider,
  authRepositoryProvider,
  oneClickLoginPrewarmProvider,
  wechatAppAuthServiceProvider,
} from '@/shared/ports/auth';
import { answer } from '@/shared/ports/port';

export const connections = [
  answer(
    authControllerProvider,
    () => import('./presentation/session/auth-controller'),
    (code) => code.authControllerProvider,
  ),
  answer(
    authRepositoryProvider,
    () => import('./data/auth-repository'),
    (code, ref) => ref.handle(code.authRepositoryProvider),
  ),
  answer(
    wechatAppAuthServiceProvider,
    () => import('./data/wechat-app-auth-channel-service'),
    (code, ref) => ref.handle(code.wechatAppAuthServiceProvider),
  ),
  answer(
    oneClickLoginPrewarmProvider,
    () => import('./data/one-click-login-prewarm'),
    (code, ref) => ref.handle(code.oneClickLoginPrewarmProvider),
  ),
];

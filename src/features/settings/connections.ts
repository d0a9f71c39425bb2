/*
 * Answers the shared port for the payment password page; the page's module comes in through a
 * dynamic import.
 */
import { answer } from '@/shared/ports/port';
import { payPasswordPageProvider } from '@/shared/ports/settings';

export const connections = [
  answer(
    payPasswordPageProvider,
    () => import('./presentation/pay-password/pay-password-page'),
    ({ PayPasswordPage }) =>
      async () =>
        PayPasswordPage,
  ),
];

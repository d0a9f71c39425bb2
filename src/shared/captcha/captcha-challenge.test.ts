/*
 * Checks the controller against a fake service whose refusal comes only when the test lets it,
 * after the next puzzle is there.
 */
import { expect, it, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { Log } from '@/core/log/log';
import { captchaApiProvider } from '@/core/network/api/auth/captcha-api';
import { Container, override } from '@/core/state/container';
import { captchaChallengeProvider } from './captcha-challenge';

// The refusal is logged on its way, which would clutter the test's output.
vi.spyOn(Log, 'e').mockImplementation(() => {});

it('a puzzle that was wrong leaves the next one alone, which the user has asked for meanwhile', async () => {
  const refusal = deferred<void>();
  let made = 0;
  const api = {
    getCaptcha: async () => ({ token: String(++made), secretKey: '' }),
    checkCaptcha: () => refusal.promise,
  };
  const container = new Container({ overrides: [override(captchaApiProvider, () => api as never)] });
  const challenge = container.handle(captchaChallengeProvider);
  // The controller loads its first puzzle by itself, and `answer` does nothing before that has
  // come.
  await expect.poll(() => challenge.state.face).toBe('puzzle');
  const answered = challenge.answer(12);
  await challenge.load();
  // The state is puzzle 2 by now and no longer the one being checked, so the refusal may not write
  // 'failed' over it.
  refusal.reject(new Error('wrong'));
  expect(await answered).toBeNull();
  expect(challenge.state).toMatchObject({ face: 'puzzle', captcha: { token: '2' } });
});

/*
 * Runs the deletion controller against a test account with a faked repository, without drawing a
 * page. Messages, questions and logs are spied on, and a test clock moves time on. The tests cover
 * when a code is sent, what a captcha changes, and that a deletion runs once and keeps the reason
 * for a refusal.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { testClock } from '@/core/async/test-clock';
import { Log } from '@/core/log/log';
import { ApiException } from '@/core/network/api-exception';
import { override } from '@/core/state/container';
import { anna, openTestAccount } from '@/shared/account/open-test-account';
import { AnjiCaptchaDialog } from '@/shared/captcha/anji-captcha-dialog';
import { authRepositoryProvider } from '@/shared/ports/auth';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { accountDeletionProvider } from './account-deletion';

const clock = testClock();
beforeEach(() => {
  vi.spyOn(Log, 'w').mockReturnValue();
  vi.spyOn(MvToast, 'show').mockReturnValue();
  // Each question is answered with yes, so confirm() goes straight on to the deletion.
  vi.spyOn(MvModal, 'showConfirm').mockResolvedValue(true);
});
afterEach(() => vi.restoreAllMocks());

const toasts = () => vi.mocked(MvToast.show).mock.calls.map(([, words]) => words);

/**
 * Sets up a signed-in account and the controller. `sent` collects the requests for a code;
 * `answers` is a queue of replies, and once it is empty the reply is {}, which counts as sent.
 */
function open({ mobile = '13800138000' as string | null } = {}) {
  const sent: object[] = [];
  const answers: object[] = [];
  const destroyAccount = vi.fn(async (_: string) => {});
  const { container } = openTestAccount(
    { ...anna, mobile },
    [
      override(
        authRepositoryProvider,
        () =>
          ({
            async sendDestroyAccountSms(ask: object) {
              sent.push(ask);
              return answers.shift() ?? {};
            },
          }) as never,
      ),
    ],
    { destroyAccount },
  );
  const page = { isShown: true, container };
  container.listen(accountDeletionProvider, () => {});
  const deletion = container.handle(accountDeletionProvider);
  // With the notice agreed to, apply() doesn't open the agreement dialog.
  deletion.set({ isNoticeAgreed: true });
  return { deletion, screen: page as never, page, sent, answers, destroyAccount };
}

it('sends one code for each page, and another only after the pause', async () => {
  const { deletion, screen, sent } = open();
  await deletion.apply(screen);
  expect([deletion.state.step, sent.length]).toEqual(['verify', 1]);
  deletion.back();
  await deletion.apply(screen);
  await deletion.sendSms(screen);
  // Two different rules hold the second code back: apply() sends none once one was sent, and the
  // direct call falls within the pause.
  expect(sent).toHaveLength(1);
  await clock.pass(60_000);
  await deletion.sendSms(screen);
  expect(sent).toHaveLength(2);
});

it('without a phone nothing begins', async () => {
  const { deletion, screen, sent } = open({ mobile: null });
  await deletion.apply(screen);
  // The one toast asks for a phone to be bound.
  expect([deletion.state.step, sent, toasts().length]).toEqual(['notice', [], 1]);
});

// The columns after the name are the captcha's proof, the replies after the first, the number of
// requests and the number of toasts. A closed captcha ends things silently after one request.
it.each([
  ['closed', undefined, [], 1, 0],
  ['solved', 'proof', [{}], 2, 1],
  ['solved, but not for the service', 'proof', [{ needCaptchaVerification: true }], 2, 1],
])('a captcha that is %s', async (_, proof, then, count, said) => {
  const { deletion, screen, sent, answers } = open();
  vi.spyOn(AnjiCaptchaDialog, 'show').mockResolvedValue(proof);
  answers.push({ needCaptchaVerification: true }, ...then);
  await deletion.sendSms(screen);
  expect([sent.length, toasts().length, deletion.state.isSendingSms]).toEqual([count, said, false]);
  // Success and a second demand for a captcha both give one toast, so the pause is what tells them
  // apart: it starts only when a code was sent.
  const wasSent = then.length === 1 && !('needCaptchaVerification' in (then[0] as object));
  expect(deletion.state.pause !== null).toBe(wasSent);
});

it('deletes once, and says why it could not', async () => {
  const { deletion, screen, destroyAccount } = open();
  deletion.set({ code: '12345' });
  deletion.goToConfirmation(screen);
  // Five digits aren't enough, so the step hasn't moved.
  expect(deletion.state.step).toBe('notice');
  deletion.set({ code: '123456' });
  deletion.goToConfirmation(screen);
  const answer = deferred<void>();
  destroyAccount.mockReturnValueOnce(answer.promise);
  // Both calls start before either deletion runs, so both questions are asked; the second check,
  // after the question, has to stop one of them.
  const asked = Promise.all([deletion.confirm(screen), deletion.confirm(screen)]);
  // Lets the answered questions through, so the deletion is under way before the next two calls.
  await clock.pass(0);
  // Neither this nor the step back may change anything while the service is working.
  deletion.thinkAgain();
  deletion.back();
  answer.reject(new ApiException('还有未完成的订单', '409'));
  await asked;
  expect(destroyAccount).toHaveBeenCalledTimes(1);
  expect(deletion.state).toMatchObject({ step: 'confirm', refusal: '还有未完成的订单', isDestroying: false });
  // Going back drops the refusal but keeps the code.
  deletion.back();
  expect(deletion.state).toMatchObject({ step: 'verify', refusal: null, code: '123456' });
});

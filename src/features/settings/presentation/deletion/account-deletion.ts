/**
 * The way to the end of an account: the notice, a code to the bound phone, and the last question. The steps only show
 * what stands here.
 */
import { Deadline } from '@/core/async/deadline';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { Controller, provideController } from '@/core/state/provider';
import type { ScreenContext } from '@/router/screen-context';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { currentUserActionsProvider } from '@/shared/account/current-user-actions';
import { showPreviewCode } from '@/shared/account/preview-code-sheet';
import { isSmsPreviewOnlyAvailable } from '@/shared/account/sms-preview-only-toggle';
import { showAccountCancellationAgreementDialog } from '@/shared/agreements/agreement-dialogs';
import { AnjiCaptchaDialog } from '@/shared/captcha/anji-captcha-dialog';
import { authRepositoryProvider } from '@/shared/ports/auth';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { accountPhone } from '../../domain/account-phone';

/**
 * Checked both before the last step and again just before the deletion.
 */
export const CODE_DIGITS = 6;
/**
 * Counted from the moment the service's answer is handled, not from the tap.
 */
const PAUSE_MS = 60_000;
const FAILURE_MS = 3000;

export interface AccountDeletionState {
  readonly step: 'notice' | 'verify' | 'confirm';
  readonly isNoticeAgreed: boolean;
  readonly isSendingSms: boolean;
  /** No other code can be asked for before then. */
  readonly pause: Deadline | null;
  readonly code: string;
  /** Has the code shown instead of sent; only in builds for trials. */
  readonly isPreviewWanted: boolean;
  /**
   * While this is set, back() and thinkAgain() leave the state alone and a second deletion can't
   * start.
   */
  readonly isDestroying: boolean;
  /** Why the service has refused. */
  readonly refusal: string | null;
}

/**
 * Keeps the whole flow in one state and makes the calls behind it. The methods that may show
 * something take the screen as an argument and check it again after waiting, because the user can
 * leave in between.
 */
export class AccountDeletion extends Controller<AccountDeletionState> {
  /**
   * Makes apply() send by itself only until a first code has gone out; later ones have to be asked
   * for through sendSms(). Going back to the notice doesn't reset it.
   */
  private hasSentCode = false;

  protected override build(): AccountDeletionState {
    return {
      step: 'notice',
      isNoticeAgreed: false,
      isSendingSms: false,
      pause: null,
      code: '',
      isPreviewWanted: true,
      isDestroying: false,
      refusal: null,
    };
  }

  /**
   * Merges a part into the state; fields that aren't named keep their values.
   */
  set(change: Partial<AccountDeletionState>): void {
    this.update((state) => ({ ...state, ...change }));
  }

  /** One step back; false on the first one. */
  back(): boolean {
    const { step, isDestroying } = this.state;
    if (step === 'notice') return false;
    // During a deletion nothing moves, yet the result is still true: the page takes that as
    // handled and stays open.
    if (!isDestroying) this.set(step === 'confirm' ? { step: 'verify', refusal: null } : { step: 'notice' });
    return true;
  }

  async apply(screen: ScreenContext): Promise<void> {
    if (!this.state.isNoticeAgreed) {
      if (!(await showAccountCancellationAgreementDialog(screen)) || !screen.isShown) return;
      this.set({ isNoticeAgreed: true });
    }
    if (!this.hasPhone(screen)) return;
    // The step changes before the request, so the user doesn't wait for the network on the notice.
    // Only the usual success toast is left out for this first code; failures and a preview code
    // still show.
    this.set({ step: 'verify', code: '' });
    if (!this.hasSentCode) await this.sendSms(screen, { isToldWhenSent: false });
  }

  async sendSms(screen: ScreenContext, { isToldWhenSent = true } = {}): Promise<void> {
    // The code as it stands before the request is kept, to tell later whether the user has typed
    // meanwhile.
    const { isSendingSms, pause, isPreviewWanted, code: old } = this.state;
    if (!this.hasPhone(screen) || isSendingSms || (pause && !pause.isOver)) return;
    this.set({ isSendingSms: true });
    const repository = this.ref.container.read(authRepositoryProvider);
    const previewOnly = isSmsPreviewOnlyAvailable() && isPreviewWanted;
    try {
      let sent = await repository.sendDestroyAccountSms({ previewOnly });
      if (sent?.needCaptchaVerification) {
        const captcha = screen.isShown ? await AnjiCaptchaDialog.show(screen) : undefined;
        // A closed captcha or a page that was left isn't an error. No pause has begun, so the user
        // can ask again at once; `finally` ends the sending state.
        if (!captcha || !screen.isShown) return;
        sent = await repository.sendDestroyAccountSms({ previewOnly, captcha });
        // It has sent nothing yet.
        if (sent?.needCaptchaVerification)
          throw new ApiException(
            sent.message?.trim() || pick('验证未通过，请重试', 'Verification failed, please try again'),
          );
      }
      if (!screen.isShown) return;
      this.hasSentCode = true;
      // The sending state ends here and not just in `finally`, because the preview sheet below is
      // awaited and would otherwise hold it for as long as it is open.
      this.set({ isSendingSms: false, pause: Deadline.in(PAUSE_MS) });
      // The new one may have come before this answer.
      if (this.state.code === old) this.set({ code: '' });
      const code = sent?.previewCode?.trim();
      const message = sent?.message?.trim() || null;
      if (code) {
        // The preview code is filled in only when the sheet's result says so.
        if (await showPreviewCode(screen, code, message)) this.set({ code });
      } else if (isToldWhenSent)
        MvToast.show(screen, message ?? pick('验证码发送成功', 'Verification code sent successfully'), {
          type: 'success',
        });
    } catch (error) {
      Log.w('[AccountCancellation] 发送注销验证码失败', error);
      if (screen.isShown) MvToast.show(screen, userWordsOf(error) ?? failed(), { type: 'error' });
    } finally {
      this.set({ isSendingSms: false });
    }
  }

  goToConfirmation(screen: ScreenContext): void {
    // Checks the length alone; whether the code is right is for the service to say.
    if (this.hasPhone(screen) && this.state.code.length === CODE_DIGITS) this.set({ step: 'confirm' });
  }

  async confirm(screen: ScreenContext): Promise<void> {
    // Keeps a new question from opening during a deletion. Two questions opened before it are
    // handled by the check in destroy().
    if (this.state.isDestroying) return;
    const isWanted = await MvModal.showConfirm(
      screen,
      pick(
        '注销后账号资料将无法恢复，请确认是否继续。',
        'After deletion, your account profile cannot be restored. Please confirm whether to continue.',
      ),
      {
        title: pick('再次确认注销', 'Confirm Again'),
        cancelText: pick('取消', 'Cancel'),
        confirmText: pick('确认注销', 'Confirm Deletion'),
        confirmColor: mvAccent,
        preset: 'splitAction',
      },
    );
    if (isWanted && screen.isShown) await this.destroy(screen);
  }

  /** Where the app goes on afterwards is for whoever signs the account out to say. */
  private async destroy(screen: ScreenContext): Promise<void> {
    // Read after the question was answered, so it reflects what happened while that was open.
    const { code, isDestroying } = this.state;
    if (isDestroying) return;
    // The default words apply when the argument is undefined, which is why null is turned into
    // undefined in the last case below.
    const fail = (words = failed()) =>
      screen.isShown && MvToast.show(screen, words, { type: 'error', duration: FAILURE_MS });
    if (code.length !== CODE_DIGITS) return void fail();
    this.set({ isDestroying: true, refusal: null });
    try {
      await this.ref.container.read(currentUserActionsProvider).destroyAccount(code);
      // Shown without a screen, since the page may have gone together with the signed-out account.
      MvToast.show(null, pick('账号已注销', 'Account deleted'), { type: 'success' });
    } catch (error) {
      Log.w('[AccountCancellation] 注销失败', error);
      const words = userWordsOf(error);
      // The service's own reason goes into the state, where it stays until back(), thinkAgain() or
      // a new attempt clears it; the other failures are passing toasts.
      if (error instanceof ApiException && words) this.set({ refusal: words });
      // It may be gone all the same.
      else if (error instanceof NetworkException && error.statusCode === null) fail(unknown());
      else fail(words ?? undefined);
    } finally {
      this.set({ isDestroying: false });
    }
  }

  /**
   * Returns to the notice from whichever step and, unlike a step back from the confirmation, also
   * empties the code. A running pause goes on.
   */
  thinkAgain(): void {
    if (!this.state.isDestroying) this.set({ step: 'notice', code: '', refusal: null });
  }

  /**
   * Tells the user itself when no phone is bound, so callers just stop on false.
   */
  private hasPhone(screen: ScreenContext): boolean {
    if (accountPhone(this.ref.container.read(currentUserProfileProvider))) return true;
    MvToast.show(
      screen,
      pick('请先绑定手机号后再注销账号', 'Bind a phone number before deleting your account'),
      { type: 'error' },
    );
    return false;
  }
}

/**
 * Functions rather than constants, so the language is chosen when the message is needed.
 */
const unknown = () =>
  pick(
    '网络中断，暂时查不到注销结果，请稍后重试',
    'Connection lost. We can’t tell yet whether your account was deleted. Please try again later.',
  );
const failed = () => pick('注销账号失败，请稍后重试', 'Failed to delete account. Please try again later.');

export const accountDeletionProvider = provideController(
  'accountDeletionProvider',
  () => new AccountDeletion(),
  {
    of: 'account',
  },
);

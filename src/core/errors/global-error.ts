import { NetworkException } from '../network/network-exception';
import { Controller, provideController } from '../state/provider';
import { userWordsOf } from './in-user-words';

/** A failure that somebody reports to the whole app, with the words that the user may read. */
export interface GlobalErrorState {
  readonly message: string;
  readonly isNetworkError: boolean;
  readonly isAuthError: boolean;
  /** What failed, if the reporter knows. */
  readonly error?: unknown;
}

/**
 * Where repositories report what has failed. Its value is what nobody has taken yet, the oldest first. The root of the
 * app takes the reports a moment later and decides what the user sees of them; until then a caller that tells the user
 * itself can take them back.
 */
export class GlobalError extends Controller<readonly GlobalErrorState[]> {
  protected override build(): readonly GlobalErrorState[] {
    return [];
  }

  /** For repositories: refusals and network failures have words for the user already, whatever else failed gets these. */
  reportFailure(error: unknown, otherwise: string): void {
    const words = userWordsOf(error) ?? otherwise;
    if (error instanceof NetworkException) this.reportNetworkError(words, error);
    else this.reportError(words, error);
  }

  reportError(message: string, error?: unknown): void {
    this.report({ message, isNetworkError: false, isAuthError: false, error });
  }

  reportNetworkError(message: string, error?: unknown): void {
    this.report({ message, isNetworkError: true, isAuthError: false, error });
  }

  /** The service takes the user for somebody who isn't signed in any more. */
  reportAuthError(message: string): void {
    this.report({ message, isNetworkError: false, isAuthError: true });
  }

  clearError(): void {
    if (this.state.length > 0) this.state = [];
  }

  /** For the root of the app: whoever takes the reports answers for them. */
  take(): readonly GlobalErrorState[] {
    const reports = this.state;
    this.clearError();
    return reports;
  }

  private report(state: GlobalErrorState): void {
    this.update((waiting) => [...waiting, state]);
  }
}

export const globalErrorProvider = provideController('globalErrorProvider', () => new GlobalError(), {
  keep: 'app',
});

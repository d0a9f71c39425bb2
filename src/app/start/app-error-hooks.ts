/**
 * The last stop of every failure that nobody has waited for. It is written down and reported, unless `ServiceCalls` has
 * done that; the user sees nothing of it, since what concerns the user goes through `GlobalError`.
 */
import type { ErrorInfo } from 'react';
import type { RootOptions } from 'react-dom/client';
import { Log } from '@/core/log/log';
import type { ServiceFailure } from '@/core/network/service-failure';
import { ProviderBuildModifyError } from '@/core/state/container';
import type { CrashReportingService } from '@/host/crash-reporting-service';
import { showStartFailure } from './start-failure';

export class AppErrorHooks {
  constructor(private readonly crashReporting: Pick<CrashReportingService, 'reportError'>) {}

  /** The browser goes on to print what the page throws: that stops nothing, and tests see it. */
  install(page: Pick<Window, 'addEventListener'>): void {
    page.addEventListener('error', ({ error, message }) => this.report('Platform Error', error ?? message));
    page.addEventListener('unhandledrejection', (event) => {
      const { reason }: { reason: Partial<ServiceFailure> | null } = event;
      if (reason?.isTold) event.preventDefault();
      else this.onUncaught(reason);
    });
  }

  /** For the root of what is drawn. */
  readonly whileDrawing: RootOptions = {
    onCaughtError: (...failure) => this.onUiError(...failure),
    onRecoverableError: (...failure) => this.onUiError(...failure),
    onUncaughtError: (...failure) => {
      this.onUiError(...failure);
      // Nothing is left of the app then, and a white page would say nothing.
      showStartFailure(failure[0]);
    },
  };

  readonly onUncaught = (error: unknown): void => {
    // The messaging SDK closes its database while calls are still under way; nothing is lost by it.
    if (String(error).includes('database_closed')) Log.w('Ignored IM database_closed async error', error);
    else void this.report('Uncaught Async Error', error);
  };

  private onUiError(error: unknown, { componentStack }: ErrorInfo): void {
    console.error(error, componentStack);
    void this.report('[UI] Error while drawing', error);
  }

  private async report(title: string, error: unknown): Promise<void> {
    if (error instanceof ProviderBuildModifyError) await dumpProviderWrites(error);
    Log.e(title, error);
    await this.crashReporting.reportError(error);
  }
}

/** Says who wrote what, and when. Fetched when it is needed, which is hardly ever. */
async function dumpProviderWrites(error: ProviderBuildModifyError): Promise<void> {
  try {
    const { dumpProviderWriteDiagnostics } = await import('@/core/state/provider-writes');
    dumpProviderWriteDiagnostics(error, 'provider_modify_while_building', error.stack);
  } catch (failure) {
    Log.w('No diagnostics', failure);
  }
}

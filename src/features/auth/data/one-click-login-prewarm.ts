import { provide } from '@/core/state/provider';
import type { OneClickLoginService, OneClickPrePhoneInfo } from '../domain/one-click-login';
import { oneClickLoginServiceProvider } from './chuanglan-one-click-login-service';

/** Fetches the number for the one-click login once for the whole run; only after a failure it is asked for again. */
export class OneClickLoginPrewarm {
  private known: Promise<OneClickPrePhoneInfo> | null = null;

  constructor(private readonly service: Pick<OneClickLoginService, 'prefetch'>) {}

  getOrPrefetch(): Promise<OneClickPrePhoneInfo> {
    if (!this.known) {
      const flight = this.service.prefetch();
      this.known = flight;
      flight.catch(() => {
        this.known = null;
      });
    }
    return this.known;
  }
}

export const oneClickLoginPrewarmProvider = provide(
  'oneClickLoginPrewarmProvider',
  (ref) => new OneClickLoginPrewarm(ref.handle(oneClickLoginServiceProvider)),
  { keep: 'app' },
);

import { Controller, provideController } from '@/core/state/provider';

/** The sub-tab that somebody wants the home page to show; null once it does, or when it has no such tab. */
export class HomePortalSubTabRequest extends Controller<number | null> {
  protected override build(): null {
    return null;
  }

  request(index: number): void {
    this.state = index;
  }

  clear(): void {
    this.state = null;
  }
}

export const homePortalSubTabRequestProvider = provideController(
  'homePortalSubTabRequestProvider',
  () => new HomePortalSubTabRequest(),
  { keep: 'app' },
);

import { Controller, provideController } from '@/core/state/provider';

/** Whether the loading card lies over every page. One flag for everybody: the first who hides it hides it for all. */
export class GlobalLoading extends Controller<boolean> {
  protected override build(): boolean {
    return false;
  }

  show(): void {
    this.state = true;
  }

  hide(): void {
    this.state = false;
  }
}

export const globalLoadingProvider = provideController('globalLoadingProvider', () => new GlobalLoading(), {
  keep: 'app',
});

import { inForegroundProvider } from '@/core/lifecycle/in-foreground-provider';
import type { Container } from '@/core/state/container';
import type { PageStack } from '@/router/page-stack';

/**
 * What runs beside the pages, from the first picture to the end of the run. Each service is a file of `services/` that
 * exports `start`, and knows nothing of the others.
 */
const services = Object.values(
  import.meta.glob<(stack: PageStack) => void>(['../services/*.{ts,tsx}', '!../services/*.test.*'], {
    eager: true,
    import: 'start',
  }),
);

export function runServices(stack: PageStack): void {
  for (const start of services) {
    try {
      start(stack);
    } catch (error) {
      // One that can't start takes none of the others with it.
      reportError(error);
    }
  }
}

/** Runs whenever the user comes back to the app. */
export function onReturn(container: Container, run: () => void): void {
  container.listen(inForegroundProvider, (isInFront) => isInFront && run());
}

/*
 * Drives the lifecycle state through a fake page and host reports, and records what a listener is
 * told.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { Container } from '../state/container';
import { appLifecycleProvider } from './app-lifecycle';

afterEach(() => vi.unstubAllGlobals());

it('follows the page and the host, and is in front only when both say so', () => {
  const page = Object.assign(new EventTarget(), { hidden: false });
  const show = (hidden: boolean) => {
    page.hidden = hidden;
    page.dispatchEvent(new Event('visibilitychange'));
  };
  // Must precede the listening, which builds the controller and hooks it to the page.
  vi.stubGlobal('document', page);
  const container = new Container();
  const told: unknown[] = [];
  container.listen(appLifecycleProvider, (state) => told.push(state), { immediate: true });
  const lifecycle = container.handle(appLifecycleProvider);
  show(true);
  show(false);
  lifecycle.report('paused');
  show(true);
  show(false);
  lifecycle.report('resumed');
  show(true);
  lifecycle.report('resumed');
  lifecycle.report('detached');
  // Nine steps add six entries to the first, since three leave the state as it was; 'detached'
  // gets through although the page is hidden.
  expect(told).toEqual(['resumed', 'paused', 'resumed', 'paused', 'resumed', 'paused', 'detached']);
});

it('is not known before anybody has said it', () => {
  const container = new Container();
  // Holds only where no document exists: a visible one would give 'resumed'.
  expect(container.read(appLifecycleProvider)).toBeNull();
  container.handle(appLifecycleProvider).report('resumed');
  expect(container.read(appLifecycleProvider)).toBe('resumed');
});

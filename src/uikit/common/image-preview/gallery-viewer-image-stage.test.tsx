// @vitest-environment happy-dom
import { act } from 'react';
import { expect, it } from 'vitest';
import { networkReachabilityRecoveryProvider } from '@/core/network/reachability/network-reachability-recovery';
import { Container } from '@/core/state/container';
import { ContainerScope } from '@/core/state/react-binding';
import { mountInTest } from '@/uikit/mount-in-test';
import { GalleryViewerImageStage } from './gallery-viewer-image-stage';
import { GalleryViewerSession } from './gallery-viewer-session';

// The failure takes the image element away, and the recovery brings a new one without any styles.
// Unless it is painted again, it would have no size until the session next reports a change.
it('has the picture that failed come with the line, where it belongs', () => {
  const container = new Container();
  const viewportSize = { width: 390, height: 844 };
  const gallery = { count: 1, initialIndex: 0, initialImageSize: null, entryFocus: null };
  const session = new GalleryViewerSession({ ...gallery, viewportSize, devicePixelRatio: 3 }, () => {});
  mountInTest(
    <ContainerScope container={container}>
      <GalleryViewerImageStage ref={null} session={session} index={0} address="/a.webp" />
    </ContainerScope>,
  );
  // Looks it up each time, because the element after the recovery is another one.
  const picture = () => document.querySelector('img');
  act(() => picture()?.dispatchEvent(new Event('error')));
  expect(picture()).toBeNull();
  act(() => container.handle(networkReachabilityRecoveryProvider).notifyTrustedRecovery(1));
  // No load event has come, so the size is still unknown and the width is that of the viewport.
  expect(picture()?.style.width).toBe('390px');
});

/*
 * Lets one device broadcast and another watch, both finding each other by the stream name in the
 * route. The page first asks for a role, and the chosen component then drives the shared live
 * service from an effect: it registers listeners, fetches the addresses for the name and starts.
 * Leaving undoes this through the effect's cleanup. Both roles show service messages and buttons
 * through the same Controls.
 */
import { useEffect, useState } from 'react';
import { Env } from '@/core/config/env';
import { useHandle } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import {
  type LiveAnchorVideoProfile,
  liveAnchorVideoProfiles,
} from '@/shared/media/live/live-anchor-video-profile';
import { LivePullCoreWidget } from '@/shared/media/live/live-pull-core-widget';
import { LivePushCoreWidget } from '@/shared/media/live/live-push-core-widget';
import type { LivePushQualityEvent } from '@/shared/media/live/live-push-events';
import { liveServiceProvider } from '@/shared/media/live/live-service';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './live-media-page.module.css';

/** Sends this phone's picture and sound, or shows what another phone sends under the same name. */
export function LiveMediaPage({ params: { stream } }: PageProps<{ stream: string }>) {
  // Null means undecided. Once chosen, the role stays until the page is left, as nothing sets it
  // back.
  const [role, setRole] = useState<'anchor' | 'viewer' | null>(null);
  if (role === 'anchor') return <Anchor stream={stream} />;
  if (role === 'viewer') return <Viewer stream={stream} />;
  return (
    <div className={styles.page}>
      <Controls
        state={`画面与声音：${stream}`}
        actions={{ 开播: () => setRole('anchor'), 观看: () => setRole('viewer') }}
      />
    </div>
  );
}

function Anchor({ stream }: { readonly stream: string }) {
  const service = useHandle(liveServiceProvider);
  const [connection, setConnection] = useState('');
  const [event, setEvent] = useState<LivePushQualityEvent | null>(null);
  const [isFront, setIsFront] = useState(true);

  // Listeners come first, so states and events sent while the devices open are already shown. A
  // changed stream name runs the cleanup and then the whole start again.
  useEffect(() => {
    service.setAnchorPushConnectionStateListener(setConnection);
    const stop = service.anchorPushQualityEvents.listen(setEvent);
    const start = async () => {
      // Each step waits for the one before: the devices open, the preview is mirrored for the
      // front camera, and only then does the broadcast start on the push address. A rejection at
      // any step skips the rest and becomes the state text.
      await service.openAnchorLocalDevices(true);
      await service.toggleAnchorPreviewMirror(true);
      const { message } = await service.createBroadcast((await addressesOf(stream)).push);
      if (message) setConnection(message);
    };
    start().catch((error) => setConnection(String(error)));
    // Listeners are detached before the broadcast ends, so its closing events no longer set state
    // here.
    return () => {
      stop();
      service.setAnchorPushConnectionStateListener(null);
      void service.endBroadcast();
    };
  }, [service, stream]);

  // The flag passed to the switch is the camera in use before it. From the front camera the calls
  // are switch(true) and mirror(false), and the flag then becomes false; mirroring thus follows
  // the front camera. The flag changes last, so a rejected call leaves it as it was.
  const turn = async () => {
    await service.switchAnchorToAlternateCamera(isFront);
    await service.toggleAnchorPreviewMirror(!isFront);
    setIsFront(!isFront);
  };
  // False for events other than statistics, in which case the render falls back to the event's
  // kind, or to nothing before the first event.
  const figures = event?.kind === 'statistics' && `${event.fps} fps  ${event.videoBitrate} kbps`;
  const profiles = Object.keys(liveAnchorVideoProfiles) as LiveAnchorVideoProfile[];
  return (
    <div className={styles.page}>
      <LivePushCoreWidget />
      <Controls
        state={`${connection}\n${figures || (event?.kind ?? '')}`}
        actions={{
          换镜头: turn,
          ...Object.fromEntries(
            profiles.map((profile) => [profile, () => service.setAnchorVideoProfile(profile)]),
          ),
        }}
      />
    </div>
  );
}

/**
 * The prop is renamed because the stream being watched is state that can move away from the one in
 * the route.
 */
function Viewer({ stream: first }: { readonly stream: string }) {
  const service = useHandle(liveServiceProvider);
  const [stream, setStream] = useState(first);
  const [state, setState] = useState('');

  useEffect(() => {
    // Fetches the addresses anew before restarting, instead of reusing the pull address from the
    // first start.
    const restart = async () => service.restartAudiencePullFromEdge((await addressesOf(stream)).pull);
    // Joining leaves a missing code empty instead of printing undefined. The recovering state also
    // triggers a restart, which is not awaited, so the callback returns at once.
    service.setAudiencePullLifecycleCallback((lifecycle, code) => {
      setState([lifecycle, code].join(' '));
      if (lifecycle === 'recovering') void restart();
    });
    const start = async () => {
      const { message } = await service.startAudiencePull((await addressesOf(stream)).pull);
      if (message) setState(message);
    };
    start().catch((error) => setState(String(error)));
    return () => {
      service.setAudiencePullLifecycleCallback(null);
      void service.stopAudiencePull();
    };
  }, [service, stream]);

  return (
    <div className={styles.page}>
      <LivePullCoreWidget cover={<div className={styles.cover}>正在连接…</div>} />
      <Controls
        state={state}
        actions={{
          // Toggles between two names, 'a' to 'a-2' and back to 'a'. Only state changes here; the
          // effect sees the new name, stops the old pull and starts the next.
          换房间: () => setStream(stream === first ? `${first}-2` : first),
          小窗: () => service.setAudiencePictureInPictureEnabled(true),
          暂停: () => service.suspendAudiencePullPreservingFrame(),
          // Calls the service directly, because the stream name is unchanged and the effect would
          // not run again.
          继续: async () => service.startAudiencePull((await addressesOf(stream)).pull),
        }}
      />
    </div>
  );
}

/**
 * Adds the way back after the caller's buttons. It is spread in last, so an action of the same
 * name from a caller would be replaced by it.
 */
function Controls({
  state,
  actions,
}: {
  readonly state: string;
  readonly actions: Readonly<Record<string, () => unknown>>;
}) {
  const { navigator } = useScreen();
  return (
    <div className={styles.controls}>
      <p className={styles.state}>{state}</p>
      <div className={styles.buttons}>
        {Object.entries({ ...actions, 返回: () => navigator.back() }).map(([name, run]) => (
          <MvTapSurface key={name} className={styles.button} onTap={run}>
            {name}
          </MvTapSurface>
        ))}
      </div>
    </div>
  );
}

/**
 * Encoding keeps the name within one path segment, so 'a/b' is requested as 'a%2Fb'. The reply is
 * taken as JSON with both addresses, and each role reads the one it needs.
 */
async function addressesOf(stream: string): Promise<{ push: string; pull: string }> {
  const reply = await fetch(`${Env.instance.baseUrl}/dev/streams/${encodeURIComponent(stream)}`);
  return reply.json();
}

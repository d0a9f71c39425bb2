import { onTestFinished, vi } from 'vitest';
import { WebSocket } from 'ws';
import { ApiHttpClient, apiHttpClientProvider } from '@/core/network/api-http-client';
import { Container, override } from '@/core/state/container';
import { type SocketNews, type SocketOrder, socketLine } from '@/host/browser/socket-line';
import { StandIn } from '@/host/browser/stand-in';
import { imSdkChannel } from '@/host/channels/im-sdk';
import { HostBridge, type HostTransport, hostBridgeProvider } from '@/host/host-bridge';
import { imServiceProvider } from '@/shared/im/im-service';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import type { RunningService } from '../start-service';
import { sessions } from '../world/people/sessions';

/** As in a page, an error that nobody hears of is none. */
class PageWebSocket extends WebSocket {
  constructor(address: string) {
    super(address);
    this.on('error', () => {});
  }
}

/** The thread that holds the messaging line, here on the test's own. */
class SocketThread {
  onmessage: (message: { readonly data: SocketNews }) => void = () => {};
  private isEnded = false;
  private readonly obey = socketLine((news) => {
    if (!this.isEnded) this.onmessage({ data: news });
  });

  postMessage(order: SocketOrder): void {
    queueMicrotask(() => this.obey(order));
  }

  terminate(): void {
    this.isEnded = true;
  }
}

/** For tests: what a page has around it, as far as messaging asks for it, until the file ends. */
export function standInAPage({ addresses }: RunningService): void {
  vi.stubGlobal('WebSocket', PageWebSocket);
  vi.stubGlobal('Worker', SocketThread);
  vi.stubGlobal('location', new URL(addresses.page));
}

/**
 * A phone's messaging, from the app's services through the host's stand-in to the cloud, without the phone, until
 * the test ends. `onItsWay` may keep each answer that the app waits for, of the SDK as of the service.
 */
export function openMessagingPhone(
  { addresses, world }: RunningService,
  onItsWay: (call: string) => Promise<void> | undefined = () => undefined,
) {
  const standIn = new StandIn(null);
  const phone = { personId: null as string | null };
  const transport: HostTransport = {
    async call(channel, method, argument) {
      const answer = await standIn.call(channel, method, argument);
      await onItsWay(method);
      return answer;
    },
    listen: (hear) => standIn.listen(hear),
  };
  const client = new ApiHttpClient(addresses.api, {
    async transport(request) {
      const answer = await fetch(request);
      await onItsWay(new URL(request.url).pathname);
      return answer;
    },
    authorize: async () => ({
      ...(phone.personId && { authorization: world.get(sessions).open(phone.personId) }),
    }),
  });
  const container = new Container({
    overrides: [
      override(hostBridgeProvider, () => new HostBridge(transport)),
      override(apiHttpClientProvider, () => client),
    ],
  });
  onTestFinished(async () => {
    container.dispose();
    // Its line would try for ever to come up again.
    await standIn.call(imSdkChannel.name, 'logout', undefined);
  });
  return Object.assign(phone, {
    container,
    standIn,
    im: container.read(imServiceProvider),
    session: container.read(imSessionCoordinatorProvider),
  });
}

import type { ImSdkMessage } from '@/host/channels/im-sdk';
import type { Connection, Hub } from '../sockets/hub';
import { type CloudEvent, cloudChannel } from './messaging-cloud';

/** For tests: hears at once, and without a line, what the cloud carries to a group or to a person. */
export function hearCloud(hub: Hub, id: string, hear: (message: ImSdkMessage) => void): void {
  const listener: Partial<Connection> = {
    sendSoon(encoded) {
      const { ev, data } = JSON.parse(encoded) as { ev: CloudEvent; data: ImSdkMessage };
      if (ev === 'newMessage') hear(data);
    },
  };
  hub.join(cloudChannel(id), listener as Connection);
}

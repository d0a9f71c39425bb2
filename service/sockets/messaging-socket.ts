import { JsonObjectReader } from '@/core/json/json-object-reader';
import { readWireMessage } from '@/host/wire-message';
import { answerCloudCall } from '../messaging/cloud-calls';
import { CloudSession } from '../messaging/cloud-session';
import type { SocketEndpoint } from './socket-endpoint';

/**
 * The messaging cloud's line. A phone asks `{id, op, args}` and is answered `{id, code, desc, data}`; what it has to hear
 * comes as a list of `{ev, data}`.
 */
export const messagingSocket: SocketEndpoint = {
  socketPath: '/messaging',
  open(connection, service) {
    const session = new CloudSession(connection, service);
    connection.socket.on('message', (data) =>
      connection.send(answerCloudCall(session, new JsonObjectReader(readWireMessage(data)))),
    );
    connection.socket.once('close', () => session.logout());
  },
};

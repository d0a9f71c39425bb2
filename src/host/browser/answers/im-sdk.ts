import { Env } from '@/core/config/env';
import { deviceId } from '@/core/storage/device-id';
import { type ImSdkAnswer, type ImSdkMessage, imSdkChannel, imSdkCodes } from '../../channels/im-sdk';
import { type CloudEvent, failed, ImCloudLine } from '../im-cloud-line';
import { answering } from '../stand-in';

const SWITCH = 'messaging.line';
const TASK_MS = 4;
const [LOGGED_IN, LOGGING_IN, LOGGED_OUT] = [1, 2, 3];

const notInitialized = failed('not initialized', imSdkCodes.notInitialized);
const done = <T = void>(data: T | null = null): ImSdkAnswer<T> => ({ code: 0, desc: '', data });

function cloudAddress(): string {
  const address = new URL(`/messaging?device=${deviceId()}`, Env.instance.baseUrl);
  address.protocol = address.protocol.replace('http', 'ws');
  return address.href;
}

/** The messaging SDK, over a line to the local service. The device itself keeps no history. */
export const standIn = answering(imSdkChannel, ({ switches, tell }) => {
  const created = new Map<string, { readonly data: string; readonly description: string }>();
  const run = crypto.randomUUID();
  const inTask = inShortTasks();
  let count = 0;
  let isInitialized = false;
  let line: ImCloudLine | null = null;
  let user = '';
  let status = LOGGED_OUT;

  const isReachable = () => switches.get<string>(SWITCH, 'works') !== 'cut';
  switches.listen(SWITCH, 'works', () => line?.look());

  const end = () => {
    line?.close();
    [line, user, status] = [null, '', LOGGED_OUT];
  };

  const hear = ({ ev, data }: CloudEvent) => {
    if (ev === 'kickedOffline' || ev === 'userSigExpired') end();
    tell(imSdkChannel, ev as 'newMessage', data as ImSdkMessage);
  };

  const ask = async <T = void>(op: string, args: object = {}) =>
    (line ? await line.call(op, args) : failed('not logged in')) as ImSdkAnswer<T>;

  return {
    async initialize() {
      isInitialized = true;
      return done();
    },
    async login({ userId, userSig }) {
      if (!isInitialized) return notInitialized;
      end();
      const own: ImCloudLine = new ImCloudLine(
        cloudAddress(),
        { userId, userSig },
        (event) =>
          inTask(() => {
            if (own === line) hear(event);
          }),
        isReachable,
      );
      [line, user, status] = [own, userId, LOGGING_IN];
      tell(imSdkChannel, 'connecting', undefined);
      const answer = await own.open();
      if (own !== line) return failed('another sign-in has begun');
      if (answer.code === 0) status = LOGGED_IN;
      else end();
      if (answer.code === 0) tell(imSdkChannel, 'connected', undefined);
      return answer as ImSdkAnswer<void>;
    },
    async logout() {
      end();
      return done();
    },
    getLoginStatus: () => (isInitialized ? done(status) : notInitialized),
    getLoginUser: () => (isInitialized ? done(user) : notInitialized),
    setSelfInfo: (info) => ask('setSelfInfo', info),

    createCustomMessage({ data, description }) {
      const id = `${run}-${++count}`;
      created.set(id, { data, description });
      return done({ id });
    },
    sendMessage({ id, receiver, groupId }) {
      const message = created.get(id);
      created.delete(id);
      return message ? ask('sendMessage', { id, receiver, groupId, ...message }) : failed('no such message');
    },
    deleteMessages: (which) => ask('deleteMessages', which),

    markC2cMessageAsRead: (peer) => ask('markC2cMessageAsRead', peer),
    deleteConversation: (which) => ask('deleteConversation', which),
    getConversationList: () => ask('getConversationList'),
    getConversation: (which) => ask('getConversation', which),
    getC2cHistory: (page) => ask('getC2cHistory', page),
    getHistory: (page) => (page.kind === 'localOlder' ? done([]) : ask('getHistory', page)),
    clearC2cHistory: (peer) => ask('clearC2cHistory', peer),

    joinGroup: async ({ groupId, message }) =>
      ((await line?.joinGroup(groupId, message)) ?? failed('not logged in')) as ImSdkAnswer<void>,
    createGroup: (group) => ask('createGroup', group),
    quitGroup: async ({ groupId }) =>
      ((await line?.quitGroup(groupId)) ?? failed('not logged in')) as ImSdkAnswer<void>,
  };
});

/** The SDK tells one thing at a time, and every few milliseconds the page can do something else. */
function inShortTasks(): (run: () => void) => void {
  const waiting: (() => void)[] = [];
  const { port1, port2 } = new MessageChannel();
  const goOn = () => port2.postMessage(null);
  port1.onmessage = async () => {
    const end = performance.now() + TASK_MS;
    try {
      do {
        waiting.shift()?.();
        // What one thing sets off is done before the next one is told.
        await null;
      } while (waiting.length > 0 && performance.now() < end);
    } finally {
      if (waiting.length > 0) goOn();
    }
  };
  return (run) => {
    if (waiting.push(run) === 1) goOn();
  };
}

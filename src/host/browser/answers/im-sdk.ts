/*
 * Answers messaging calls over one line to the local service and keeps some messages for reading
 * without it. `initialize` must come before `login`, which replaces the line, opens what is kept
 * of the user and then opens the line; requests to the service fail while there is none. Events
 * come back through a queue of short tasks into `hear`, which brings the shared state up to date
 * before it tells the page.
 */
import { Env } from '@/core/config/env';
import { deviceId, nameOnDevice } from '@/core/storage/device-id';
import { MemorySecureStore } from '@/core/storage/secure-store';
import { type ImSdkAnswer, type ImSdkMessage, imSdkChannel, imSdkCodes } from '../../channels/im-sdk';
import { EncryptedStore } from '../encrypted-store';
import { type CloudEvent, failed, ImCloudLine } from '../im-cloud-line';
import { KeptTalks } from '../kept-talks';
import { answering } from '../stand-in';

const SWITCH = 'messaging.line';
const TASK_MS = 4;
const [LOGGED_IN, LOGGING_IN, LOGGED_OUT] = [1, 2, 3];

const notInitialized = failed('not initialized', imSdkCodes.notInitialized);
const done = <T = void>(data: T | null = null): ImSdkAnswer<T> => ({ code: 0, desc: '', data });

function cloudAddress(): string {
  const address = new URL(`/messaging?device=${deviceId()}`, Env.instance.baseUrl);
  // Only the 'http' part is replaced, so http: becomes ws: and https: becomes wss:.
  address.protocol = address.protocol.replace('http', 'ws');
  return address.href;
}

/** The messaging SDK, over a line to the local service. The device keeps the newest messages of each conversation. */
export const standIn = answering(imSdkChannel, ({ switches, tell }) => {
  // Messages made but not yet sent, by id.
  const created = new Map<string, { readonly data: string; readonly description: string }>();
  // Part of each message id, because `count` starts at 0 again whenever the page is loaded.
  const run = crypto.randomUUID();
  const inTask = inShortTasks();
  let count = 0;
  let isInitialized = false;
  let line: ImCloudLine | null = null;
  let user = '';
  let status = LOGGED_OUT;
  const kept = new KeptTalks(
    globalThis.isSecureContext ? new EncryptedStore(nameOnDevice('talks')) : new MemorySecureStore(),
  );
  /** Of whom nothing has been missed since. */
  const followed = new Set<string>();
  const keep = (message: ImSdkMessage | null, isNews: boolean) => {
    if (!message?.userId || message.description !== 'mv_protocol') return;
    // While the user is followed, the message goes in front of the kept ones. Otherwise it goes
    // alone, so that older messages with a gap after them don't pass for an unbroken row.
    const before = followed.has(message.userId) ? kept.of(message.userId) : [];
    kept.keep(message.userId, [message, ...before]);
    // An answer may be late, and about what was sent before the line was lost.
    if (isNews) followed.add(message.userId);
  };

  const isReachable = () => switches.get<string>(SWITCH, 'works') !== 'cut';
  switches.listen(SWITCH, 'works', () => line?.look());

  const end = () => {
    line?.close();
    [line, user, status] = [null, '', LOGGED_OUT];
    // With the line closed, messages can go by unheard, so nobody counts as followed any more.
    followed.clear();
  };

  const hear = ({ ev, data }: CloudEvent) => {
    // State changes before the event is told, so a page that then asks for the login status gets
    // the new one.
    if (ev === 'kickedOffline' || ev === 'userSigExpired') end();
    if (ev === 'newMessage') keep(data as ImSdkMessage, true);
    if (ev === 'connecting') followed.clear();
    tell(imSdkChannel, ev as 'newMessage', data as ImSdkMessage);
  };

  const ask = async <T = void>(op: string, args: object = {}) =>
    (line ? await line.call(op, args) : failed('not logged in')) as ImSdkAnswer<T>;

  return {
    async initialize() {
      isInitialized = true;
      return done();
    },
    // After each wait this login checks that its line is still the current one, since another
    // login, a logout or a kick may have come in between. Without that, a late answer would set
    // the status of somebody else's sign-in.
    async login({ userId, userSig }) {
      if (!isInitialized) return notInitialized;
      end();
      const own: ImCloudLine = new ImCloudLine(
        cloudAddress(),
        { userId, userSig },
        (event) =>
          inTask(() => {
            // Checked when the task runs, not when the event arrives, so events still queued from
            // a replaced line are dropped.
            if (own === line) hear(event);
          }),
        isReachable,
      );
      [line, user, status] = [own, userId, LOGGING_IN];
      tell(imSdkChannel, 'connecting', undefined);
      await kept.open(userId);
      if (own !== line) return failed('another sign-in has begun');
      const answer = await own.open();
      if (own !== line) return failed('another sign-in has begun');
      if (answer.code === 0) status = LOGGED_IN;
      else end();
      if (answer.code === 0) tell(imSdkChannel, 'connected', undefined);
      return answer as ImSdkAnswer<void>;
    },
    async logout() {
      end();
      kept.clear();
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
    async sendMessage({ id, receiver, groupId }) {
      const message = created.get(id);
      // Taken out before the line is asked, so an id can be sent once, even if sending fails.
      created.delete(id);
      if (!message) return failed('no such message');
      const answer = await ask<ImSdkMessage>('sendMessage', { id, receiver, groupId, ...message });
      keep(answer.data, false);
      return answer;
    },
    async deleteMessages(which) {
      const answer = await ask('deleteMessages', which);
      // The kept copies go only when the service has deleted its own.
      if (answer.code === 0) kept.remove(which.ids);
      return answer;
    },

    markC2cMessageAsRead: (peer) => ask('markC2cMessageAsRead', peer),
    deleteConversation(which) {
      // Forgotten at once, whatever the service answers. 'c2c_42' becomes '42', the user id that
      // messages are kept under.
      kept.forget(which.conversationId.replace(/^c2c_/, ''));
      return ask('deleteConversation', which);
    },
    getConversationList: () => ask('getConversationList'),
    getConversation: (which) => ask('getConversation', which),
    async getC2cHistory(page) {
      const answer = await ask<ImSdkMessage[]>('getC2cHistory', page);
      // Without `lastMessageId` this is the newest page. Nothing is missing after it, so the user
      // counts as followed and later news can join it.
      if (answer.code === 0 && !page.lastMessageId) {
        kept.keep(page.userId, answer.data ?? []);
        followed.add(page.userId);
      }
      return answer;
    },
    async getHistory(page) {
      // Only 'localOlder' is answered from the device, and so needs no line.
      if (page.kind !== 'localOlder') return ask('getHistory', page);
      await kept.openLast();
      return done([...kept.of(page.userId ?? '')]);
    },
    clearC2cHistory(peer) {
      kept.forget(peer.userId);
      return ask('clearC2cHistory', peer);
    },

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
  // A port's message is a task of its own, which lets the page draw or take input between rounds;
  // a chain of promises would not.
  port1.onmessage = async () => {
    const end = performance.now() + TASK_MS;
    try {
      do {
        // The queue can be empty here: when the last thing queues another, a new round is posted,
        // but this loop may take it first.
        waiting.shift()?.();
        // What one thing sets off is done before the next one is told.
        await null;
      } while (waiting.length > 0 && performance.now() < end);
    } finally {
      // In `finally`, so that a thing that throws doesn't leave the rest waiting: a push posts
      // nothing while others are queued.
      if (waiting.length > 0) goOn();
    }
  };
  return (run) => {
    // Only the first in an empty queue starts a round. With two waiting, `push` gives 3, and the
    // round already due gets to it.
    if (waiting.push(run) === 1) goOn();
  };
}

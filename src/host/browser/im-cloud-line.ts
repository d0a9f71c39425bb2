import { type Cancel, clock } from '@/core/async/clock';
import { type Deferred, deferred } from '@/core/async/deferred';
import { type ImSdkAnswer, imSdkCodes } from '../channels/im-sdk';
import { readWireMessage } from '../wire-message';
import { WorkerSocket } from './worker-socket';

const CALL_MS = 15_000;
const FIRST_RETRY_MS = 300;
const LAST_RETRY_MS = 8000;

/** Not the cloud's word, but for want of one. */
const NO_NETWORK = 2;

interface Call {
  readonly id: string;
  readonly frame: string;
  readonly end: Deferred<ImSdkAnswer<unknown>>;
}

export interface CloudEvent {
  readonly ev: string;
  readonly data: unknown;
}

/**
 * One signed-in user's line to the messaging cloud. It keeps itself up: after a cut it signs in again, takes its groups
 * along and asks once more whatever wasn't answered, in the old order. The cloud knows a message that it has already, so
 * nothing is said twice.
 */
export class ImCloudLine {
  private socket: WorkerSocket | null = null;
  private readonly calls = new Map<string, Call>();
  private readonly groups = new Set<string>();
  private count = 0;
  private isUp = false;
  private isClosed = false;
  private retryIn = FIRST_RETRY_MS;
  private cancelRetry: Cancel = () => {};

  constructor(
    private readonly address: string,
    private readonly user: { readonly userId: string; readonly userSig: string },
    private readonly tell: (event: CloudEvent) => void,
    /** False while a person has taken the phone's connection away. */
    private readonly isReachable: () => boolean,
  ) {}

  /** Ends with the answer to the sign-in; without a network it fails at once. */
  async open(): Promise<ImSdkAnswer<unknown>> {
    const answer = await this.connect();
    if (answer.code !== 0) this.close();
    return answer;
  }

  /** Nobody hears of this line any more. */
  close(): void {
    this.isClosed = true;
    this.cancelRetry();
    this.socket?.close();
    for (const { end } of this.calls.values()) end.resolve(failed('not logged in'));
    this.calls.clear();
  }

  async call(op: string, args: object): Promise<ImSdkAnswer<unknown>> {
    const call = this.newCall(op, args);
    this.calls.set(call.id, call);
    if (this.isUp) this.socket?.send(call.frame);
    const cancel = clock.after(CALL_MS, () => call.end.resolve(failed('no answer', NO_NETWORK)));
    const answer = await call.end.promise;
    cancel();
    this.calls.delete(call.id);
    return answer;
  }

  async joinGroup(groupId: string, message: string): Promise<ImSdkAnswer<unknown>> {
    const isNew = !this.groups.has(groupId);
    // Before the answer: by then the user may have left again.
    this.groups.add(groupId);
    const answer = await this.call('joinGroup', { groupId, message });
    const isIn = answer.code === 0 || answer.code === imSdkCodes.alreadyMember;
    if (isNew && !isIn) this.groups.delete(groupId);
    return answer;
  }

  async quitGroup(groupId: string): Promise<ImSdkAnswer<unknown>> {
    // Whoever leaves without a network isn't brought back with it.
    this.groups.delete(groupId);
    const answer = await this.call('quitGroup', { groupId });
    if (answer.code === imSdkCodes.ownerStays) this.groups.add(groupId);
    return answer;
  }

  /** Whether it can be reached has changed. */
  look(): void {
    if (!this.isReachable()) return this.socket?.close();
    this.cancelRetry();
    this.retryIn = FIRST_RETRY_MS;
    void this.reconnect();
  }

  private newCall(op: string, args: object): Call {
    const id = String(++this.count);
    return { id, frame: JSON.stringify({ id, op, args }), end: deferred() };
  }

  /** Opens a socket and signs in on it. */
  private async connect(): Promise<ImSdkAnswer<unknown>> {
    if (!this.isReachable()) return failed('no network', NO_NETWORK);
    this.socket?.close();
    const socket = new WorkerSocket(this.address);
    this.socket = socket;
    const login = this.newCall('login', this.user);
    socket.onopen = () => socket.send(login.frame);
    socket.onmessage = ({ data }) => {
      if (socket === this.socket) this.receive(data, login);
    };
    socket.onclose = () => {
      login.end.resolve(failed('no network', NO_NETWORK));
      if (socket === this.socket) this.lose();
    };
    const cancel = clock.after(CALL_MS, () => {
      login.end.resolve(failed('no answer', NO_NETWORK));
      socket.close();
    });
    const answer = await login.end.promise;
    cancel();
    if (answer.code !== 0 || this.isClosed || socket !== this.socket) return answer;
    for (const groupId of this.groups) socket.send(this.newCall('joinGroup', { groupId }).frame);
    for (const { frame } of this.calls.values()) socket.send(frame);
    this.isUp = true;
    this.retryIn = FIRST_RETRY_MS;
    return answer;
  }

  private receive(data: unknown, login: Call): void {
    const message = readWireMessage(data);
    if (Array.isArray(message)) {
      if (!this.isClosed) for (const event of message) this.tell(event as CloudEvent);
      return;
    }
    const call = message.id === login.id ? login : this.calls.get(String(message.id));
    call?.end.resolve(message as unknown as ImSdkAnswer<unknown>);
  }

  private lose(): void {
    if (!this.isUp || this.isClosed) return;
    this.isUp = false;
    this.tell({ ev: 'connecting', data: null });
    this.cancelRetry = clock.after(this.retryIn, () => void this.reconnect());
  }

  private async reconnect(): Promise<void> {
    if (this.isClosed || this.isUp) return;
    const { code, desc } = await this.connect();
    if (this.isClosed) return;
    if (code === 0) return this.tell({ ev: 'connected', data: null });
    if (code !== NO_NETWORK) return this.tell({ ev: 'userSigExpired', data: null });
    this.tell({ ev: 'connectFailed', data: { code, error: desc } });
    this.retryIn = Math.min(this.retryIn * 2, LAST_RETRY_MS);
    this.cancelRetry = clock.after(this.retryIn, () => void this.reconnect());
  }
}

export const failed = (desc: string, code = 1): ImSdkAnswer<never> => ({ code, desc, data: null });

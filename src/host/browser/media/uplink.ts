import { KEY_WANTED, lineEnds } from './stream-frame';

const FIRST_RETRY_MS = 200;
const LAST_RETRY_MS = 2000;
const SLOW_STEP_MS = 20;
/** In bytes a second: what has just begun has carried nothing yet. */
const LEAST_RATE = 8000;

export type UplinkState = 'connecting' | 'connected' | 'reconnecting' | 'disconnected';

export interface UplinkEvents {
  readonly onState: (state: UplinkState) => void;
  readonly onKeyWanted: () => void;
  /** The relay takes nothing from here any more. */
  readonly onEnd: (code: number) => void;
}

/** The line to the relay. It comes back by itself after a loss. */
export class Uplink {
  private socket: WebSocket | null = null;
  private address = '';
  private retryIn = FIRST_RETRY_MS;
  private retry = 0;
  private waiting: Uint8Array<ArrayBuffer>[] = [];
  private pump = 0;
  /** Bytes that a slow line may carry just now. */
  private credit = 0;
  /** Bytes a second, over about the last second. */
  private rate = 0;
  private measured = 0;
  private isCut = false;
  /** In kbit/s: as slow as somebody at the workbench wants it. 0 for as fast as it goes. */
  speed = 0;
  sent = 0;

  constructor(private readonly events: UplinkEvents) {}

  open(address: string): void {
    this.close();
    this.address = address;
    this.retryIn = FIRST_RETRY_MS;
    this.events.onState('connecting');
    this.connect();
  }

  close(): void {
    clearTimeout(this.retry);
    clearInterval(this.pump);
    this.waiting = [];
    if (!this.address) return;
    this.address = '';
    this.socket?.close();
    this.socket = null;
    this.events.onState('disconnected');
  }

  /** As long as it is, no line can be opened. */
  cut(isCut: boolean): void {
    this.isCut = isCut;
    if (isCut) this.socket?.close();
  }

  get isOpen(): boolean {
    return this.socket?.readyState === WebSocket.OPEN;
  }

  /** How long a picture that is sent now has to wait, in milliseconds, by what the line carried lately. */
  get delay(): number {
    const unsent = this.waiting.reduce((sum, { length }) => sum + length, this.socket?.bufferedAmount ?? 0);
    return (unsent / Math.max(this.rate, LEAST_RATE)) * 1000;
  }

  send(frame: Uint8Array<ArrayBuffer>): void {
    if (!this.isOpen) return;
    if (this.speed || this.waiting.length) this.waiting.push(frame);
    else this.pass(frame);
  }

  private pass(frame: Uint8Array<ArrayBuffer>): void {
    this.socket?.send(frame);
    this.sent += frame.length;
  }

  private measure(): void {
    const now = ((this.sent - this.measured) * 1000) / SLOW_STEP_MS;
    this.measured = this.sent;
    this.rate += (now - this.rate) * (SLOW_STEP_MS / 1000);
  }

  private connect(): void {
    if (this.isCut) {
      this.retry = setTimeout(() => this.connect(), LAST_RETRY_MS) as unknown as number;
      return;
    }
    const socket = new WebSocket(this.address);
    this.socket = socket;
    socket.onopen = () => {
      this.retryIn = FIRST_RETRY_MS;
      this.waiting = [];
      clearInterval(this.pump);
      this.pump = setInterval(this.passSlowly, SLOW_STEP_MS) as unknown as number;
      this.events.onKeyWanted();
      this.events.onState('connected');
    };
    socket.onmessage = ({ data }) => {
      if (data === KEY_WANTED) this.events.onKeyWanted();
    };
    socket.onclose = ({ code }) => {
      if (socket !== this.socket) return;
      if ((Object.values(lineEnds) as number[]).includes(code)) {
        this.close();
        this.events.onEnd(code);
        return;
      }
      this.events.onState('reconnecting');
      this.retry = setTimeout(() => this.connect(), this.retryIn) as unknown as number;
      this.retryIn = Math.min(this.retryIn * 2, LAST_RETRY_MS);
    };
  }

  private readonly passSlowly = () => {
    const step = this.speed ? (this.speed * SLOW_STEP_MS) / 8 : Number.POSITIVE_INFINITY;
    this.credit = Math.min(this.credit + step, Math.max(step, 1500));
    for (let next = this.waiting[0]; next && this.credit > 0; next = this.waiting[0]) {
      this.credit -= next.length;
      this.waiting.shift();
      this.pass(next);
    }
    this.measure();
  };
}

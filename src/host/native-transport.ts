/**
 * The wire between the page and the native application. Before the page's first script runs, the native side puts an
 * object on the page that has `postMessage` and calls `onmessage`; a web view's message port is one, and so is a
 * plugin that wraps its own calls this way. Both directions carry JSON texts, in which bytes stand as base64.
 *
 * To the host:    {"id", "channel", "method", "arguments"}
 * From the host:  {"id", "answer"}                        the call's result, null for none
 *                 {"id", "error": {"code", "message"}}    the host tried and failed; the message may be missing
 *                 {"id", "unsupported": true}             the host has no such channel or method
 *                 {"channel", "method", "arguments"}      the host tells something of its own accord
 *
 * Each call is answered once. Anything else that arrives is dropped. `e2e/native-application.ts` is a native side in small.
 *
 * The built page brings no content security policy of its own, but keeps to a strict one. The native side sends it with the
 * page: what `service/page/content-security-policy.ts` says, for the service's addresses and those of `morvane/files`.
 */
import { clock } from '@/core/async/clock';
import { type Deferred, deferred } from '@/core/async/deferred';
import { Log } from '@/core/log/log';
import type { HearHost, HostTransport } from './host-bridge';
import { HostReportedError, HostUnsupportedError } from './host-errors';
import { readWireMessage } from './wire-message';

export interface HostPort {
  postMessage(message: string): void;
  onmessage: ((message: { readonly data: unknown }) => void) | null;
}

export class NativeTransport implements HostTransport {
  private readonly calls = new Map<
    string,
    { readonly end: Deferred<unknown>; readonly name: [string, string] }
  >();
  /** Keeps answers to the page before a reload apart from those to this one. */
  private readonly run = clock.now().toString(36);
  private count = 0;
  private hear: HearHost = () => {};

  constructor(private readonly port: HostPort) {
    port.onmessage = ({ data }) => this.receive(data);
  }

  call(channel: string, method: string, argument: unknown): Promise<unknown> {
    const id = `${this.run}-${++this.count}`;
    const end = deferred<unknown>();
    this.calls.set(id, { end, name: [channel, method] });
    this.port.postMessage(JSON.stringify({ id, channel, method, arguments: argument }, bytesAsText));
    return end.promise;
  }

  listen(hear: HearHost): void {
    this.hear = hear;
  }

  private receive(data: unknown): void {
    const message = readWireMessage(data);
    const id = String(message.id);
    const call = this.calls.get(id);
    if (call) {
      this.calls.delete(id);
      if (message.unsupported === true) call.end.reject(new HostUnsupportedError(...call.name));
      else if (message.error) call.end.reject(readError(message.error));
      else call.end.resolve(message.answer ?? null);
    } else if (typeof message.channel === 'string' && typeof message.method === 'string') {
      this.hear(message.channel, message.method, message.arguments ?? null);
    } else {
      Log.w('[NativeTransport] dropped a message that nobody waits for');
    }
  }
}

function bytesAsText(_: string, value: unknown): unknown {
  if (!(value instanceof Uint8Array)) return value;
  const parts: string[] = [];
  // A call takes only so many arguments.
  for (let at = 0; at < value.length; at += 2 ** 14) {
    parts.push(String.fromCharCode(...value.subarray(at, at + 2 ** 14)));
  }
  return btoa(parts.join(''));
}

function readError(error: unknown): HostReportedError {
  const { code, message } = error as Record<string, unknown>;
  return new HostReportedError(String(code ?? 'unknown'), typeof message === 'string' ? message : '');
}

/*
 * Collects log lines for one group at a time, from `begin` until a pause. Each message that `hear`
 * accepts is numbered and restarts the quiet timer, and `end` writes the total when that timer
 * runs out or a message comes too late.
 */
import { type Cancel, clock } from '@/core/async/clock';
import { Log } from '@/core/log/log';
import type { ImRawMessage } from '../im-message';

const QUIET_MS = 800;
const LONGEST_MS = 8000;

/** Writes into the log what a room's group pushes right after the user has joined it. It changes nothing. */
export class JoinedGroupLog {
  private groupId: string | null = null;
  private startedAt = 0;
  private count = 0;
  private cancel: Cancel = () => {};

  begin(groupId: string): void {
    this.stop();
    // With the log off `groupId` stays null, which makes `hear` and `endSoon` return at once.
    if (!Log.isOn) return;
    [this.groupId, this.startedAt, this.count] = [groupId, clock.now(), 0];
    Log.i(`[TencentImService] [腾讯群历史] 开始收集 persist/onRecvNewMessage groupId=${groupId}`);
    this.endSoon();
  }

  hear({ channelId, messageId, fromUid, timestamp, contentType, payload }: ImRawMessage): void {
    if (this.groupId === null || channelId !== this.groupId) return;
    // Checked only when a message comes: one at 8000 ms is still counted, one at 8001 ms ends the
    // collecting uncounted.
    if (clock.now() - this.startedAt > LONGEST_MS) return this.end();
    const what = `msgId=${messageId} from=${fromUid} ts=${timestamp} contentType=${contentType}`;
    Log.i(`[TencentImService] [腾讯群历史] persist #${++this.count} ${what} ${previewOf(payload)}`);
    this.endSoon();
  }

  /** Unless something else comes first. */
  endSoon(): void {
    if (this.groupId === null) return;
    this.cancel();
    this.cancel = clock.after(QUIET_MS, () => this.end());
  }

  stop(): void {
    this.cancel();
    this.groupId = null;
  }

  private end(): void {
    // Taken before `stop`, which clears the group's id.
    const { groupId, count } = this;
    this.stop();
    Log.i(`[TencentImService] [腾讯群历史] persist 收集结束 groupId=${groupId} count=${count}`);
  }
}

/**
 * Searches the raw text, so a payload that isn't valid JSON can't make it throw. The preview ends
 * after 40 characters or at the first quote, even an escaped one.
 */
function previewOf(payload: string): string {
  const [, kind = ''] = /"type"\s*:\s*"?([^",}]+)/.exec(payload) ?? [];
  const words =
    /"content"\s*:\s*"([^"]{0,40})/.exec(payload) ?? /"fallback"\s*:\s*"([^"]{0,40})/.exec(payload);
  return `kind=${kind} preview=${words?.[1] ?? ''}`;
}

/**
 * What this device has to remember to keep its hold on the anchor's broadcast, also over a restart of the app: the
 * tokens, and the number of each command whose outcome it doesn't know. Each entry names its user; whoever else signs in
 * on this device neither uses nor removes it.
 */
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { randomUrlSafeText } from '@/core/crypto/random-url-safe-text';
import { isJsonObject } from '@/core/json/json-object';
import { filled, type RecordOf, type RecordReader, record } from '@/core/json/record';
import type { LiveControlGrantV2 } from '@/core/network/api/live/live-record-runtime-v2-api';
import { controlStatus, sourceMode, text } from '@/core/network/api/live/runtime-v2-fields';
import type { SecureStore } from '@/core/storage/secure-store';
import { said } from '../domain/said';

const ACTIVE = 'live_runtime_v2_active_control';
const PENDING = 'live_runtime_v2_pending_control';
const PENDING_STOP = 'live_runtime_v2_pending_stop_record';

export const LiveControlContextV2 = record({
  liveRecordId: text,
  controlToken: text,
  controlTokenId: text,
  previousControlTokenId: filled,
  controlStatus,
  sourceMode,
  publishStreamName: text,
});
export type LiveControlContextV2 = RecordOf<typeof LiveControlContextV2>;

const PendingStop = record({ liveRecordId: text });

/** A command to the service, and what tells it from others of its kind. */
export interface LiveCommand {
  readonly command: 'start' | 'continue' | 'continue-takeover' | 'stop' | 'cancel-takeover';
  readonly subject: string;
}

type Held = Pick<LiveControlContextV2, 'liveRecordId' | 'controlTokenId'>;

/** Whether both are of the same broadcast and the same hold on it. */
export const isSameControl = (a: Held | null, b: Held): boolean =>
  a?.liveRecordId === b.liveRecordId && a.controlTokenId === b.controlTokenId;

export class LiveRuntimeControlStoreV2 {
  constructor(
    private readonly store: SecureStore,
    private readonly userId: string,
  ) {}

  readActive(): Promise<LiveControlContextV2 | null> {
    return this.read(ACTIVE, LiveControlContextV2);
  }

  /** A hold that the service has promised and that begins with the first picture. */
  readPending(): Promise<LiveControlContextV2 | null> {
    return this.read(PENDING, LiveControlContextV2);
  }

  clearActive(): Promise<void> {
    return this.clear(ACTIVE);
  }

  clearPending(): Promise<void> {
    return this.clear(PENDING);
  }

  async clearAll(): Promise<void> {
    await this.clearActive();
    await this.clearPending();
    await this.clearPendingStopRecordId();
  }

  /** The service leaves out of a grant what the device knows from an earlier one for the same hold. */
  async saveGrant(grant: LiveControlGrantV2): Promise<void> {
    const { liveRecordId, controlTokenId, controlStatus, sourceMode } = grant;
    const pending = await this.readPending();
    const active = controlStatus === 'PENDING' ? null : await this.readActive();
    const known: Partial<LiveControlContextV2> = {
      ...(pending && isSameControl(pending, grant) && said(pending)),
      ...(active && isSameControl(active, grant) && said(active)),
    };
    const credential = grant.mobilePublishCredential ?? grant.obsPublishCredential;
    const controlToken = grant.controlToken ?? known.controlToken;
    const publishStreamName = credential?.streamName ?? known.publishStreamName;
    if (!controlToken || !publishStreamName) throw new TypeError('Runtime v2 授权响应缺少可复用的控制凭证');
    await this.write(controlStatus === 'PENDING' ? PENDING : ACTIVE, {
      liveRecordId,
      controlToken,
      controlTokenId,
      previousControlTokenId: grant.previousControlTokenId ?? known.previousControlTokenId ?? null,
      controlStatus,
      sourceMode,
      publishStreamName,
    });
    if (controlStatus === 'ACTIVE' && isSameControl(pending, grant)) await this.clearPending();
  }

  async promotePending(): Promise<void> {
    const pending = await this.readPending();
    if (!pending) return;
    await this.write(ACTIVE, { ...pending, controlStatus: 'ACTIVE' });
    await this.clearPending();
  }

  /** Whether there was an attempt at it whose outcome nobody knows. */
  async hasRequestNo(command: LiveCommand): Promise<boolean> {
    return Boolean(await this.store.read(keyOf(command)));
  }

  /** The same for each attempt at a command until its outcome is known. */
  async obtainRequestNo(command: LiveCommand): Promise<string> {
    const key = keyOf(command);
    const known = await this.store.read(key);
    if (known) return known;
    const created = randomUrlSafeText(32);
    await this.store.write(key, created);
    return created;
  }

  async completeRequest(command: LiveCommand, requestNo: string): Promise<void> {
    const key = keyOf(command);
    if ((await this.store.read(key)) === requestNo) await this.store.delete(key);
  }

  /** The broadcast that the user wants ended, until the service has said yes. */
  async readPendingStopRecordId(): Promise<string | null> {
    return (await this.read(PENDING_STOP, PendingStop))?.liveRecordId ?? null;
  }

  markPendingStopRecordId(liveRecordId: string): Promise<void> {
    return this.write(PENDING_STOP, { liveRecordId });
  }

  clearPendingStopRecordId(): Promise<void> {
    return this.clear(PENDING_STOP);
  }

  private write(key: string, value: object): Promise<void> {
    return this.store.write(key, JSON.stringify({ userId: this.userId, ...value }));
  }

  /** Null for another user's, too. What can't be read is removed. */
  private async read<T>(key: string, reader: RecordReader<T>): Promise<T | null> {
    const stored = await this.store.read(key);
    if (!stored) return null;
    try {
      const value: unknown = JSON.parse(stored);
      return this.isOthers(value) ? null : reader.fromJson(value);
    } catch {
      await this.store.delete(key);
      return null;
    }
  }

  private async clear(key: string): Promise<void> {
    const unread: RecordReader<unknown> = { fromJson: (value) => value };
    if (await this.read(key, unread)) await this.store.delete(key);
  }

  private isOthers(value: unknown): boolean {
    return isJsonObject(value) && value.userId !== this.userId;
  }
}

const keyOf = ({ command, subject }: LiveCommand): string =>
  `live_runtime_v2_request_${bytesToHex(sha256(utf8ToBytes(`${command}:${subject}`)))}`;

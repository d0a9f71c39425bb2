import { type Cancel, clock } from '@/core/async/clock';
import { imSdkCodes } from '@/host/channels/im-sdk';
import type { Service } from '../service';
import type { Connection, Hub } from '../sockets/hub';
import { CloudError } from './cloud-error';
import { cloudIdOf, personIdOf } from './cloud-ids';
import { cloudChannel } from './messaging-cloud';
import { endOfSignature, withdrawSignatures } from './signatures';

const sessions = new WeakMap<Connection, CloudSession>();
const linesOf = (device: string) => `cloud lines:${device}`;

/** Those that a device has open, signed in or not. */
export const cloudSessionsOf = (hub: Hub, device: string): readonly CloudSession[] =>
  hub.members(linesOf(device)).flatMap((line) => sessions.get(line) ?? []);

/** Lets somebody's phones go on only if the service still knows them: each has to ask it for a new signature. */
export function askWhoIsThere(hub: Hub, personId: string): void {
  withdrawSignatures(personId);
  for (const session of sessionsOf(hub, personId)) session.expire();
}

/** Whoever was shut out of a room hears no more of what is said there, whatever their app does. */
export function closeGroup(hub: Hub, groupId: string, personId: string): void {
  for (const session of sessionsOf(hub, personId)) session.ignore(groupId);
}

const sessionsOf = (hub: Hub, personId: string): readonly CloudSession[] =>
  hub.members(cloudChannel(cloudIdOf(personId))).flatMap((line) => sessions.get(line) ?? []);

/** One phone's line to the messaging cloud. Several of one account stand side by side. */
export class CloudSession {
  private readonly heard = new Set<string>();
  private cancelExpiry: Cancel = () => {};

  constructor(
    readonly line: Connection,
    readonly service: Service,
  ) {
    sessions.set(line, this);
    service.hub.join(linesOf(line.device), line);
  }

  get isIn(): boolean {
    return this.line.user !== null;
  }

  /** Who is signed in. */
  get personId(): string {
    if (this.line.user === null) throw new CloudError('not logged in');
    return this.line.user;
  }

  login(userId: string, userSig: string): void {
    const end = endOfSignature(userId, userSig);
    const personId = personIdOf(userId);
    if (end === null || personId === null) throw new CloudError('invalid signature');
    if (end <= clock.now()) throw new CloudError('signature expired', imSdkCodes.signatureExpired);
    this.logout();
    this.line.user = personId;
    this.hear(cloudIdOf(personId));
    this.cancelExpiry = clock.after(end - clock.now(), () => this.end('userSigExpired'));
  }

  logout(): void {
    this.cancelExpiry();
    this.line.user = null;
    for (const id of this.heard) this.ignore(id);
  }

  /** From now on the line hears what is sent to a group, or to its own account. */
  hear(id: string): void {
    this.heard.add(id);
    this.service.hub.join(cloudChannel(id), this.line);
  }

  ignore(id: string): void {
    this.heard.delete(id);
    this.service.hub.leave(cloudChannel(id), this.line);
  }

  get groups(): readonly string[] {
    return [...this.heard].filter((id) => id !== cloudIdOf(this.line.user ?? ''));
  }

  hears(id: string): boolean {
    return this.heard.has(id);
  }

  kick(): void {
    this.end('kickedOffline');
  }

  /** Goes on only with a signature that the service makes from now on. */
  expire(): void {
    if (this.line.user !== null) withdrawSignatures(this.line.user);
    this.end('userSigExpired');
  }

  private end(ev: 'kickedOffline' | 'userSigExpired'): void {
    if (this.line.user === null) return;
    this.logout();
    this.line.send([{ ev, data: null }]);
  }
}

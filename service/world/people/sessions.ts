import { randomBytes, randomUUID } from 'node:crypto';
import { clock } from '@/core/async/clock';
import { worldPart } from '../world';

/** One sign-in on one installation of the app. */
export interface Session {
  id: string;
  personId: string;
  /** What the installation calls itself; its tokens are good for no other. */
  installation: string;
  /** The phone as the workbench knows it. */
  device: string;
  accessToken: string;
  accessUntil: number;
  refreshToken: string;
  refreshUntil: number;
  /** The code or refresh token that these came for, until one of them is used: the answer may never have arrived. */
  cameFor: string | null;
}

export const ACCESS_MS = 2 * 3_600_000;
export const REFRESH_MS = 30 * 86_400_000;

/**
 * Who is signed in where. Renewing a session changes both its tokens, and the old ones are good for nothing, but for
 * hearing once more what the new ones are while nobody has used these.
 */
export class Sessions {
  private readonly all = new Set<Session>();
  private readonly known = new Set<string>();

  /** `cameFor`: what was spent on it, if that is good for one sign-in only. */
  begin(personId: string, installation: string, device: string, cameFor: string | null = null): Session {
    const session = { id: randomUUID(), personId, installation, device, ...freshTokens(), cameFor };
    this.all.add(session);
    this.known.add(personId);
    return session;
  }

  /** For tests and tools: a session of no phone, of which only the access token matters. */
  open(personId: string): string {
    return this.begin(personId, '', '').accessToken;
  }

  /** Null for a token that never was, or is no longer good. */
  withAccess(token: string): Session | null {
    const session = this.find((one) => one.accessToken === token);
    if (!session || session.accessUntil <= clock.now()) return null;
    session.cameFor = null;
    return session;
  }

  /** Whoever has ever signed in acts for themselves: nobody does in their name, also while they are away. */
  hasSignedIn(personId: string): boolean {
    return this.known.has(personId);
  }

  /** The phones on which somebody is signed in. */
  devicesOf(personId: string): readonly string[] {
    return [...this.all].filter((one) => one.personId === personId).map(({ device }) => device);
  }

  /** Who signed in on a phone last; null when nobody is. */
  personOn(device: string): string | null {
    return [...this.all].findLast((one) => one.device === device)?.personId ?? null;
  }

  personOf(token: string): string | null {
    return this.withAccess(token)?.personId ?? null;
  }

  /** What the installation was given before for the same code, if it has never used it. */
  unheardOf(cameFor: string, installation: string): Session | null {
    const isMeant = (one: Session) => one.cameFor === cameFor && one.installation === installation;
    return this.find((one) => isMeant(one) && one.accessUntil > clock.now());
  }

  renew(refreshToken: string, installation: string): Session | null {
    const session = this.find((one) => [one.refreshToken, one.cameFor].includes(refreshToken));
    if (!session || session.installation !== installation || session.refreshUntil <= clock.now()) return null;
    const isToldAgain = session.refreshToken !== refreshToken && session.accessUntil > clock.now();
    return isToldAgain ? session : Object.assign(session, freshTokens(), { cameFor: refreshToken });
  }

  close(accessToken: string): void {
    const session = this.find((one) => one.accessToken === accessToken);
    if (session) this.all.delete(session);
  }

  /** Signs somebody out everywhere, but for the session that they are asking from. */
  closeAllOf(personId: string, except: Session | null = null): void {
    for (const session of this.all)
      if (session.personId === personId && session !== except) this.all.delete(session);
  }

  /** Makes what the phone's sessions hold run out now. */
  expire(device: string, what: 'access' | 'refresh'): void {
    for (const session of this.all) {
      if (session.device !== device) continue;
      session.accessUntil = 0;
      if (what === 'refresh') session.refreshUntil = 0;
    }
  }

  private find(wanted: (session: Session) => boolean): Session | null {
    for (const session of this.all) if (wanted(session)) return session;
    return null;
  }
}

function freshTokens() {
  const token = () => randomBytes(24).toString('base64url');
  const now = clock.now();
  return {
    accessToken: token(),
    accessUntil: now + ACCESS_MS,
    refreshToken: token(),
    refreshUntil: now + REFRESH_MS,
  };
}

export const sessions = worldPart('sessions', () => new Sessions());

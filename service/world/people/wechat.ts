import { SingleUse } from '../single-use';
import { worldPart } from '../world';
import { KNOWN_WECHAT_ID } from './accounts';

const TICKET_LIFE_MS = 10 * 60_000;

/**
 * WeChat as the service sees it. Its codes come from the phone: `wechat.<identity>.<something new>`, each good for one
 * look at who it is.
 */
export class Wechat {
  /** Identities that belong to no account yet, by the id that stands for them until one signs in. */
  readonly unbound = new SingleUse<string>(TICKET_LIFE_MS);
  private readonly seen = new Set<string>();

  identityOf(code: string): string | null {
    const [, identity] = /^wechat\.([\w-]+)\.[\w-]{16,}$/.exec(code) ?? [];
    if (!identity || this.seen.has(code)) return null;
    this.seen.add(code);
    return identity;
  }

  nickNameOf(identity: string): string {
    return identity === KNOWN_WECHAT_ID ? '小满' : `微信用户${identity.slice(-4)}`;
  }
}

export const wechat = worldPart('wechat', () => new Wechat());

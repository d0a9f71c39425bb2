/**
 * Everything that depends on the server environment that the app was built for. The build's APP_ENV settles it, and
 * nothing changes it at run time. The values themselves are in `settings/`.
 */
import { APP_ENV, EnvDev, type EnvHolder, EnvPre, EnvProd } from './env-holders';

export type AppEnvironment = 'dev' | 'pre' | 'prod';

export interface Env {
  readonly environment: AppEnvironment;
  /** Of the service's API; paths that begin with a slash follow it. */
  readonly baseUrl: string;
  /** Ends with a slash; relative asset paths follow it. */
  readonly assetCdnPrefix: string;
  /** The host name of the web pages that shared links open. */
  readonly shareLandingHost: string;
  readonly wechatAppId: string;
  readonly wechatUniversalLink: string;
  readonly chuanglanShanyanAndroidAppId: string;
  readonly chuanglanShanyanIosAppId: string;
  /** Encrypts the password of a password login. */
  readonly loginAesKey: string;
  /** Encrypts the passwords for payments and for youth mode. */
  readonly payAesKey: string;
  /** Stands before a guardian's password when the phone keeps its digest. */
  readonly guardianDigestPrefix: string;
  /** The messaging cloud's accounts that speak for the service, with commas between them. */
  readonly imServiceAccounts: string;
}

let instance: Env | undefined;

export const Env = {
  /** The environment of this build. */
  get instance(): Env {
    instance ??= Env.resolve();
    return instance;
  },

  /** There is no default: a build for nowhere must not talk to anybody. */
  resolve(define: string = APP_ENV): Env {
    switch (define.trim().toLowerCase()) {
      case 'dev':
        return new EnvDevImpl();
      case 'pre':
        return new EnvPreImpl();
      case 'prod':
        return new EnvProdImpl();
      case '':
        throw new Error('缺少构建参数 APP_ENV，必须显式传入 APP_ENV=dev、APP_ENV=pre 或 APP_ENV=prod。');
      default:
        throw new Error(`不支持的 APP_ENV="${define}"，仅支持 dev、pre 或 prod。`);
    }
  },
};

abstract class HeldEnv implements Env {
  abstract readonly environment: AppEnvironment;
  protected abstract readonly holder: EnvHolder;
  private readonly decoded = new Map<string, string>();

  get baseUrl() {
    return this.text('baseUrl');
  }
  get assetCdnPrefix() {
    return this.text('assetCdnPrefix');
  }
  get shareLandingHost() {
    return this.text('shareLandingHost');
  }
  get wechatAppId() {
    return this.text('wechatAppId');
  }
  get wechatUniversalLink() {
    return this.text('wechatUniversalLink');
  }
  get chuanglanShanyanAndroidAppId() {
    return this.text('chuanglanShanyanAndroidAppId');
  }
  get chuanglanShanyanIosAppId() {
    return this.text('chuanglanShanyanIosAppId');
  }
  get loginAesKey() {
    return this.text('loginAesKey');
  }
  get payAesKey() {
    return this.text('payAesKey');
  }
  get guardianDigestPrefix() {
    return this.text('guardianDigestPrefix');
  }
  get imServiceAccounts() {
    return this.text('imServiceAccounts');
  }

  private text(name: keyof Env): string {
    let text = this.decoded.get(name);
    if (text === undefined) {
      const held = this.holder[name];
      if (!held) throw new Error(`This build has no ${name} for the environment ${this.environment}`);
      const [codes, mask] = held;
      text = String.fromCharCode(...codes.map((code, i) => code ^ (mask[i] as number)));
      this.decoded.set(name, text);
    }
    return text;
  }
}

/** The local service: the page, the API and the files stand on one host, on three ports in a row. */
class EnvDevImpl extends HeldEnv {
  readonly environment = 'dev';
  protected readonly holder = EnvDev;

  override get baseUrl() {
    return this.neighbour(1).origin;
  }
  override get assetCdnPrefix() {
    return this.neighbour(2).href;
  }
  override get shareLandingHost() {
    return this.neighbour(0).hostname;
  }

  private neighbour(offset: number): URL {
    const { origin } = globalThis.location ?? {};
    const address = new URL(origin?.startsWith('http') ? origin : 'http://localhost:5170');
    address.port = String((Number(address.port) || 80) + offset);
    return address;
  }
}

class EnvPreImpl extends HeldEnv {
  readonly environment = 'pre';
  protected readonly holder = EnvPre;
}

class EnvProdImpl extends HeldEnv {
  readonly environment = 'prod';
  protected readonly holder = EnvProd;
}

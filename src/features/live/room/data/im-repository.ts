/** How the user is let into a room's messaging. Nothing here fails: whoever isn't let in gets no credential. */
import type { ImLoginDto } from '@/core/network/api/im/im-login-dto';
import { type WuKongImApi, wuKongImApiProvider } from '@/core/network/api/im/wu-kong-im-api';
import { ApiException } from '@/core/network/api-exception';
import { LiveBusinessErrorCodes } from '@/core/network/live-business-error-codes';
import { ServiceCalls, serviceCall } from '@/core/network/service-calls';
import { provide } from '@/core/state/provider';
import { kickedExitSignal } from '../signals/kicked-exit';
import { currentVisitProvider } from '../visit/current-visit';

interface InRecord {
  readonly roomId: string;
  readonly liveRecordId: string;
}

const { isKickedFromRoom, isEncryptPasswordRequired } = LiveBusinessErrorCodes;
const isKicked = (error: unknown) => error instanceof ApiException && isKickedFromRoom(error);

/** Whether the one who has come in keeps order in the room. */
export const isSupervisor = ({ userType }: ImLoginDto): boolean => userType === '1';

export class ImRepositoryImpl {
  constructor(
    private readonly api: WuKongImApi,
    private readonly calls: ServiceCalls,
    private readonly leaveKicked: (roomId: string) => void,
  ) {}

  /** As a viewer. Who has been shut out is led away; who owes the password is asked for it elsewhere. */
  async registerOrLoginToIm(ask: InRecord & { anonUserid: string | null }): Promise<ImLoginDto | null> {
    const call = {
      ...serviceCall('注册或登录im', 'join the chat', '[ImRepository] registerOrLoginToIm'),
      outcome: (refusal: ApiException) => isKickedFromRoom(refusal) || isEncryptPasswordRequired(refusal),
    };
    return this.calls
      .make(call, () => this.api.registerOrLoginToIm(ask))
      .catch((error) => {
        if (isKicked(error)) this.leaveKicked(ask.roomId.trim());
        return null;
      });
  }

  registerOrLoginAnchorToIm(ask: InRecord): Promise<ImLoginDto | null> {
    const call = { name: '[ImRepository] registerOrLoginAnchorToIm', quiet: 'butSignedOut' } as const;
    return this.calls.make(call, () => this.api.registerOrLoginAnchorToIm(ask)).catch(() => null);
  }

  /** Tells the room that somebody of the user's level has come. Answers whether it has heard it. */
  sendLevelEntryNotice(ask: InRecord): Promise<boolean> {
    const call = { name: '[ImRepository] sendLevelEntryNotice', quiet: 'always' } as const;
    return this.calls
      .make(call, () => this.api.sendLevelEntryNotice(ask))
      .then(
        () => true,
        () => false,
      );
  }
}

export const imRepositoryProvider = provide(
  'imRepositoryProvider',
  (ref) =>
    new ImRepositoryImpl(
      ref.handle(wuKongImApiProvider),
      new ServiceCalls(ref, { asksToSignIn: true }),
      (roomId) => {
        // The refusal may come when its viewer is in another room, which has nothing against them.
        if (ref.container.read(currentVisitProvider)?.roomId === roomId)
          ref.container.handle(kickedExitSignal).post();
      },
    ),
  { keep: 'app' },
);

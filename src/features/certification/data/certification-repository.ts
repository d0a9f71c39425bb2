import { pick } from '@/core/l10n/pick';
import { settlementAuthApiProvider } from '@/core/network/api/anchor/settlement-auth-api';
import { authApiProvider } from '@/core/network/api/auth/auth-api';
import type { ApiException } from '@/core/network/api-exception';
import { actCall, ServiceCalls } from '@/core/network/service-calls';
import { unlessDone } from '@/core/network/unless-done';
import { provide, type Ref } from '@/core/state/provider';
import type { LocalFile } from '@/shared/files/local-file';
import { uploadServiceProvider } from '@/shared/files/upload-service';
import { liveAnchorAuthCheckerProvider } from '@/shared/ports/live';
import type { CompleteIdentity } from '../domain/identity-form';
import { notApplied, type Review, reviewOf, settlementReview } from '../domain/review';
import type { SettlementApplication } from '../domain/settlement-form';

export interface AnchorApplication {
  /** Null for somebody whose papers are known. */
  readonly identity: CompleteIdentity | null;
  readonly handheld: LocalFile;
  /** Where the storage has it. */
  readonly talentVideo: string;
}

/** Nobody has applied yet. */
const isUnknown = (refusal: ApiException) => refusal.code === 'A00001';

/** All that somebody has to show: papers, an anchor's qualification, and accounts for their income. */
function certificationRepository(ref: Ref) {
  const calls = new ServiceCalls(ref);
  const auth = ref.handle(authApiProvider);
  const anchors = ref.handle(liveAnchorAuthCheckerProvider);
  const accounts = ref.handle(settlementAuthApiProvider);
  const storage = ref.handle(uploadServiceProvider);

  /** What can't be read is as if it weren't there: from the centre everybody may try. */
  const readReview = (name: string, read: () => Promise<Review>): Promise<Review> =>
    calls.make({ name, outcome: isUnknown }, read).catch(() => notApplied);
  const stored = new WeakMap<LocalFile, string>();
  /** Once, so that whoever tries again after a lost answer hands in the same as before, which the service knows by then. */
  const store = async (photo: LocalFile, fileName: string) => {
    const path = stored.get(photo) ?? (await storage.uploadImage(photo, { fileName }));
    stored.set(photo, path);
    return path;
  };

  return {
    getPersonalReview: () =>
      readReview('获取个人实名状态', async () => {
        const said = await auth.getUserAuthStatus();
        return said ? reviewOf(said.status, said.remarks) : notApplied;
      }),
    getAnchorReview: () =>
      readReview('获取主播认证状态', async () => {
        const { authStatus, rejectReason } = await anchors.checkAuthStatus();
        return reviewOf(authStatus, rejectReason);
      }),
    getSettlementReview: () =>
      readReview('获取收款认证状态', async () =>
        settlementReview((await accounts.getSettlementAuthList()).records),
      ),

    submitIdentity: ({ name, number, portrait, emblem }: CompleteIdentity): Promise<void> =>
      calls.make(actCall('提交实名认证', 'submit your verification'), async () => {
        const cardFrontUrl = await store(portrait, 'portrait.jpg');
        const cardBackUrl = await store(emblem, 'emblem.jpg');
        await auth.submitUserAuth({ realName: name, cardNumber: number, cardFrontUrl, cardBackUrl });
      }),

    async submitAnchorApplication({ identity, handheld, talentVideo }: AnchorApplication): Promise<void> {
      const storing = {
        isAct: true,
        name: '上传认证照片',
        message: pick('实名认证提交失败，请重试', 'Real name verification failed, please try again'),
      };
      const photos = await calls.make(storing, async () => ({
        identityCardPicFront: identity && (await store(identity.portrait, 'portrait.jpg')),
        identityCardPicBack: identity && (await store(identity.emblem, 'emblem.jpg')),
        identityCardPicHold: await store(handheld, 'handheld.jpg'),
      }));
      // Whoever answers this tells of its failures.
      await anchors.submitAnchorAuth({
        ...photos,
        realName: identity?.name ?? '',
        identityCardNumber: identity?.number ?? '',
        talentVideo,
      });
    },

    ...calls.of(accounts, { getSettlementAuthList: ['获取结算账户', 'load your accounts'] }),
    ...calls.of(
      accounts,
      { setDefaultAccount: ['设置默认账户', 'set the default account'] },
      { isAct: true },
    ),
    deleteAccount: (account: { readonly authId: string }) =>
      calls.make(actCall('删除账户', 'delete the account'), () =>
        accounts.deleteAccount(account).catch(
          unlessDone(async () => {
            const { records } = await accounts.getSettlementAuthList();
            return !records.some(({ authId }) => authId === account.authId);
          }),
        ),
      ),
    submitSettlementAccount: ({
      holder,
      branch,
      license,
      accountProof,
      ...account
    }: SettlementApplication): Promise<void> =>
      calls.make(actCall('提交认证', 'submit the account'), async () => {
        const licenseFileUrl = license && (await store(license, 'license.jpg'));
        const accountFileUrl = accountProof && (await store(accountProof, 'account.jpg'));
        await accounts.submitSettlementAuth({
          ...account,
          enterpriseName: holder,
          bankBranchName: branch,
          ...(licenseFileUrl && { licenseFileUrl }),
          ...(accountFileUrl && { accountFileUrl }),
        });
      }),
  };
}

export const certificationRepositoryProvider = provide(
  'certificationRepositoryProvider',
  certificationRepository,
  { keep: 'app' },
);

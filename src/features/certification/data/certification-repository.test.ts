import { afterEach, expect, it, vi } from 'vitest';
import { globalErrorProvider } from '@/core/errors/global-error';
import { Log } from '@/core/log/log';
import { settlementAuthApiProvider } from '@/core/network/api/anchor/settlement-auth-api';
import { authApiProvider } from '@/core/network/api/auth/auth-api';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { fileOf } from '@/shared/files/local-file';
import { uploadServiceProvider } from '@/shared/files/upload-service';
import { liveAnchorAuthCheckerProvider } from '@/shared/ports/live';
import { certificationRepositoryProvider } from './certification-repository';

afterEach(() => vi.restoreAllMocks());

const photo = (name: string) => fileOf(name, new Blob([name]));

function open({
  status = async (): Promise<object | null> => ({ status: 1, remarks: null }),
  store = async (name: string) => `/${name}`,
  accounts = {},
} = {}) {
  for (const level of ['i', 'w', 'e'] as const) vi.spyOn(Log, level).mockImplementation(() => {});
  const sent: unknown[] = [];
  const send = async (body: unknown) => void sent.push(body);
  const container = new Container({
    overrides: [
      override(authApiProvider, () => ({ getUserAuthStatus: status, submitUserAuth: send }) as never),
      override(settlementAuthApiProvider, () => ({ submitSettlementAuth: send, ...accounts }) as never),
      override(liveAnchorAuthCheckerProvider, () => ({ submitAnchorAuth: send }) as never),
      override(
        uploadServiceProvider,
        () => ({ uploadImage: (_: unknown, { fileName }: { fileName: string }) => store(fileName) }) as never,
      ),
    ],
  });
  const told = () => container.read(globalErrorProvider).map(({ message }) => message);
  return { certification: container.read(certificationRepositoryProvider), sent, told };
}

it.each([
  ['nobody has applied', () => Promise.reject(new ApiException('未提交', 'A00001'))],
  ['the line is lost', () => Promise.reject(new Error('No network'))],
  ['there is no record', async () => null],
])('lets everybody apply when %s, and makes no noise', async (_, status) => {
  const { certification, told } = open({ status });
  expect(await certification.getPersonalReview()).toEqual({ stage: 'none', reason: null });
  expect(told()).toEqual([]);
});

it('sends of an anchor whose papers are known only what is new', async () => {
  const { certification, sent } = open();
  const application = { identity: null, handheld: photo('c'), talentVideo: '/dance.mp4' };
  await certification.submitAnchorApplication(application);
  expect(sent).toEqual([
    {
      realName: '',
      identityCardNumber: '',
      identityCardPicFront: null,
      identityCardPicBack: null,
      identityCardPicHold: '/handheld.jpg',
      talentVideo: '/dance.mp4',
    },
  ]);
});

it('sends nothing when a photo didn’t arrive, and says so', async () => {
  const { certification, sent, told } = open({
    store: async (name) => {
      if (name === 'emblem.jpg') throw new Error('cut');
      return name;
    },
  });
  const identity = { name: '林小满', number: '1', portrait: photo('a'), emblem: photo('b') };
  await expect(certification.submitIdentity(identity)).rejects.toThrow();
  expect([sent, told()]).toEqual([[], ['Failed to submit your verification, please try again later']]);
});

it('photos that have arrived aren’t sent again after a lost answer, so that the account is still the same one', async () => {
  let count = 0;
  const { certification, sent } = open({ store: async () => `/${++count}.jpg` });
  const account = {
    auditType: 1,
    holder: '云桥文化',
    taxpayerNo: '91',
    accountNo: '6200',
    branch: '',
    license: photo('a'),
    accountProof: photo('b'),
  } as const;
  await certification.submitSettlementAccount(account);
  await certification.submitSettlementAccount({ ...account });
  expect(sent).toHaveLength(2);
  expect(sent[1]).toEqual(sent[0]);
});

it.each([
  ['has gone, though the answer got lost', '2', []],
  ['stays when the line was cut before', '1', ['Failed to delete the account, please try again later']],
])('an account that is deleted %s', async (_, left, words) => {
  const { certification, told } = open({
    accounts: {
      deleteAccount: () => Promise.reject(new NetworkException('cut')),
      getSettlementAuthList: async () => ({ records: [{ authId: left }] }),
    },
  });
  const deleting = certification.deleteAccount({ authId: '1' });
  await (words.length ? expect(deleting).rejects.toThrow() : deleting);
  expect(told()).toEqual(words);
});

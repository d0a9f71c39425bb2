/*
 * Checks how failures of live and messaging calls reach the user and the caller, and how requests
 * for a room's viewers are shared. The first tests make an API fail with one chosen error and then
 * read the global errors and the kicked-exit signal. The last counts requests instead.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { type GlobalErrorState, globalErrorProvider } from '@/core/errors/global-error';
import { Log } from '@/core/log/log';
import { type WuKongImApi, wuKongImApiProvider } from '@/core/network/api/im/wu-kong-im-api';
import { type LiveApi, liveApiProvider } from '@/core/network/api/live/live-api';
import { ApiException } from '@/core/network/api-exception';
import { NetworkException } from '@/core/network/network-exception';
import { Container, override } from '@/core/state/container';
import { kickedExitSignal } from '../signals/kicked-exit';
import { currentVisitProvider } from '../visit/current-visit';
import { imRepositoryProvider } from './im-repository';
import { liveRepositoryProvider } from './live-repository';

// Keeps the expected failures out of the test output; the spies are undone after each test.
beforeEach(() => {
  for (const level of ['w', 'e', 'i'] as const) vi.spyOn(Log, level).mockImplementation(() => {});
});
afterEach(() => vi.restoreAllMocks());

/** Everything fails in one way. */
function failing(error: Error) {
  const fail = () => Promise.reject(error);
  const container = new Container({
    visit: currentVisitProvider,
    overrides: [
      override(
        liveApiProvider,
        () => ({ getRoomInfo: fail, getOnlineUsers: fail, muteSession: fail }) as never as LiveApi,
      ),
      override(wuKongImApiProvider, () => ({ registerOrLoginToIm: fail }) as never as WuKongImApi),
    ],
  });
  // The visit must be to room 7, the room asked about below, or a kicked refusal would post no
  // signal.
  container.handle(currentVisitProvider).begin('audience', '7');
  return container;
}

const somebody = { roomId: '7', targetUserId: '9' };
const inRecord = { roomId: '7', liveRecordId: 'b1' };
/**
 * This code is the one live-calls.ts takes for an ended session, which is reported even by a quiet
 * call.
 */
const signedOut = new ApiException('请登录', 'A00004');
const refused = new ApiException('不行', '500');
const locked = new ApiException('请输入直播间密码', '1019002050');
const kicked = new ApiException('您已被踢出本场直播间', '1019002038');
const offline = new NetworkException('offline');

const calls = {
  mute: (of: Container) => of.read(liveRepositoryProvider).muteSession(somebody),
  enter: (of: Container) => of.read(liveRepositoryProvider).getRoomInfo({ roomId: '7' }),
  // Silent, so being offline goes unreported while an ended session still is.
  refresh: (of: Container) => of.read(liveRepositoryProvider).getRoomInfo({ roomId: '7', silent: true }),
  'join the chat': (of: Container) =>
    of.read(imRepositoryProvider).registerOrLoginToIm({ ...inRecord, anonUserid: null }),
};

// Each row names a call, its failure and the error the user should see; null means none. Offline
// shows the difference: entering reports a network error, muting only its own sentence.
it.each<[keyof typeof calls, Error, Partial<GlobalErrorState> | null]>([
  ['mute', signedOut, { message: '请登录', isAuthError: true }],
  ['mute', refused, { message: '不行', error: refused }],
  ['mute', offline, { isNetworkError: false, message: 'Failed to mute the user, please try again later' }],
  ['enter', offline, { isNetworkError: true }],
  ['mute', new TypeError('x'), { message: 'Failed to mute the user, please try again later' }],
  ['enter', refused, { message: '不行' }],
  ['enter', locked, null],
  ['refresh', offline, null],
  ['refresh', signedOut, { isAuthError: true }],
  ['join the chat', kicked, null],
  ['join the chat', locked, null],
  ['join the chat', refused, { message: '不行' }],
])('to %s with %s tells the user what is theirs to know', async (name, error, report) => {
  const container = failing(error);
  // Turns a rejection into a value, so that one variable holds either the answer or the error
  // thrown.
  const answer = await calls[name](container).catch((thrown) => thrown);
  expect(container.read(globalErrorProvider)).toEqual(report ? [expect.objectContaining(report)] : []);
  if (name === 'join the chat') {
    expect(answer).toBeNull();
    // Being kicked is the one refusal that leads the viewer out.
    expect(container.read(kickedExitSignal)).toHaveLength(error === kicked ? 1 : 0);
  } else expect(answer).toBe(error);
});

it('leads nobody out of the next room who was refused by the last', async () => {
  const container = failing(kicked);
  const answer = calls['join the chat'](container);
  // The new visit begins before the refusal from room 7 is handled, so the comparison finds room 8
  // and posts nothing.
  container.handle(currentVisitProvider).begin('audience', '8');
  expect(await answer).toBeNull();
  expect(container.read(kickedExitSignal)).toEqual([]);
});

it('asks once for a room’s viewers while somebody waits, and again after a change', async () => {
  // Each request answers with its own number, so a user id tells which request an answer came
  // from.
  let asked = 0;
  const getOnlineUsers = async () => [{ userId: `${++asked}` }];
  const container = new Container({
    overrides: [override(liveApiProvider, () => ({ getOnlineUsers }) as never as LiveApi)],
  });
  const live = container.read(liveRepositoryProvider);
  const first = [live.getRoomOnlineUsers(' 7 '), live.getRoomOnlineUsers('7')];
  // Comes while request 1 is still under way. Its two callers keep that answer, and the next
  // caller starts request 2.
  live.invalidateRoomOnlineUsersCache('7');
  const later = live.getRoomOnlineUsers('7');
  expect((await Promise.all([...first, later])).map(([user]) => user?.userId)).toEqual(['1', '1', '2']);
  // Still 2: the answer is kept, and the older request 1 has not replaced it. Forcing a refresh
  // then makes request 3.
  expect((await live.getRoomOnlineUsers('7'))[0]?.userId).toBe('2');
  expect((await live.getRoomOnlineUsers('7', { forceRefresh: true }))[0]?.userId).toBe('3');
  // A blank room id gives an empty list instead of a fourth answer.
  expect(await live.getRoomOnlineUsers(' ')).toEqual([]);
});

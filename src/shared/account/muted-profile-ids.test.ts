/*
 * Checks how the muted list, its stored copy and the reports to the service stay in step when
 * reports fail, come late or are overtaken by another user. The tests hold or reject
 * addReportUser, change the user or the stored list meanwhile, and then read the set and the
 * preferences.
 */
import { expect, test, vi } from 'vitest';
import { deferred } from '@/core/async/deferred';
import { MUTED_PROFILE_IDS_KEY, reportUserApiProvider } from '@/core/network/api/user/report-user-api';
import { ApiException } from '@/core/network/api-exception';
import { override } from '@/core/state/container';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { mutedProfileIdsProvider } from './muted-profile-ids';
import { anna, openTestAccount } from './open-test-account';

/**
 * An answer of null is a success; only a rejection counts as a failed report.
 */
async function open(addReportUser = vi.fn(async () => null)) {
  const store = new PreferencesStore();
  // Untidy on purpose and stored before the controller is built: trimming makes " a" a duplicate
  // of "a", and the empty entry is dropped.
  await store.set(MUTED_PROFILE_IDS_KEY, ['a', ' a', '', 'b']);
  const { container, signIn } = openTestAccount(anna, [
    override(preferencesStoreProvider, () => store),
    override(reportUserApiProvider, () => ({ addReportUser, listReportUsers: async () => [] })),
  ]);
  return { store, signIn, muted: container.handle(mutedProfileIdsProvider), addReportUser };
}

test('who is muted stays so, and is reported once', async () => {
  const { store, muted, addReportUser } = await open();
  expect([...muted.state]).toEqual(['a', 'b']);
  // Stored as "c" after trimming, so the next call finds it in the set, and the blank one ends
  // before any report.
  await muted.mute(' c ');
  await muted.mute('c');
  await muted.mute('  ');
  expect(store.get(MUTED_PROFILE_IDS_KEY)).toEqual(['a', 'b', 'c']);
  expect(addReportUser.mock.calls).toEqual([[{ userId: 'c' }]]);
});

test('who can’t be reported stays muted beside the service’s next list, and is reported with it', async () => {
  const answer = vi.fn((): Promise<null> => Promise.reject(new ApiException('no')));
  const { store, muted } = await open(answer);
  await muted.mute('c');
  expect(muted.state.has('c')).toBe(true);
  // The new list lacks c, who is now known only from anna's unreported ids. Those are read after
  // the list, hence d before c.
  await store.set(MUTED_PROFILE_IDS_KEY, ['d']);
  answer.mockResolvedValue(null);
  muted.hydrateFromStorage();
  expect([...muted.state]).toEqual(['d', 'c']);
  // One call from the failed mute and one from the retry, which hydrateFromStorage starts without
  // waiting for it.
  await expect.poll(() => answer).toHaveBeenCalledTimes(2);
  await store.set(MUTED_PROFILE_IDS_KEY, ['d', 'c']);
  muted.hydrateFromStorage();
  expect([...muted.state]).toEqual(['d', 'c']);
  // The successful retry took c off the unreported ids, so a further reading has nothing to
  // report.
  expect(answer).toHaveBeenCalledTimes(2);
});

test('whom one user couldn’t report, the next one doesn’t either', async () => {
  const answer = vi.fn((): Promise<null> => Promise.reject(new ApiException('no')));
  const { store, muted, signIn } = await open(answer);
  // Both reports fail, which leaves c and d waiting under anna's key.
  for (const id of ['c', 'd']) await muted.mute(id);
  const late = deferred<null>();
  // The reset also clears the two failed calls, so the last check counts only the retries.
  answer.mockReset().mockReturnValueOnce(late.promise).mockResolvedValue(null);
  muted.hydrateFromStorage();
  await expect.poll(() => answer).toHaveBeenCalledOnce();
  // Comes while c's report is still open, between the two steps of the retry loop.
  signIn({ ...anna, id: 'ben' });
  late.resolve(null);
  // The loop remembers whose ids it began with, so c leaves anna's list although ben is signed in
  // by now.
  await expect.poll(() => store.get('live_chat_muted_unreported_v1:anna')).not.toContain('c');
  // Before d the loop compares the user again and stops, so d isn't reported in ben's name.
  expect(answer.mock.calls).toEqual([[{ userId: 'c' }]]);
});

test('whom somebody has muted isn’t muted for the next user, however late the service answers', async () => {
  const late = deferred<null>();
  const { store, muted, signIn } = await open(vi.fn(() => late.promise));
  // Not awaited yet, so that the change of user falls between the report and the storing.
  const muting = muted.mute('c');
  signIn({ ...anna, id: 'ben' });
  late.resolve(null);
  await muting;
  // Even the untidy entries are unchanged, which shows that mute returned before it wrote the
  // list.
  expect([[...muted.state], store.get(MUTED_PROFILE_IDS_KEY)]).toEqual([
    ['a', 'b'],
    ['a', ' a', '', 'b'],
  ]);
});

/** For tests: a phone with private chat on it, over a made-up service and what is said over a made-up cloud. */
import { communityApiProvider } from '@/core/network/api/community/community-api';
import { imPrivateApiProvider } from '@/core/network/api/im/im-private-api';
import { wuKongImApiProvider } from '@/core/network/api/im/wu-kong-im-api';
import { networkReachabilityFeedbackProvider } from '@/core/network/reachability/network-reachability-feedback';
import { Container, override } from '@/core/state/container';
import { deviceFilesProvider } from '@/core/storage/device-files';
import { PreferencesStore, preferencesStoreProvider } from '@/core/storage/preferences-store';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import type { MadeUpTalk } from '@/shared/chat/made-up-talk';
import { uploadServiceProvider } from '@/shared/files/upload-service';
import { imServiceProvider } from '@/shared/im/im-service';
import { imSessionCoordinatorProvider } from '@/shared/im/im-session-coordinator';
import { peerUserIdOf } from '@/shared/private-chat/private-chat-session-profile';
import { privateChatProvider } from './chat/private-chat-notifier';
import { privateChatSessionsProvider } from './sessions/private-chat-sessions';

/**
 * Where each phone's relation starts. It is spread into a new object per phone, since decide
 * writes into that object and would otherwise change the start of the next phone. With
 * mutualFollowing false, sending goes through the quota check.
 */
const stranger = {
  followedBy: false,
  following: false,
  mutualFollowing: false,
  blockedByMe: false,
  blockedMe: false,
  muted: false,
  remark: '',
};

export interface TestPhone {
  readonly userId: string;
  /** What stays on the device when the app ends. */
  readonly preferences?: PreferencesStore;
  /**
   * Without it the profile is null, which the sending code takes as not muted.
   */
  readonly isMuted?: boolean;
}

/**
 * Handing the preferences of one phone to the next stands for an app that is started again on the
 * same device; left out, each phone gets an empty store of its own.
 */
export function openTestPhone(
  talk: MadeUpTalk,
  { userId, preferences = new PreferencesStore(), isMuted = false }: TestPhone,
) {
  // The override of currentUserIdProvider reads this variable through its closure, so signInAs can
  // change the answer after the container is built. The line keeps the id it was given here.
  let signedIn = userId;
  const line = talk.lineOf(`u_${userId}`);
  const service = {
    relation: { ...stranger },
    /** Whether the service lets the user write. */
    allowed: true,
    /** Each call that has reached it. */
    calls: [] as string[],
  };
  // The name is noted before the line is looked at, so a call that fails on a cut line appears in
  // calls as well. The answer is made by the caller beforehand and shows the service as it was at
  // that moment.
  const call = async <T>(name: string, answer: T): Promise<T> => {
    service.calls.push(name);
    if (line.isCut) throw new Error('cut');
    return answer;
  };
  // Changes the relation only after the call has gone through. On a cut line it throws first, and
  // a later relation overview still gives the old values.
  const decide = async (name: string, part: Partial<typeof stranger>) => {
    await call(name, null);
    Object.assign(service.relation, part);
  };
  // Only a cast: nothing checks that the object has all the members of the type, so one that is
  // left out shows up as undefined when a test runs into it.
  const fake = <V>(value: object) => value as V;
  const container = new Container({
    account: currentUserIdProvider,
    overrides: [
      override(currentUserIdProvider, () => signedIn),
      override(currentUserProfileProvider, () => (isMuted ? fake({ muted: true, muteDetails: [] }) : null)),
      override(networkReachabilityFeedbackProvider as never, () => null),
      override(preferencesStoreProvider, () => preferences),
      override(deviceFilesProvider, () => ({
        // Files are accepted but not kept; what must outlast a phone goes through the preferences.
        size: async () => null,
        write: async () => {},
        delete: async () => {},
      })),
      override(uploadServiceProvider, () => fake({ uploadFile: async () => '' })),
      override(imServiceProvider, () => fake(line)),
      override(imSessionCoordinatorProvider, () =>
        fake({
          // Signing in succeeds on a cut line too, unlike whatever goes through call.
          ensureUserSession: async () => ({ uid: line.uid, userSig: 's' }),
          // A getter, so that cutting or mending the line in the middle of a test counts at the
          // next read.
          get hasActiveUserSession() {
            return !line.isCut;
          },
          get currentUid() {
            return line.uid;
          },
          userSessionEpoch: 0,
          lastCredentials: null,
        }),
      ),
      override(imPrivateApiProvider, () =>
        fake({
          // With allowed set to false the message is marked isOverQuota and held back. On a cut
          // line the check throws instead, and the quota code lets the message pass.
          checkMessageSend: () => call('check', { allowed: service.allowed, failureReason: '' }),
          // A copy, so that a later decision doesn't reach into an answer already given.
          fetchUserRelationOverview: () => call('relation', { ...service.relation }),
          // Gives one entry for each id asked for, all with the same relation. The nickname is N
          // and the user id, so user 7 is called N7.
          batchUserRelationOverview: ({ channelIds }: { channelIds: readonly string[] }) =>
            call(
              'relations',
              channelIds.map((channelId) => ({
                ...service.relation,
                channelId,
                targetUserId: peerUserIdOf(channelId),
                nickName: `N${peerUserIdOf(channelId)}`,
                avatarUrl: '',
                status: 1,
              })),
            ),
          // User 7 gets the channel 0_7.
          createChannel: ({ targetUserId }: { targetUserId: string }) =>
            call('create', { channelId: `0_${targetUserId}`, channelType: 1, targetUserId }),
          clearConversation: () => call('clear', null),
        }),
      ),
      override(wuKongImApiProvider, () =>
        fake({
          fetchPrivateConversationBootstrap: () => call('bootstrap', []),
          setUnread: () => call('setUnread', null),
        }),
      ),
      override(communityApiProvider, () =>
        fake({
          relation: {
            operateBlock: ({ status }: { status: boolean }) => decide('block', { blockedByMe: status }),
            operateConversationMute: ({ status }: { status: boolean }) => decide('mute', { muted: status }),
            // Saving and clearing are both noted as 'remark'; the relation's remark tells which it
            // was.
            saveRemark: ({ remark }: { remark: string }) => decide('remark', { remark }),
            clearRemark: () => decide('remark', { remark: '' }),
          },
        }),
      ),
    ],
  });
  // The service is handed out live: a test can set allowed or change the relation between two
  // steps, and the next call answers accordingly.
  return {
    container,
    line,
    service,
    preferences,
    // Assigning the variable alone tells the container nothing; the invalidation makes it read the
    // id again.
    signInAs(other: string) {
      signedIn = other;
      container.invalidate(currentUserIdProvider);
    },
    /** Opens the chat with somebody and keeps it open. */
    chatWith(targetUserId: string) {
      const provider = privateChatProvider({ targetUserId });
      // The empty listener is what holds the chat open; calling close gives it up, as leaving the
      // page would.
      const close = container.listen(provider, () => {});
      const chat = container.handle(provider);
      // Adds to the controller itself, so a test calls sendText or open on the same object. The
      // state has the newest message first, and lines turns a mapped copy round, leaving the
      // state's own array as it is.
      return Object.assign(chat, {
        close,
        /** What stands there, in the order in which it was said. */
        lines: () => chat.state.messages.map(({ content }) => content).reverse(),
      });
    },
    sessions: () => container.handle(privateChatSessionsProvider),
  };
}

/*
 * Settles which conversation id to use for a person. An id the caller already has is taken if it
 * belongs to that person; otherwise one is requested, and the local conversation list is the last
 * resort.
 */
import { withTimeOut } from '@/core/async/time-out';
import { Log } from '@/core/log/log';
import type { Container } from '@/core/state/container';
import { ImC2cPeerId } from '@/shared/im/chat/im-c2c-peer-id';
import { privateChatImServiceProvider } from '@/shared/im/chat/private-chat-im-service';
import { privateChatRepositoryProvider } from '../../data/private-chat-repository';

const CHANNEL_MS = 5000;
const LOOK_UP_MS = 3000;

/**
 * The messaging cloud's name for the conversation with somebody. `known` is what the caller takes it for: a link may name
 * one person and lead to another.
 */
export async function findChannel(
  container: Container,
  targetUserId: string,
  known: string | null | undefined,
): Promise<string> {
  const isWith = (channelId: string) => ImC2cPeerId.samePersonalPeer(channelId, targetUserId);
  // A `known` id of somebody else is ignored, not reported.
  if (known && isWith(known)) return ImC2cPeerId.toBusinessPersonalChannelId(known);
  try {
    const repository = container.handle(privateChatRepositoryProvider);
    // The `await` matters: without it a rejection would skip the catch below.
    return await withTimeOut(repository.createChannel(targetUserId), CHANNEL_MS);
  } catch (error) {
    const listed = container.handle(privateChatImServiceProvider).listPersonalConversations();
    // A failed look-up counts as an empty list, so the caller gets the first error, not this one.
    const conversations = await withTimeOut(listed, LOOK_UP_MS).catch(() => []);
    const found = conversations.find(({ channelId }) => isWith(channelId));
    if (!found) throw error;
    Log.w(`[PrivateChatNotifier] createChannel 失败，回落本地会话 channelId=${found.channelId}`, error);
    return found.channelId;
  }
}

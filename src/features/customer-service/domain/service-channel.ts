/** Who answers the user, and whether anybody does, from what the service says of the user's line to them. */
import { clock } from '@/core/async/clock';
import type { ChannelVoDto } from '@/core/network/api/im/im-channel-dto';
import { parseBackendDateTime } from '@/core/time/parse-backend-date-time';

/** The messaging cloud's name for customer service where the service names nobody. */
export const CUSTOMER_SERVICE = 'customer_service';

export const peerOf = (...channels: readonly ChannelVoDto[]): string =>
  channels.map(({ peerUserId }) => peerUserId?.trim()).find(Boolean) ?? CUSTOMER_SERVICE;

/** This app speaks to one messaging cloud; who names none means that one. */
export const isSupportedProvider = (provider: string | null): boolean =>
  ['', 'tencent'].includes(provider?.trim().toLowerCase() ?? '');

export const isOnlineAt = ({ shopStatus, channelId }: ChannelVoDto): boolean =>
  shopStatus !== 0 && Boolean(channelId?.trim());

export const avatarOf = (...channels: readonly ChannelVoDto[]): string | null =>
  channels.flatMap(({ pic, shopLogo }) => [pic?.trim(), shopLogo?.trim()]).find(Boolean) ?? null;

/** The service greets once by itself, and says so; there is no need where a person has answered today. */
export function needsAutoReply(channel: ChannelVoDto): boolean {
  const { sendAutoReply, personReplyTime } = channel.imChannel ?? {};
  return (sendAutoReply ?? 0) === 0 && (!isOnlineAt(channel) || !isToday(personReplyTime ?? null));
}

function isToday(time: string | null): boolean {
  const today = new Date(clock.now()).toDateString();
  return parseBackendDateTime(time)?.toDateString() === today;
}

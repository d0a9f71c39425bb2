import { Log } from '@/core/log/log';
import type { ChannelVoDto } from '@/core/network/api/im/im-channel-dto';
import type { WuKongImApi } from '@/core/network/api/im/wu-kong-im-api';
import { ApiException } from '@/core/network/api-exception';

const ALREADY_MADE = 'A00001';

const isNamed = (channel: ChannelVoDto | null): channel is ChannelVoDto =>
  Boolean(channel?.channelId?.trim());

/**
 * The user's line to customer service, made if there is none: as it was found, and, in front of that, as it is now that
 * somebody who is there has been asked to answer it.
 */
export async function findServiceChannel(
  api: WuKongImApi,
): Promise<readonly [ChannelVoDto, ...ChannelVoDto[]]> {
  const known = await api.getShopChannelInfo();
  const found = isNamed(known) ? known : await makeChannel(api);
  try {
    const served = await api.updateChannel({ channelId: found.channelId ?? '' });
    if (isNamed(served)) return [served, found];
  } catch (error) {
    Log.e('[CustomerServiceNotifier] 更新频道客服失败', error);
  }
  return [found];
}

async function makeChannel(api: WuKongImApi): Promise<ChannelVoDto> {
  try {
    const made = await api.createChannel();
    if (isNamed(made)) return made;
    throw new Error('创建频道失败: channelId 为空');
  } catch (error) {
    // It was there, and could only not be read before.
    if (!(error instanceof ApiException && error.code === ALREADY_MADE)) throw error;
    const found = await api.getShopChannelInfo();
    if (isNamed(found)) return found;
    throw new Error('创建频道返回已创建，但重新获取失败');
  }
}

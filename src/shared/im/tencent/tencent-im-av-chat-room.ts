/*
 * Brings the user into a live room's group, out of it again, and sends custom data to it, with the
 * trimmed room id serving as group id. Joining tries the group as it is, and creates it and tries
 * once more if that is refused. A refused code makes joining answer false, while a call that
 * rejects passes through to the caller; sending throws on both. Nothing is remembered between
 * calls: which rooms the user wants to be in is the caller's to know.
 */
import { Log } from '@/core/log/log';
import { imSdkChannel, imSdkCodes } from '@/host/channels/im-sdk';
import { ImRefusedError } from '../im-refused-error';
import type { SdkCalls } from './sdk-calls';

/** The group in which the people of a live room hear each other. */
export class TencentImAvChatRoom {
  constructor(private readonly sdk: SdkCalls) {}

  /** Answers whether the user is in it afterwards. A group that isn't there yet is made. */
  async join(roomId: string): Promise<boolean> {
    const groupId = roomId.trim();
    if (!groupId) return false;
    if (await this.tryJoin(groupId, 'join live')) return true;
    const group = { groupType: 'AVChatRoom', groupId, groupName: groupId };
    const { code, desc } = await this.sdk.invoke(imSdkChannel, 'createGroup', group);
    // A group the user owns already is as good as a new one; with any other code there is nothing
    // to join a second time.
    if (code !== 0 && code !== imSdkCodes.alreadyOwnGroup) {
      Log.w(`[TencentImAvChatRoom] createGroup 失败 code=${code} desc=${desc}`);
      return false;
    }
    // Having created the group doesn't count as being in it: the code of this second join decides.
    return this.tryJoin(groupId, 'join after create');
  }

  private async tryJoin(groupId: string, message: string): Promise<boolean> {
    const { code, desc } = await this.sdk.invoke(imSdkChannel, 'joinGroup', { groupId, message });
    // Being a member already counts as in, so joining again after a new sign-in answers true.
    const isIn = code === 0 || code === imSdkCodes.alreadyMember;
    if (isIn) Log.i(`[TencentImAvChatRoom] joinGroup ok groupId=${groupId} code=${code}`);
    else Log.w(`[TencentImAvChatRoom] joinGroup code=${code} desc=${desc}`);
    return isIn;
  }

  /** Never fails: whoever leaves has left. */
  async leave(roomId: string): Promise<void> {
    const groupId = roomId.trim();
    if (!groupId) return;
    try {
      const { code, desc } = await this.sdk.invoke(imSdkChannel, 'quitGroup', { groupId });
      if (code === 0) Log.i(`[TencentImAvChatRoom] quitGroup ok groupId=${groupId}`);
      else if (code === imSdkCodes.ownerStays)
        Log.i(`[TencentImAvChatRoom] quitGroup 群主不可退群，按本地离房成功 groupId=${groupId} code=${code}`);
      else Log.w(`[TencentImAvChatRoom] quitGroup code=${code} desc=${desc}`);
    } catch (error) {
      Log.e('[TencentImAvChatRoom] quitGroup 异常', error);
    }
  }

  /**
   * Rejects with a TypeError, before the SDK is called, when the room id or the data is blank.
   */
  async sendCustomData(data: string, roomId: string): Promise<void> {
    const [groupId, sent] = [roomId.trim(), data.trim()];
    if (!groupId || !sent) throw new TypeError('AVChatRoom 发送：groupId / data 不能为空');
    const custom = { data: sent, description: 'mv_live', extension: null };
    const created = await this.sdk.invoke(imSdkChannel, 'createCustomMessage', custom);
    // The second call names the message by this id alone, so a code of 0 without an id is a
    // failure too.
    const id = created.data?.id;
    if (created.code !== 0 || !id)
      throw new Error(`createCustomMessage 失败 code=${created.code} desc=${created.desc}`);
    const { code, desc } = await this.sdk.invoke(imSdkChannel, 'sendMessage', {
      id,
      receiver: '',
      groupId,
    });
    if (code !== 0) {
      // The error's class lets callers tell a user who may not talk from a sending that went
      // wrong.
      const Failure = code === imSdkCodes.mayNotTalk ? ImRefusedError : Error;
      throw new Failure(`AVChatRoom 发送失败 code=${code} desc=${desc}`);
    }
    Log.i(`[TencentImAvChatRoom] sendCustom ok groupId=${groupId}`);
  }
}

import type { JsonObject } from '@/core/json/json-object';
import { UserDto } from '@/core/network/api/user/user-dto';
import type { User } from '@/shared/account/user';
import { UserMuteDetail } from '@/shared/account/user-mute-detail';

/** Stands for the id of a user who is signed in, but of whom nothing could be read yet. */
export const UNKNOWN_ID = '0';

/** The signed-in user as the service sends it, and as the device keeps it. */
export const UserRecord = {
  of: (dto: UserDto): User => ({ ...dto, muteDetails: UserMuteDetail.listFromJson(dto.muteDetails) }),

  fromJson: (json: JsonObject): User => UserRecord.of(UserDto.fromJson(json)),

  /** Carries the id under both of its names. */
  toJson: (user: User): JsonObject => ({
    ...user,
    userId: user.id,
    muteDetails: user.muteDetails.map(UserMuteDetail.toJson),
  }),

  /** What is known of somebody whose record couldn't be had yet. */
  standIn: (userId: string | null, username: string): User =>
    UserRecord.fromJson({ userId: userId ?? UNKNOWN_ID, username }),
};

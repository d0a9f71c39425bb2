/*
 * Builds the sender details that go with the viewer's own gifts, from their profile and their
 * standing in the room. Both are read afresh at each call and not watched, so details built
 * earlier don't change.
 */
import { pick } from '@/core/l10n/pick';
import type { Container } from '@/core/state/container';
import { currentUserProfileProvider } from '@/shared/account/current-user';
import { ownStandingProvider } from '../../../room/state/own-standing';
import type { GiftSenderInfo } from '../../domain/gift-sender-info';

/** The viewer as the room sees them give. */
export function localGiftSender(container: Container): GiftSenderInfo {
  const profile = container.read(currentUserProfileProvider);
  const { clubTag, badgeUrl, level } = container.read(ownStandingProvider);
  // Works without a profile too. Levels 3 and 5 give 5, two missing ones give null.
  return {
    id: profile?.userId ?? 'guest',
    name: profile?.nickName?.trim() || profile?.username?.trim() || pick('小鱼', 'Little Fish'),
    avatar: profile?.avatarUrl ?? profile?.pic ?? null,
    userLevel: Math.max(level ?? 0, profile?.level ?? 0) || null,
    fanClubLevel: clubTag?.clubLevel ?? null,
    fanClubBadgeUrl: badgeUrl,
    fanClubThemeColor: clubTag?.themeColor ?? null,
  };
}

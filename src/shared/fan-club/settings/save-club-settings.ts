/*
 * Sends a club's settings to the repository, then makes the state that depends on them stale or
 * has it read again. The caller waits for the save alone; the refreshes run on after the promise
 * has resolved.
 */
import type { FanClubApi } from '@/core/network/api/fan-club/fan-club-api';
import type { Container } from '@/core/state/container';
import { sharedUserProfileProvider } from '../../account/current-user';
import { currentUserActionsProvider } from '../../account/current-user-actions';
import { fanClubLiveRoomPanelProvider } from '../fan-club-live-room-panel';
import { fanClubManageSettingsTabProvider } from '../fan-club-management';
import { fanClubMembersControllerProvider } from '../fan-club-members';
import { fanClubRepositoryProvider } from '../fan-club-repository';

/** Whatever shows the club's name, notice or badge then reads them again, however that ends. */
export async function saveClubSettings(
  container: Container,
  settings: Parameters<FanClubApi['saveSettings']>[0],
): Promise<void> {
  const { anchorId } = settings;
  // Has to finish first, or the reads below could fetch the old values. If it throws, none of them
  // starts and the caller gets the error.
  await container.handle(fanClubRepositoryProvider).saveSettings(settings);
  void container.handle(fanClubLiveRoomPanelProvider(anchorId)).refreshSilently({ force: true });
  void container.handle(fanClubMembersControllerProvider(anchorId)).refreshSilently();
  void container.handle(currentUserActionsProvider).refreshUser({ force: true });
  container.invalidate(fanClubManageSettingsTabProvider(anchorId));
  container.invalidate(sharedUserProfileProvider(anchorId));
}

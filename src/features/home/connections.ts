/*
 * Answers the port for home live rooms from the home repository, which is imported dynamically to
 * keep it out of this module.
 */
import { homeLiveRoomsProvider } from '@/shared/ports/home';
import { answer } from '@/shared/ports/port';

export const connections = [
  answer(
    homeLiveRoomsProvider,
    () => import('./data/home-repository'),
    ({ homeRepositoryProvider }, { container }) => {
      const home = container.handle(homeRepositoryProvider);
      return (page) => home.getHomeLiveRooms(page);
    },
  ),
];

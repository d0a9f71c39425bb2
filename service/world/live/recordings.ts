import { worldPart } from '../world';

interface Recording {
  personId: string;
  roomId: string;
  at: number;
}

/** Who has recorded a room's screen. */
export const recordings = worldPart('recordings', (): Recording[] => []);

import type { RoomParts } from '../room/visit/begin-visit';
import { smallWindowProvider } from './small-window/small-window';

export const roomParts: RoomParts = {
  audience: [smallWindowProvider],
};

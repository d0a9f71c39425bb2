import type { RoomParts } from '../room/visit/begin-visit';
import { giftsOfRoomProvider } from './presentation/play/hear-gifts';

const always = [giftsOfRoomProvider];

export const roomParts: RoomParts = { audience: always, anchor: always };

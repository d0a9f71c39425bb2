/*
 * Lists the gift providers that belong to a room: both roles share two, and the audience also gets
 * the gift sheet's opener.
 */
import type { RoomParts } from '../room/visit/begin-visit';
import { entryEffectsRuleProvider } from './presentation/decoration/live-decoration-budget';
import { giftsOfRoomProvider } from './presentation/play/hear-gifts';
import { giftSheetOpenerProvider } from './presentation/sheet/open-gift-sheet';

const always = [giftsOfRoomProvider, entryEffectsRuleProvider];

export const roomParts: RoomParts = { audience: [...always, giftSheetOpenerProvider], anchor: always };

/*
 * Gives audience and anchor the same two gift layers, films and bubbles, through one shared
 * object.
 */
import type { RoomLayers } from '../room/layers/room-layers';
import { RoomGiftBubbles } from './presentation/bubbles/gift-bubble-tracks';
import { GiftFilmsLayer } from './presentation/films/gift-films-layer';

const layers = { giftFilms: GiftFilmsLayer, giftBubbles: RoomGiftBubbles };

export const roomLayers: RoomLayers = { audience: layers, anchor: layers };

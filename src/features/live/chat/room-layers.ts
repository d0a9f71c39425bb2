/*
 * Names the components for chat, arrivals and system tips in one table that viewers and anchors
 * share.
 */
import type { RoomLayers } from '../room/layers/room-layers';
import { LiveRoomMemberEnterLayer } from './arrivals/live-room-member-enter-layer';
import { RoomChat } from './room-chat';
import { LiveRoomSystemTipLayer } from './tips/live-room-system-tip-layer';

const layers = { chat: RoomChat, arrival: LiveRoomMemberEnterLayer, systemTip: LiveRoomSystemTipLayer };

export const roomLayers: RoomLayers = { audience: layers, anchor: layers };

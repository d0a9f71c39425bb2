/*
 * Chooses the gate, closing page or live scene that a viewer gets, from the room's stage alone.
 */
import { useRoom } from '../../room/state/use-room';
import { ClosedRoom } from '../closed/closed-room';
import { PasswordGate } from '../gates/password-gate';
import { TicketGate } from '../gates/ticket-gate';
import { CheckingGate, PreparingGate } from '../gates/waiting-gate';
import { LiveScene } from './live-scene';

/** What lies over the picture, by where the visit stands. */
export function AudienceScene() {
  const stage = useRoom(({ stage }) => stage);
  switch (stage) {
    case 'audienceChecking':
      return <CheckingGate />;
    case 'audiencePreparing':
      return <PreparingGate />;
    case 'audienceEncryptRequired':
      return <PasswordGate />;
    case 'audienceTicketRequired':
    // Shares the gate with the stage above, so React keeps it mounted, with its state, when a
    // purchase begins.
    case 'audiencePurchasing':
      return <TicketGate />;
    case 'audienceClosed':
      return <ClosedRoom />;
    // 'audienceAnchorAway' also comes here; LiveScene reads the stage itself and adds its hint.
    default:
      return <LiveScene />;
  }
}

/*
 * Turns four workbench switches into the events a phone would send about heat, sound output, calls
 * and recording. `listen` tells where each stands and then its changes, numbered in one row over
 * all four, until `cancel` stops the switch listeners.
 */
import { deviceEnvironmentEventsChannel } from '../../channels/device-environment-events';
import { answering } from '../stand-in';

/** A browser knows nothing of all this: the phone is cool and quiet until somebody at the workbench says otherwise. */
export const standIn = answering(deviceEnvironmentEventsChannel, ({ switches, tell }) => {
  let sequence = 0;
  let stops: (() => void)[] = [];

  /** Tells what the switch stands at now, and each change of it. */
  function observe<T>(name: string, usual: T, observation: (value: T, isFirst: boolean) => object | null) {
    const say = (value: T, isFirst = false) => {
      const observed = observation(value, isFirst);
      // Dropped before a number is taken, so what isn't told leaves no gap in the sequence.
      if (!observed) return;
      const payload = { sequence: sequence++, platform: 'android', availability: 'available', ...observed };
      tell(deviceEnvironmentEventsChannel, 'success', payload);
    };
    say(switches.get(name, usual), true);
    stops.push(switches.listen(name, usual, (value) => say(value)));
  }

  return {
    async listen() {
      await switches.settled;
      sequence = 0;
      observe('device.heat', 'nominal', (level) => ({ kind: 'thermal', level }));
      observe('device.sound-output', 'speaker', (port, isFirst) => ({
        kind: 'route',
        scope: 'currentRoute',
        reason: isFirst ? 'initial' : 'routeConfigurationChanged',
        inputs: ['microphone'],
        outputs: [port],
      }));
      observe('device.is-in-call', false, (isInCall, isFirst) => {
        // Not being in a call is no news at the start. A later change to false is told, as
        // 'ended'.
        if (isFirst && !isInCall) return null;
        return { kind: 'interruption', phase: isInCall ? 'began' : 'ended', shouldResume: true };
      });
      observe('device.recording', 'active', (state) => ({ kind: 'capture', state }));
    },
    cancel() {
      for (const stop of stops) stop();
      // Emptied so that the next `cancel` doesn't call the same stops again.
      stops = [];
    },
  };
});

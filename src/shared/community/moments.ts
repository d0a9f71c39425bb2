/** Which of two words about the same thing is newer, though they may arrive in another order. */
let latest = 0;
/** Take one before asking the service, and with each change that the viewer makes. */
export const nextMoment = () => ++latest;
/** For what the device has kept: anything that is known already is newer, and the service's next word counts. */
export const LONG_AGO = 0;

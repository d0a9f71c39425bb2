/** A call to the service came to nothing. */
export abstract class ServiceFailure extends Error {
  /** It stands in the log, and the user has read what there was to read. So it is no crash if nobody catches it. */
  isTold = false;
}

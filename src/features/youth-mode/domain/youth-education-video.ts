/** A lesson that may be watched in youth mode. */
export interface YouthEducationVideo {
  readonly id: string;
  readonly title: string;
  /** Only known of one that isn't in the catalogue. */
  readonly description: string;
  readonly coverUrl: string;
}

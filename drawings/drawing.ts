/** A picture in the size in which it is shown, its shapes from back to front. */
export interface Drawing {
  readonly width: number;
  readonly height: number;
  readonly shapes: string;
}

/** A place, a way or a speed on the screen. Right and down are positive. */
export interface Vector {
  readonly x: number;
  readonly y: number;
}

export type Axis = 'x' | 'y';

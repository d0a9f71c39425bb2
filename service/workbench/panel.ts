/**
 * A group of controls in the workbench, as data. A file in `panels/` that exports one is found by itself.
 *
 * `at` is always a path below `/dev/`. With `:device` in it there is one control for each phone, else one for all.
 */
export interface Panel {
  title: string;
  controls: readonly Control[];
}

export type Control = Choice | Action | List | Link;

/** One of several values that the service keeps at `at`: read there, and written back when another is chosen. */
export interface Choice {
  kind: 'choice';
  label: string;
  at: string;
  options: readonly { label: string; value: unknown }[];
}

/** A button that posts `body` to `at`, together with what is written in the fields. */
export interface Action {
  kind: 'action';
  label: string;
  at: string;
  body?: Readonly<Record<string, unknown>>;
  fields?: readonly Field[];
  /** Both phones start afresh afterwards. */
  reloads?: boolean;
}

export interface Field {
  name: string;
  label: string;
  /** What it holds at first; a number makes it a field for numbers. */
  value: string | number;
  options?: readonly string[];
}

/** What the service has at `at` right now: a list of objects, of which these members are shown. */
export interface List {
  kind: 'list';
  at: string;
  columns: Readonly<Record<string, string>>;
}

/** Another page of the workbench, in a window of its own. */
export interface Link {
  kind: 'link';
  label: string;
  to: string;
}

/** What the host stand-in of each phone learns as a switch; null is what it takes by itself. */
export function switchChoice(name: string, label: string, options: Choice['options']): Choice {
  return { kind: 'choice', label, at: `/dev/devices/:device/switches/${name}`, options };
}

/** An event that the host stand-in of a phone raises. */
export function hostEvent(
  label: string,
  event: { channel: string; method: string; arguments?: unknown },
): Action {
  return { kind: 'action', label, at: '/dev/devices/:device/events', body: event };
}

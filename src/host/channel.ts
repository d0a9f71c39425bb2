import type { Shape } from './shapes';

/**
 * A channel is a named group of calls that the host answers and of events that it tells. Each is declared in a file
 * of its own in `channels/`, with what the native side must do written beside it.
 */
export interface Channel<M extends Methods = Methods, E extends Events = Events> {
  readonly name: string;
  readonly methods: M;
  readonly events: E;
}

// biome-ignore lint/suspicious/noExplicitAny: methods of every type side by side.
export type Methods = Readonly<Record<string, Method<any, any>>>;
export type Events = Readonly<Record<string, Shape<unknown>>>;

/** `takes` exists for the type alone. */
export interface Method<A, R> {
  readonly answer: Shape<R>;
  readonly takes?: (argument: A) => void;
}

export type MethodName<C extends Channel> = keyof C['methods'] & string;
export type EventName<C extends Channel> = keyof C['events'] & string;
export type ArgumentOf<C extends Channel, M extends MethodName<C>> =
  C['methods'][M] extends Method<infer A, unknown> ? A : never;
export type AnswerOf<C extends Channel, M extends MethodName<C>> = ReturnType<C['methods'][M]['answer']>;
export type EventOf<C extends Channel, E extends EventName<C>> = ReturnType<C['events'][E]>;

export function channel<M extends Methods, E extends Events = Record<never, never>>(
  name: string,
  methods: M,
  events: E = {} as E,
): Channel<M, E> {
  return { name, methods, events };
}

/** A method that takes an `A` (`void` for nothing) and answers an `R`. */
export function method<A, R>(answer: Shape<R>): Method<A, R> {
  return { answer };
}

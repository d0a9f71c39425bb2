import { type ComponentType, type ReactNode, useRef } from 'react';
import { useWatch } from '@/core/state/react-binding';
import { currentUserIdProvider } from './current-user-id';

interface Options {
  /** Guests may fill it in, too: whoever signs in to send it finds it as it was. */
  readonly isForGuests?: boolean;
}

/**
 * A page or a form that begins afresh when somebody else signs in over it: what one user has typed or photographed is
 * never shown to another, or sent for them, and neither is what the page was given when it opened. Whoever signs in again
 * finds it as it was.
 */
export function forOneUser<Props extends object>(
  Form: ComponentType<Props>,
  { isForGuests = false }: Options = {},
): (props: Props) => ReactNode {
  return function FormOfOneUser(props) {
    const userId = useWatch(currentUserIdProvider);
    const owner = useRef(userId);
    const form = useRef(userId);
    const isNextUser = useRef(false);
    if (userId !== null && userId !== owner.current) {
      if (!isForGuests || owner.current !== null) form.current = userId;
      isNextUser.current ||= owner.current !== null;
      owner.current = userId;
    }
    return <Form key={form.current} {...props} {...(isNextUser.current && { extra: undefined })} />;
  };
}

import { type ComponentType, type ReactNode, useRef } from 'react';
import { useWatch } from '@/core/state/react-binding';
import { currentUserIdProvider } from './current-user-id';

/**
 * A page or a form that begins afresh when somebody else signs in over it: what one user has typed or photographed is
 * never shown to another, or sent for them. Whoever signs in again finds it as it was.
 */
export function forOneUser<Props extends object>(Form: ComponentType<Props>): (props: Props) => ReactNode {
  return function FormOfOneUser(props) {
    const userId = useWatch(currentUserIdProvider);
    const owner = useRef(userId);
    if (userId !== null) owner.current = userId;
    return <Form key={owner.current} {...props} />;
  };
}

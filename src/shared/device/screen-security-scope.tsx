import { type ReactNode, useEffect } from 'react';
import { useHandle } from '@/core/state/react-binding';
import { screenSecurityServiceProvider } from './screen-security-service';

/** Keeps the screen out of recordings while its children are shown. */
export function ScreenSecurityScope({ children }: { children: ReactNode }) {
  const service = useHandle(screenSecurityServiceProvider);
  useEffect(() => {
    void service.acquireProtectedScope();
    return () => void service.releaseProtectedScope();
  }, [service]);
  return children;
}

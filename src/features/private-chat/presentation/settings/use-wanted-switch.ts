import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';

/**
 * For a switch that the service has a say in: shows what is wanted at once, and what holds as soon as `change` has ended.
 * Taps in between do nothing.
 */
export function useWantedSwitch(
  isOn: boolean,
  change: (isWanted: boolean) => Promise<unknown>,
): readonly [isShownOn: boolean, set: (isWanted: boolean) => Promise<void>] {
  const [wanted, setWanted] = useState<boolean | null>(null);
  const [, set] = useOneAtATime(async (isWanted: boolean) => {
    setWanted(isWanted);
    try {
      await change(isWanted);
    } finally {
      setWanted(null);
    }
  });
  return [wanted ?? isOn, set];
}

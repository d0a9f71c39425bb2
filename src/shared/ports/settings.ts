/** Answered by `features/settings/connections.ts`. */
import type { ComponentType } from 'react';
import { callsPort } from './port';

/** The page on which the user sets the password for payments. No location leads there. */
export const payPasswordPageProvider = callsPort<() => Promise<ComponentType>>('payPasswordPageProvider');

import type { ComponentType } from 'react';
import { provide } from '@/core/state/provider';
import { placeholder } from '../placeholder/placeholder';

/** The page on which the user sets the password for payments. The settings connect it; no location leads there. */
export const payPasswordPageProvider = provide<() => Promise<ComponentType>>(
  'payPasswordPageProvider',
  () => placeholder('支付密码', 'Payment password'),
  { keep: 'app' },
);

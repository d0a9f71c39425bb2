/*
 * Connects the product sheet port to its implementation, which is imported only on demand.
 */
import { openProductSheetProvider } from '@/shared/ports/mall';
import { answer } from '@/shared/ports/port';

export const connections = [
  answer(
    openProductSheetProvider,
    () => import('./presentation/sheet/open-product-sheet'),
    ({ openProductSheet }) => openProductSheet,
  ),
];

/*
 * Answers the product port through the detail provider, imported lazily and asked in the container
 * of whoever reads.
 */
import { readProductProvider } from '@/shared/ports/mall';
import { answer } from '@/shared/ports/port';

export const connections = [
  answer(
    readProductProvider,
    () => import('./presentation/product/mall-product-detail-provider'),
    ({ mallProductDetailProvider }, { container }) =>
      (prodId) =>
        container.ask(mallProductDetailProvider(prodId)),
  ),
];

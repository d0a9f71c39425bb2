import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { useScreen } from '@/router/use-screen';
import { openProductSheetProvider, type ProductSheetQuestion } from '@/shared/ports/mall';

/** Opens the sheet in which a variant of the product is chosen and bought, and keeps what was chosen last. */
export function useProductSheet(prodId: string) {
  const screen = useScreen();
  const [chosenSkuId, choose] = useState('');
  const [, open] = useOneAtATime(async (offers: ProductSheetQuestion['offers']) => {
    const { skuId } = await screen.container.read(openProductSheetProvider)(screen, {
      prodId,
      offers,
      ...(chosenSkuId && { skuId: chosenSkuId }),
    });
    if (skuId) choose(skuId);
  });
  return { chosenSkuId, open };
}

export type ProductSheet = ReturnType<typeof useProductSheet>;

import { query } from '@/router/route-fields';
import { typedRoute } from '@/router/typed-route';

/** `inputMode` "mall" opens the mall's chat; `product` and `order` are cards to ask about, as JSON texts. */
export const CustomerServiceRoute = typedRoute('/customer_service', {
  inputMode: { ...query('input-mode'), readFrom: ['input-mode', 'inputMode'] },
  product: query('product'),
  order: query('order'),
});

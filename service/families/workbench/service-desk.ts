/*
 * Gives the workbench the customer service side of conversations: who has written and still waits,
 * what was said, and posts that answer with words, a product or an order. Each post ends in
 * `answer`, which lets the app's own CustomerServiceImService build the message, takes the
 * finished payload from it and sends that through the messaging cloud. It then notes the time on
 * the buyer's service channel, and the list compares this time with the buyer's last question.
 */
import { clock } from '@/core/async/clock';
import { encodeJson } from '@/core/json/json-codec';
import { CustomerServiceImService } from '@/shared/im/chat/customer-service-im-service';
import { ImMessageProtocolCodec } from '@/shared/im/chat/im-message-protocol-codec';
import type { ImService } from '@/shared/im/im-service';
import { BusinessError } from '../../business-error';
import { type Call, type Family, get, post } from '../../endpoint';
import { sayOverCloud } from '../../messaging/messaging-cloud';
import { happenings } from '../../world/happenings';
import { orders } from '../../world/mall/orders';
import { products, skuNameOf } from '../../world/mall/products';
import {
  type ChatMessage,
  type Conversation,
  CUSTOMER_SERVICE,
  conversations,
  otherIn,
} from '../../world/messaging/conversations';
import { newServiceChannel, serviceChannels } from '../../world/messaging/service-channels';
import { yuan } from '../../world/money/money';
import { people } from '../../world/people/people';

type DeskCall = Pick<Call<unknown>, 'world' | 'hub' | 'body'> & { readonly path: { buyer: string } };

/** In a line, whatever it is. */
function saying({ payload }: ChatMessage): { kind: string; text: string; picture: string | null } {
  const message = ImMessageProtocolCodec.parse(payload);
  switch (message.kind) {
    case 'image':
      return { kind: 'image', text: '', picture: message.url };
    case 'card': {
      const { title, description, image } = message.display;
      return {
        kind: message.cardType,
        text: [title, description].filter(Boolean).join(' · '),
        picture: image,
      };
    }
    case 'unsupported':
      // What the codec doesn't support still gets a line: its fallback words, or else its raw
      // form.
      return { kind: 'text', text: message.fallback ?? message.raw, picture: null };
    default:
      return { kind: message.kind, text: message.text, picture: null };
  }
}

/**
 * A buyer waits while their last message is later than the last answer. Asked at 500 and answered
 * at 300 is waiting; asked and answered at 500 is not. A missing time counts as 0, so a buyer
 * without any answer waits from the first message on, and one who never wrote doesn't wait.
 */
function conversationRow(call: Pick<DeskCall, 'world'>, conversation: Conversation) {
  const buyerId = otherIn(conversation, CUSTOMER_SERVICE);
  // This may be from either side, unlike `asked`, and is undefined in a conversation without
  // messages.
  const last = conversation.messages.at(-1);
  const asked = conversation.messages.findLast(({ fromId }) => fromId === buyerId);
  return {
    buyer: buyerId,
    name: call.world.get(people).get(buyerId)?.nickName,
    last: last && saying(last),
    at: last?.at,
    // The automatic greeting is no answer.
    isWaiting: (asked?.at ?? 0) > (call.world.get(serviceChannels).get(buyerId)?.answeredAt ?? 0),
  };
}

/** Says something as whoever is there, in the same words and cards as the app's own. */
async function answer(
  call: DeskCall,
  say: (service: CustomerServiceImService, to: string) => Promise<void>,
): Promise<void> {
  const { world, path } = call;
  const { buyer } = path;
  // Checked before all else, so that a number nobody has gets neither a message nor a channel.
  if (!world.get(people).has(buyer)) throw new BusinessError('404', 'There is nobody by that number', 404);
  // Only this one method is given, and the cast below keeps the compiler quiet about the rest. If
  // CustomerServiceImService comes to call another method of ImService on these paths, it has to
  // be added here. The first two arguments are ignored, as the receiver is already known from the
  // path.
  const cloud: Pick<ImService, 'sendTextPayload'> = {
    sendTextPayload: async (_, __, payload) => void sayOverCloud(call, CUSTOMER_SERVICE, buyer, payload),
  };
  // If this rejects, nothing below runs and the buyer goes on waiting.
  await say(new CustomerServiceImService(cloud as ImService), buyer);
  const channels = world.get(serviceChannels);
  const channel = channels.get(buyer) ?? newServiceChannel(buyer);
  // Needed for a channel that was just made; one that was there already is put back unchanged.
  channels.set(buyer, channel);
  channel.answeredAt = clock.now();
  // Comes last, so that whoever hears of it finds the new `answeredAt`.
  world.get(happenings).tell('serviceSpoke', buyer);
}

/** The other side of every conversation with customer service. Nobody answers there but who sits at the workbench. */
export const serviceDesk: Family = {
  endpoints: [
    get('/dev/service-desk', 'anybody', (call) =>
      call.world
        .get(conversations)
        .of(CUSTOMER_SERVICE)
        .map((conversation) => conversationRow(call, conversation)),
    ),
    get('/dev/service-desk/:buyer', 'anybody', ({ world, path, addresses }) => ({
      messages: (world.get(conversations).find(path.buyer, CUSTOMER_SERVICE)?.messages ?? []).map(
        (message) => {
          const { kind, text, picture } = saying(message);
          const isBuyer = message.fromId === path.buyer;
          // A relative picture path becomes a full address at the files' address; an absolute one
          // stays as it is, and so does null.
          return {
            ...{ id: message.id, at: message.at, isBuyer, kind, text },
            picture: picture && new URL(picture, addresses.files).href,
          };
        },
      ),
      orders: world
        .get(orders)
        .of(path.buyer)
        .map(({ number, lines }) => ({ number, name: lines[0]?.name })),
    })),
    get('/dev/service-desk-products', 'anybody', ({ world }) =>
      [...world.get(products).values()].filter(({ onSale }) => onSale).map(({ id, name }) => ({ id, name })),
    ),
    post('/dev/service-desk/:buyer/text', 'anybody', (call) =>
      answer(call, (service, to) => service.sendText(to, call.body.string('text'))),
    ),
    post('/dev/service-desk/:buyer/product', 'anybody', (call) => {
      const product = call.world.get(products).get(call.body.string('id'));
      if (!product) throw new BusinessError('404', 'There is no such product', 404);
      // The first variant in stock, or the first of all if none is: stocks of 0, 3 and 5 choose
      // the second.
      const sku = product.skus.find(({ stock }) => stock > 0) ?? product.skus[0];
      // A count below 1 is raised to 1, so the card never offers nothing.
      const card = {
        prodId: product.id,
        skuId: sku.id,
        prodName: product.name,
        pic: product.pictures[0],
        properties: skuNameOf(sku),
        prodCount: Math.max(1, call.body.intValue('count', 1)),
        price: yuan(sku.price),
      };
      return answer(call, (service, to) => service.sendProductCard(to, encodeJson(card)));
    }),
    post('/dev/service-desk/:buyer/order', 'anybody', (call) => {
      const order = call.world.get(orders).find(call.path.buyer, call.body.string('number'));
      const [first] = order.lines;
      // The count is that of the whole order, so lines of 2 and 3 give 5, while price, picture and
      // title come from the first line alone. Without lines these three are undefined.
      const card = {
        orderNumber: order.number,
        actualTotal: yuan(order.total),
        totalCount: order.lines.reduce((sum, { count }) => sum + count, 0),
        unitPrice: first && yuan(first.price),
        coverPic: first?.picture,
        title: first?.name,
      };
      return answer(call, (service, to) => service.sendOrderCard(to, encodeJson(card)));
    }),
  ],
};

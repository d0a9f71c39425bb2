/*
 * Lets a buyer apply for an invoice on an order, look at it and revoke it. Applying is keyed by
 * order number, while viewing and revoking go by invoice id, and these lookups are made under the
 * caller's id. Once the invoice is issued, viewing it also yields the path of a picture or
 * document drawn from the invoice, its order and its shop.
 */
import { beijingTime } from '../../beijing-time';
import { BusinessError } from '../../business-error';
import { type Call, del, type Family, get, post, put } from '../../endpoint';
import { documentOf } from '../../files/picture-document';
import { invoicePicture } from '../../pictures/invoice-picture';
import { seedOfText } from '../../pictures/written';
import { type Invoice, invoices } from '../../world/mall/invoices';
import { type Order, orderStatus, orders } from '../../world/mall/orders';
import { type Shop, shops } from '../../world/mall/shops';
import { yuan } from '../../world/money/money';
import type { Person } from '../../world/people/people';

/**
 * In this state the invoice has a file to show and can no longer be revoked.
 */
const ISSUED = 2;
const REVOKED = 4;

function fileOf(invoice: Invoice, order: Order, shop: Shop | undefined): string {
  const [first, ...more] = order.lines;
  // Counts lines, not pieces: an order of three lines reads as the first name followed by 等3件商品,
  // whatever their counts, and a single line gives its name alone.
  const goods = `${first?.name}${more.length > 0 ? `等${order.lines.length}件商品` : ''}`;
  const amount = yuan(order.total).toFixed(2);
  const date = beijingTime(invoice.issuedAt).slice(0, 10);
  const number = invoice.id.slice(-10);
  // The seed is made from the values joined here, so a change to one of them, such as the header
  // name, can lead to another picture.
  const picture = invoicePicture.path(
    'electronic',
    seedOfText([number, date, invoice.headerName, goods, amount, shop?.name].join('\n')),
  );
  return invoice.fileKind === 'pdf' ? documentOf(picture) : picture;
}

/**
 * Serves both post and put, so a first application and a changed one obey the same rules.
 */
function apply({ world, user, body }: Call<Person>): boolean {
  const order = world.get(orders).find(user.id, body.string('orderNumber'));
  // Every other status will do, so an order that has been paid may still be waiting for its
  // parcel.
  if (order.status === 'unpaid' || order.status === 'cancelled')
    throw new BusinessError('409', '付款以后才能申请发票');
  world.get(invoices).apply(user.id, order.number, {
    headerType: body.intValue('headerType', 2),
    headerName: body.string('headerName'),
    taxNumber: body.string('invoiceTaxNumber'),
    email: body.string('email'),
  });
  return true;
}

export const mallOrderInvoice: Family = {
  digits: ['orderInvoiceId', 'shopId', 'userId'],
  endpoints: [
    get('/p/orderInvoice/info/:orderInvoiceId', 'user', ({ world, user, path }) => {
      const invoice = world.get(invoices).find(user.id, path.orderInvoiceId);
      const order = world.get(orders).find(user.id, invoice.orderNumber);
      const shop = world.get(shops).get(order.shopId);
      return {
        orderInvoiceId: invoice.id,
        orderNumber: order.number,
        headerName: invoice.headerName,
        headerType: invoice.headerType,
        invoiceTaxNumber: invoice.taxNumber,
        email: invoice.email,
        invoiceState: invoice.state,
        invoiceType: 1,
        invoiceContext: 1,
        applicationTime: beijingTime(invoice.appliedAt),
        uploadTime: beijingTime(invoice.issuedAt),
        orderStatus: orderStatus[order.status],
        shopId: order.shopId,
        shopName: shop?.name,
        userId: user.id,
        stationId: 0,
        fileId: '',
        filePath: invoice.state === ISSUED ? fileOf(invoice, order, shop) : '',
      };
    }),
    post('/p/orderInvoice', 'user', apply),
    put('/p/orderInvoice', 'user', apply),
    del('/p/orderInvoice/:orderInvoiceId', 'user', ({ world, user, path }) => {
      const invoice = world.get(invoices).find(user.id, path.orderInvoiceId);
      // Must come before the state is overwritten, or an issued invoice would lose its file.
      if (invoice.state === ISSUED) throw new BusinessError('409', '发票已经开具，不能撤销');
      invoice.state = REVOKED;
      return true;
    }),
  ],
};

/*
 * Describes the shops' side of orders as a row of chores: payments, parcels, refunds and invoices,
 * with no fields to fill in.
 */
import type { Panel } from '../panel';

/**
 * `name` becomes the last part of the address: 'send-parcels' gives `/dev/shops/send-parcels`.
 */
const chore = (label: string, name: string) => ({ kind: 'action', label, at: `/dev/shops/${name}` }) as const;

export const shops: Panel = {
  title: 'Shops',
  controls: [
    chore('Take all payments', 'take-payments'),
    chore('Close unpaid orders in 15 s', 'hurry-payments'),
    chore('Send a first parcel of large orders', 'send-first-parcels'),
    chore('Send all parcels', 'send-parcels'),
    chore('Move all parcels on', 'move-parcels'),
    chore('Grant all refunds', 'grant-refunds'),
    chore('Refuse all refunds', 'refuse-refunds'),
    chore('Issue all invoices', 'issue-invoices'),
    chore('Issue all invoices as PDF', 'issue-pdf-invoices'),
    chore('Refuse all invoices', 'refuse-invoices'),
  ],
};

import type { LiveTicketConfigDto } from '@/core/network/api/live/live-ticket-dto';

/** One ticket that a viewer can buy. */
export type LiveTicketOption = Pick<
  LiveTicketConfigDto,
  'ticketTypeCode' | 'ticketTypeName' | 'payAssetCode' | 'payAssetAmount' | 'diamondPrice'
> & { readonly configId: string };

const isOfType = (type: string) => (ticket: Pick<LiveTicketOption, 'ticketTypeCode'>) =>
  ticket.ticketTypeCode.trim().toUpperCase() === type;
export const isMonthly = isOfType('MONTHLY');
const isSingle = isOfType('SINGLE');

/** What a room offers: the ticket for this broadcast first, then the monthly pass. None without the former. */
export function offersOf(configs: readonly LiveTicketConfigDto[]): readonly LiveTicketOption[] {
  const options = configs
    .filter(({ id, ticketTypeCode }) => id.trim() && ticketTypeCode.trim())
    .map(({ id, ...config }) => ({ ...config, configId: id.trim() }));
  const single = options.find(isSingle);
  const monthly = options.find(isMonthly);
  return single ? [single, ...(monthly ? [monthly] : [])] : [];
}

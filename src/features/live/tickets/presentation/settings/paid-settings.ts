import { Generations } from '@/core/async/generations';
import { SingleFlight } from '@/core/async/single-flight';
import { pick } from '@/core/l10n/pick';
import { Log } from '@/core/log/log';
import type { LiveRoomLivingSettingsRequestDto } from '@/core/network/api/live/live-api';
import type { LiveTicketConfigDto, LiveTicketRoomSettingDto } from '@/core/network/api/live/live-ticket-dto';
import { ApiException } from '@/core/network/api-exception';
import { Controller, provideControllerFamily } from '@/core/state/provider';
import { liveRepositoryProvider } from '../../../room/data/live-repository';
import { liveRoomEncryptRepositoryProvider } from '../../data/live-room-encrypt-repository';
import { liveTicketRepositoryProvider } from '../../data/live-ticket-repository';
import { amountOf } from '../../domain/live-ticket-option';
import {
  isOnSale,
  type LiveTicketPriceTierOption,
  monthlyInForce,
  priceTiersOf,
  tierInForce,
} from '../../domain/price-tiers';

export interface PaidSettingsState {
  /** Without a whole reading nothing can be sent: it would take back what is in force. */
  readonly reading: 'loading' | 'failed' | 'done';
  readonly isSubmitting: boolean;
  /** A room with a password can't ask for a ticket, too. */
  readonly isLocked: boolean;

  readonly isPaid: boolean;
  readonly tiers: readonly LiveTicketPriceTierOption[];
  readonly tierId: string | null;
  readonly previewSeconds: number;

  readonly monthlyOffers: readonly LiveTicketConfigDto[];
  /** The one that the anchor has tapped, or that is in force. */
  readonly monthlyAt: number;
  /** What viewers can buy now; null for nothing. Nobody says what a ticket costs that can't be had any more. */
  readonly monthly: { readonly configId: string; readonly amount: number | null } | null;
  readonly monthlyVersion: number;
  /** On the way to a first monthly ticket. */
  readonly isChoosingMonthly: boolean;
}

/** A room that is free sells no monthly ticket either; what it had comes back with the price, until that is sent. */
export const hasMonthly = ({ isPaid, monthly }: PaidSettingsState): boolean => isPaid && monthly !== null;

/** Another ticket is chosen than the one in force. */
export function isMonthlyChanged(state: PaidSettingsState): boolean {
  const chosen = state.monthlyOffers[state.monthlyAt];
  return chosen !== undefined && (!hasMonthly(state) || chosen.id.trim() !== state.monthly?.configId);
}

const atStart: PaidSettingsState = {
  reading: 'loading',
  isSubmitting: false,
  isLocked: false,
  isPaid: false,
  tiers: [],
  tierId: null,
  previewSeconds: 0,
  monthlyOffers: [],
  monthlyAt: 0,
  monthly: null,
  monthlyVersion: 0,
  isChoosingMonthly: false,
};

function monthlyOf(
  setting: LiveTicketRoomSettingDto | null,
  offers: readonly LiveTicketConfigDto[],
): Pick<PaidSettingsState, 'monthly' | 'monthlyVersion'> {
  const configId = setting?.monthlyTicketConfigId.trim();
  const inForce = offers.find(({ id }) => id.trim() === configId);
  return {
    monthly: configId ? { configId, amount: inForce ? amountOf(inForce) : null } : null,
    monthlyVersion: setting?.monthlyTicketVersion ?? 0,
  };
}

/** What a command came to: null when all is well, else the words for the anchor. */
type Trouble = string | null;

const words = {
  locked: () =>
    pick(
      '加密直播已开启，不可同时开启付费直播',
      'Encrypted live is on; paid live cannot be enabled at the same time',
    ),
  failed: () => pick('门票设置失败，请稍后重试', 'Failed to update ticket settings. Please try again.'),
  noTiers: () => pick('暂无可用门票档位', 'No ticket tiers available'),
  noTier: () => pick('请选择门票价格', 'Please select ticket price'),
  ticketFirst: () => pick('请先开启门票并选择门票档位', 'Enable the ticket and select a price tier first'),
};

/** What the anchor of a running broadcast asks of the viewers. Changes stay here until they are submitted, all at once. */
export class PaidSettings extends Controller<PaidSettingsState> {
  private readonly readings = new SingleFlight();
  private readonly monthlyReadings = new Generations();
  private previewChoices: readonly number[] = [];

  constructor(private readonly roomId: string) {
    super();
  }

  protected override build(): PaidSettingsState {
    return atStart;
  }

  protected override start(): void {
    void this.loadLiveTicketStartOptions();
    void this.load();
  }

  async load(): Promise<void> {
    const { roomId, tickets } = this;
    this.patch({ reading: 'loading' });
    try {
      const [setting, singles, months, lock] = await Promise.all([
        tickets.getRoomSetting({ roomId }),
        tickets.listConfigs({ ticketTypeCode: 'SINGLE' }),
        tickets.listConfigs({ ticketTypeCode: 'MONTHLY' }),
        this.ref.handle(liveRoomEncryptRepositoryProvider).getStatus(roomId),
      ]);
      const tiers = priceTiersOf(singles);
      const monthlyOffers = months.filter(isOnSale);
      Log.i(`[PaidSettings] 场票档 SINGLE=${singles.length} mapped=${tiers.length} MONTHLY=${months.length}`);
      this.patch({
        reading: 'done',
        isLocked: lock.encryptEnabled,
        isPaid: setting?.ticketEnabled === 1,
        tiers,
        tierId: tierInForce(tiers, setting),
        previewSeconds: setting?.previewDurationSeconds ?? 0,
        monthlyOffers,
        monthlyAt: monthlyInForce(monthlyOffers, setting),
        ...monthlyOf(setting, monthlyOffers),
        isChoosingMonthly: false,
      });
    } catch (error) {
      Log.e(`[PaidSettings] 加载房间门票设置失败 roomId=${roomId}`, error);
      this.patch({ reading: 'failed' });
    }
  }

  turnPaid(isPaid: boolean): Trouble {
    const { isLocked, tierId, tiers } = this.state;
    if (isPaid && isLocked) return words.locked();
    this.patch({
      isPaid,
      tierId: isPaid ? (tierId ?? tiers[0]?.id ?? null) : null,
      isChoosingMonthly: false,
    });
    return null;
  }

  /** A price makes the room a paid one. */
  chooseTier(tierId: string): Trouble {
    if (!this.state.isPaid && this.state.isLocked) return words.locked();
    this.patch({ isPaid: true, tierId });
    return null;
  }

  choosePreview(previewSeconds: number): void {
    this.patch({ previewSeconds });
  }

  /** For how long viewers may look on for nothing, as far as the service offers it. None when it can't be asked. */
  async loadLiveTicketStartOptions(): Promise<readonly number[]> {
    if (this.previewChoices.length > 0) return this.previewChoices;
    try {
      const read = () => this.ref.handle(liveRepositoryProvider).getLiveTicketStartOptions();
      const options = await this.readings.run('start options', read);
      this.previewChoices = options?.previewDurationOptions ?? [];
    } catch (error) {
      Log.e('[LiveController] loadLiveTicketStartOptions 异常', error);
    }
    return this.previewChoices;
  }

  async submitTicket(): Promise<Trouble> {
    const { isPaid, tiers, tierId } = this.state;
    if (isPaid && tiers.length === 0) return words.noTiers();
    if (isPaid && !tierId) return words.noTier();
    const { monthly, monthlyVersion } = this.state;
    // Another phone may have changed it: then it isn't to be sold again unseen.
    const trouble = await this.send(
      monthly
        ? { monthlyTicketConfigId: monthly.configId, expectedMonthlyTicketVersion: monthlyVersion }
        : { monthlyTicketConfigId: null },
    );
    if (trouble || isPaid) return trouble;
    // It went with the price. The anchor may stay, and ask for another one.
    this.patch({ monthly: null });
    void this.readMonthly();
    return null;
  }

  beginMonthly(): Trouble {
    if (this.state.monthlyOffers.length === 0) return null;
    if (!this.asksForTicket) return words.ticketFirst();
    this.patch({ isChoosingMonthly: true });
    return null;
  }

  chooseMonthly(monthlyAt: number): void {
    if (hasMonthly(this.state) || this.state.isChoosingMonthly) this.patch({ monthlyAt });
  }

  stopChoosingMonthly(): void {
    this.patch({ isChoosingMonthly: false });
  }

  async submitMonthly(): Promise<Trouble> {
    const offer = this.state.monthlyOffers[this.state.monthlyAt];
    if (!offer || !isMonthlyChanged(this.state)) return null;
    if (!this.asksForTicket) return words.ticketFirst();
    return this.sendMonthly({ configId: offer.id.trim(), amount: amountOf(offer) });
  }

  cancelMonthly(): Promise<Trouble> {
    return this.sendMonthly(null);
  }

  private async sendMonthly(monthly: PaidSettingsState['monthly']): Promise<Trouble> {
    const trouble = await this.send({
      monthlyTicketConfigId: monthly?.configId ?? '',
      expectedMonthlyTicketVersion: this.state.monthlyVersion,
    });
    if (trouble) return trouble;
    this.patch({ monthly, isChoosingMonthly: false });
    await this.readMonthly();
    return null;
  }

  /** The whole set, every time. */
  private async send(
    monthly: Pick<LiveRoomLivingSettingsRequestDto, 'monthlyTicketConfigId' | 'expectedMonthlyTicketVersion'>,
  ): Promise<Trouble> {
    const { state, roomId } = this;
    if (state.reading !== 'done' || state.isSubmitting) return words.failed();
    if (state.isPaid && state.isLocked) return words.locked();
    this.patch({ isSubmitting: true });
    try {
      await this.ref.handle(liveRepositoryProvider).updateLivingSettings({
        encryptEnabled: state.isLocked,
        ticketEnabled: state.isPaid,
        ticketPriceTierId: state.isPaid ? state.tierId : null,
        previewDurationSeconds: state.previewSeconds,
        ...(state.isPaid
          ? monthly
          : { monthlyTicketConfigId: '', expectedMonthlyTicketVersion: state.monthlyVersion }),
      });
      return null;
    } catch (error) {
      // It may have been done all the same, or another phone has changed it: the next try would be refused as one that knows
      // nothing of it.
      void this.readMonthly();
      if (!(error instanceof ApiException)) {
        Log.e(`[PaidSettings] 提交直播中门票设置失败 roomId=${roomId}`, error);
        return words.failed();
      }
      const message = error.message.trim();
      Log.w(`[PaidSettings] 提交被拒 roomId=${roomId} code=${error.code} message=${message}`);
      return message || words.failed();
    } finally {
      this.patch({ isSubmitting: false });
    }
  }

  private async readMonthly(): Promise<void> {
    const { roomId } = this;
    const reading = this.monthlyReadings.next();
    try {
      const setting = await this.tickets.getRoomSetting({ roomId });
      if (!setting || !reading.isCurrent) return;
      const { monthlyOffers, monthlyAt } = this.state;
      this.patch({
        ...monthlyOf(setting, monthlyOffers),
        // What the anchor has tapped and not sent yet stays.
        monthlyAt: isMonthlyChanged(this.state) ? monthlyAt : monthlyInForce(monthlyOffers, setting),
      });
    } catch (error) {
      Log.e(`[PaidSettings] 刷新月票版本失败 roomId=${roomId}`, error);
    }
  }

  private get asksForTicket(): boolean {
    return this.state.isPaid && this.state.tierId !== null;
  }

  private get tickets() {
    return this.ref.handle(liveTicketRepositoryProvider);
  }
}

export const paidSettingsProvider = provideControllerFamily(
  'paidSettings',
  (roomId: string) => new PaidSettings(roomId),
  { of: 'account' },
);

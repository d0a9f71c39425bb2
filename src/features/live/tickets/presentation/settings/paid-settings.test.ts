/*
 * Runs the paid settings controller in a real Container with three fake repositories, and checks
 * its answers, its state and the requests that the fake service accepts. The fake keeps one
 * changeable setting with a version for the monthly ticket, and refuses a request that expects
 * another version. Tests play a second phone by changing that setting directly, and a bad
 * connection or a refusal through wire.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Log } from '@/core/log/log';
import type { LiveRoomLivingSettingsRequestDto } from '@/core/network/api/live/live-api';
import { LiveTicketConfigDto, LiveTicketRoomSettingDto } from '@/core/network/api/live/live-ticket-dto';
import { ApiException } from '@/core/network/api-exception';
import { Container, override } from '@/core/state/container';
import { liveRepositoryProvider } from '../../../room/data/live-repository';
import { liveRoomEncryptRepositoryProvider } from '../../data/live-room-encrypt-repository';
import { liveTicketRepositoryProvider } from '../../data/live-ticket-repository';
import { paidSettingsProvider } from './paid-settings';

beforeEach(() => {
  // Failed reads and refused requests are logged, and several tests provoke them.
  for (const level of ['i', 'w', 'e'] as const) vi.spyOn(Log, level).mockImplementation(() => {});
});
afterEach(() => vi.restoreAllMocks());

const config = (id: number, ticketTypeCode: string, payAssetAmount: number) =>
  LiveTicketConfigDto.fromJson({ id: String(id), ticketTypeCode, payAssetAmount, status: 1, sortOrder: id });
/**
 * Shared by the tests, so each works on a copy: the fake service writes to its setting.
 */
const inForce = {
  ticketEnabled: 1,
  payAssetAmount: 30,
  monthlyTicketConfigId: '12',
  monthlyTicketVersion: 4,
  previewDurationSeconds: 60,
};

/**
 * Changes the setting in place and counts the version up, 4 to 5, or from none to 1. An empty id
 * takes the ticket back and counts as a change too.
 */
const sellMonthly = (setting: Partial<typeof inForce>, monthlyTicketConfigId: string) =>
  Object.assign(setting, {
    monthlyTicketConfigId,
    monthlyTicketVersion: (setting.monthlyTicketVersion ?? 0) + 1,
  });

/** A room that sells a ticket for 30 and a month for 599, unless something else is said. */
async function open({
  setting = { ...inForce } as Partial<typeof inForce>,
  isLocked = false,
  failing = '',
} = {}) {
  // Holds accepted requests only; a refused one throws before it gets here.
  const sent: LiveRoomLivingSettingsRequestDto[] = [];
  // An object, so that a test can change it after open() has returned. A refusal holds for each
  // update until it is set to null.
  const wire = { failing, refusal: null as Error | null };
  // Being async, it turns the throw into a rejection. The value is worked out at each call, so a
  // later read sees the setting as it is by then.
  const answer = async <T>(name: string, value: T): Promise<T> => {
    if (wire.failing === name) throw new Error('no line');
    return value;
  };
  const configs = {
    SINGLE: [config(1, 'SINGLE', 10), config(2, 'SINGLE', 30)],
    MONTHLY: [config(11, 'MONTHLY', 299), config(12, 'MONTHLY', 599)],
  };
  const container = new Container({
    overrides: [
      override(
        liveTicketRepositoryProvider,
        () =>
          ({
            getRoomSetting: () => answer('setting', LiveTicketRoomSettingDto.fromJson(setting)),
            listConfigs: ({ ticketTypeCode }: { ticketTypeCode: keyof typeof configs }) =>
              answer(ticketTypeCode, configs[ticketTypeCode]),
          }) as never,
      ),
      override(
        liveRoomEncryptRepositoryProvider,
        () => ({ getStatus: () => answer('lock', { encryptEnabled: isLocked }) }) as never,
      ),
      override(
        liveRepositoryProvider,
        () =>
          ({
            getLiveTicketStartOptions: async () => ({ previewDurationOptions: [0, 30] }),
            updateLivingSettings: async (settings: LiveRoomLivingSettingsRequestDto) => {
              const { monthlyTicketConfigId: monthly, expectedMonthlyTicketVersion: expected } = settings;
              if (wire.refusal) throw wire.refusal;
              // Without an expected version nothing is compared, as when the controller sends null
              // for the monthly ticket.
              if (expected !== undefined && expected !== (setting.monthlyTicketVersion ?? 0))
                throw new ApiException('月票设置已变更', '409');
              sent.push(settings);
              // Null leaves the ticket alone and the same id keeps the version. An empty id
              // differs from "12", so it takes the ticket back and makes version 4 into 5.
              if (monthly != null && monthly !== setting.monthlyTicketConfigId) sellMonthly(setting, monthly);
            },
          }) as never,
      ),
    ],
  });
  container.listen(paidSettingsProvider('7'), () => {});
  const settings = container.handle(paidSettingsProvider('7'));
  // The controller starts reading by itself. A failed reading ends the wait too, which the first
  // test relies on.
  await expect.poll(() => settings.state.reading).not.toBe('loading');
  return { settings, sent, wire };
}

// The four reads are awaited together, so one that fails fails the whole reading.
it.each(['setting', 'SINGLE', 'MONTHLY', 'lock'])(
  'changes nothing while it doesn’t know the %s, and can be asked to read again',
  async (failing) => {
    const { settings, sent, wire } = await open({ failing });
    expect(settings.state.reading).toBe('failed');
    const troubles = [await settings.submitTicket(), await settings.cancelMonthly()];
    expect([troubles.every(Boolean), sent]).toEqual([true, []]);
    wire.failing = '';
    await settings.load();
    expect(await settings.submitTicket()).toBeNull();
    expect(sent).toHaveLength(1);
  },
);

// Turning the price off drops the tier, and turning it on again picks the first one, so tier 2 has
// to be chosen anew. The monthly ticket lasts through both, as only a submit takes it away.
it('sends what is in force when only the free seconds change', async () => {
  const { settings, sent } = await open();
  settings.turnPaid(false);
  settings.turnPaid(true);
  settings.chooseTier('2');
  settings.choosePreview(30);
  expect(await settings.submitTicket()).toBeNull();
  expect(sent).toEqual([
    {
      encryptEnabled: false,
      ticketEnabled: true,
      ticketPriceTierId: '2',
      monthlyTicketConfigId: '12',
      expectedMonthlyTicketVersion: 4,
      previewDurationSeconds: 30,
    },
  ]);
});

// For a free room the controller replaces the monthly part with an empty id and the version it
// last read, here 4.
it('takes the monthly ticket back with the ticket, but only the one that the anchor has seen', async () => {
  const { settings, sent } = await open();
  settings.turnPaid(false);
  await settings.submitTicket();
  expect(sent).toMatchObject([
    {
      ticketEnabled: false,
      ticketPriceTierId: null,
      monthlyTicketConfigId: '',
      expectedMonthlyTicketVersion: 4,
    },
  ]);
});

it('doesn’t bring the monthly ticket back with the next price, once it has been taken back', async () => {
  const { settings, sent } = await open();
  settings.turnPaid(false);
  await settings.submitTicket();
  // The version is read again without submitTicket waiting for it, so the test has to.
  await expect.poll(() => settings.state.monthlyVersion).toBe(5);
  settings.turnPaid(true);
  await settings.submitTicket();
  expect(sent).toMatchObject([
    { ticketEnabled: false },
    { ticketEnabled: true, monthlyTicketConfigId: null },
  ]);
});

// After the refusal the tapped offer is still chosen, so the second try sends it. The third finds
// "11" already in force and sends nothing, which leaves one request in all.
it('changes the monthly ticket in force, and keeps it when the service refuses', async () => {
  const { settings, sent, wire } = await open();
  settings.chooseMonthly(0);
  wire.refusal = new ApiException(' 月票设置已变更 ', '409');
  expect(await settings.submitMonthly()).toBe('月票设置已变更');
  expect(settings.state.monthly).toEqual({ configId: '12', amount: 599 });
  wire.refusal = null;
  expect(await settings.submitMonthly()).toBeNull();
  expect(settings.state.monthly).toEqual({ configId: '11', amount: 299 });
  expect(await settings.submitMonthly()).toBeNull();
  expect(sent).toMatchObject([{ monthlyTicketConfigId: '11', expectedMonthlyTicketVersion: 4 }]);
});

it('can try again after an answer that got lost, though the service had done it', async () => {
  const setting = { ...inForce };
  const { settings, sent, wire } = await open({ setting });
  wire.refusal = new Error('no line');
  // Stands for the update that was done although its answer got lost: the service is at 5, the
  // controller still at 4.
  setting.monthlyTicketVersion = 5;
  expect(await settings.cancelMonthly()).not.toBeNull();
  // Without this new reading the next try would expect 4 and be refused.
  await expect.poll(() => settings.state.monthlyVersion).toBe(5);
  wire.refusal = null;
  expect(await settings.cancelMonthly()).toBeNull();
  expect(sent).toMatchObject([{ monthlyTicketConfigId: '', expectedMonthlyTicketVersion: 5 }]);
});

// The submit expects version 4 while the service is at 5, so nothing is sent. The new reading
// moves the choice to offer 0, as the anchor had tapped no other, and the 30 free seconds survive
// for the second try.
it('doesn’t undo what another phone has changed, and then can go on from it', async () => {
  const setting = { ...inForce };
  const { settings, sent } = await open({ setting });
  sellMonthly(setting, '11');
  settings.choosePreview(30);
  expect([await settings.submitTicket(), sent]).toEqual(['月票设置已变更', []]);
  const seen = { monthly: { configId: '11', amount: 299 }, monthlyAt: 0 };
  await expect.poll(() => settings.state).toMatchObject(seen);
  expect(await settings.submitTicket()).toBeNull();
  expect(sent).toMatchObject([{ monthlyTicketConfigId: '11', previewDurationSeconds: 30 }]);
});

// Both commands answer with words and leave the room free, so the submit that follows goes through
// without a ticket and keeps the password on.
it('asks for no ticket in a room with a password', async () => {
  const { settings, sent } = await open({ setting: {}, isLocked: true });
  const troubles = [settings.turnPaid(true), settings.chooseTier('1')];
  expect(troubles).toEqual(Array(2).fill(expect.stringMatching(/加密直播已开启|Encrypted live is on/)));
  await settings.submitTicket();
  expect(sent).toMatchObject([{ ticketEnabled: false, encryptEnabled: true }]);
});

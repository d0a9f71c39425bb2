/*
 * Checks whether a balance can be converted at all, then opens a sheet for choosing how much. The
 * caller enters through convertIncome, which either shows the sheet and waits for it to close or
 * explains the refusal in a toast. In the sheet, typed text, presets and the chip for everything
 * all write to one controller, and the rest is derived from its text. Diamonds are worked out here
 * from a watched rate, without asking for a preview at each amount. A separate flag remembers
 * whether a preset was chosen, because the number alone can't tell.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { MainActButton } from '@/shared/scaffold/main-act-button';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { incomeRepositoryProvider } from '../../data/income-repository';
import { cashToDiamondRateProvider } from '../../data/income-state';
import { defaultAmount, diamondsFor, presetAmounts } from '../../domain/conversion-amount';
import { IncomeAmountField } from '../income-amount-field';
import { sendIncomeRequest } from '../send-income-request';
import { useEndWithAccount } from '../use-end-with-account';
import { balanceUnknown } from '../use-income-balance';
import styles from './conversion-sheet.module.css';

/**
 * The balance is handed over as a plain number when the sheet opens, and both the limit and the
 * first amount are taken from it.
 */
export interface PartnerConvertSheetProps {
  readonly from: 'PARTNER_WALLET' | 'FAMILY_INCOME';
  /** In yuan. */
  readonly available: number;
}

/** With thousands apart and at most two decimals. */
const written = new Intl.NumberFormat('en-US', { maximumFractionDigits: 2 });

/** Makes diamonds of a partner's income, or that of a clan's chief. */
export function PartnerConvertSheet({ from, available }: PartnerConvertSheetProps) {
  const screen = useScreen();
  useEndWithAccount();
  const userId = useWatch(currentUserIdProvider);
  const rate = useWatch(cashToDiamondRateProvider);
  const most = Math.floor(available);
  // The suggested amount is put in once, at the first render. A later change of available would
  // move the limit but not rewrite the text.
  const [field] = useState(() => ({
    controller: new TextEditingController(String(defaultAmount(available))),
    focusNode: new FocusNode(),
  }));
  const cashAmount = useTextEditing(field.controller, ({ text }) => Number(text) || 0);
  /** A preset may be all that there is. */
  const [hasChosenPreset, setChosenPreset] = useState(true);
  // Keeps two chips from being selected for one amount. With 100.50 available, most is 100: if a
  // preset of 100 was tapped, that preset is lit; if 100 was typed or everything was chosen, only
  // the chip for everything is. Typing clears the flag through onChanged.
  const isAll = !hasChosenPreset && cashAmount >= 1 && cashAmount === most;
  const diamonds = diamondsFor(cashAmount, rate.data ?? 0);
  // The field already replaces a larger number with most, yet the check is still needed for an
  // empty field, which reads as 0.
  const isValid = cashAmount >= 1 && cashAmount <= most;

  const choose = (amount: number, isPreset: boolean) => {
    field.controller.text = String(amount);
    // Set after the text, so that this choice has the last word should writing the text report a
    // change as well.
    setChosenPreset(isPreset);
  };
  const [isSubmitting, submit] = useOneAtATime(async () => {
    if (userId === null) return;
    // The account is named twice, here for the service and below for sendIncomeRequest; both must
    // be the same one.
    const conversion = { from, userId, cashAmount, diamondAmount: diamonds };
    await sendIncomeRequest(screen, {
      from,
      send: () => screen.container.read(incomeRepositoryProvider).convert(conversion),
      done: pick('转化成功', 'Conversion successful'),
      failed: pick('转化失败，请重试', 'Conversion failed. Please try again.'),
    });
  });

  const chip = (label: string, amount: number, isSelected: boolean, isPreset: boolean) => {
    // A chip is open when the balance covers it and is at least 1 yuan. With most at 49, a preset
    // of 50 is closed. The chip for everything passes most itself, so it's open from 1 upwards,
    // and Math.max closes it at 0.
    const isOpen = most >= Math.max(1, amount);
    return (
      <MvTapSurface
        key={label}
        role="radio"
        aria-checked={isSelected}
        aria-disabled={!isOpen}
        className={`${styles.chip} ${isSelected ? styles.selected : ''} ${isOpen ? '' : styles.disabled}`}
        onTap={isOpen ? () => choose(amount, isPreset) : undefined}
      >
        {label}
      </MvTapSurface>
    );
  };
  return (
    <div className={styles.sheet}>
      <IncomeAmountField
        {...field}
        label={pick('转化金额(元)', 'Convert amount (CNY)')}
        accept={(text) => (Number(text) > most ? String(most) : text)}
        onChanged={() => setChosenPreset(false)}
        isLocked={isSubmitting}
      >
        <p className={styles.hint}>
          {pick(`当前可提现${written.format(available)}元`, `Withdrawable ${written.format(available)}`)}
        </p>
      </IncomeAmountField>
      <div className={styles.chips} role="radiogroup" inert={isSubmitting}>
        {presetAmounts.map((preset) => chip(`¥${preset}`, preset, !isAll && cashAmount === preset, true))}
        {chip(pick('全部转化', 'Convert all'), most, isAll, false)}
      </div>
      <p className={styles.expected}>
        {pick('预计获得 ', 'Estimated ')}
        <strong>{diamonds}</strong>
        {pick(' 钻石', ' diamonds')}
      </p>
      <MainActButton
        label={pick('确认', 'Confirm')}
        loading={isSubmitting}
        disabled={rate.status === 'loading' || !isValid || diamonds < 1}
        onPressed={() => void submit()}
      />
    </div>
  );
}

/** Ends when the sheet has closed, whatever came of it. Says why not when there is too little, as far as that is known. */
export async function convertIncome(
  screen: ScreenContext,
  from: PartnerConvertSheetProps['from'],
  available: number | undefined,
): Promise<void> {
  // The same rounding down as in the sheet, so it never opens without a valid amount: 1.00 opens
  // it, 0.80 doesn't.
  if (available !== undefined && Math.floor(available) >= 1) {
    const title = pick('转化为钻石', 'Convert to Diamonds');
    // Waiting for the sheet lets the caller read the balance anew afterwards.
    await MvBottomSheet.show(screen, <PartnerConvertSheet from={from} available={available} />, { title });
    return;
  }
  // Three cases are kept apart: undefined means that the balance isn't known, 0.80 is too little
  // to convert, and 0 or less is nothing at all.
  const message =
    available === undefined
      ? balanceUnknown()
      : available > 0
        ? pick('转化钻石最低金额1元', 'Minimum conversion amount is 1 CNY')
        : pick('暂无可提现金额', 'No withdrawable balance');
  MvToast.show(screen, message, { type: 'error' });
}

import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { userWordsOf } from '@/core/errors/in-user-words';
import { pick } from '@/core/l10n/pick';
import { useContainer, useWatch } from '@/core/state/react-binding';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { currentUserIdProvider } from '@/shared/account/current-user-id';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { mvAccentGradient } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { incomeRepositoryProvider } from '../../data/income-repository';
import { cashToDiamondRateProvider } from '../../data/income-state';
import { defaultAmount, diamondsFor, presetAmounts } from '../../domain/conversion-amount';
import { requestSent } from '../earlier-request';
import { IncomeAmountField } from '../income-amount-field';
import { useEndWithAccount } from '../use-end-with-account';
import styles from './conversion-sheet.module.css';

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
  const container = useContainer();
  useEndWithAccount();
  const userId = useWatch(currentUserIdProvider);
  const rate = useWatch(cashToDiamondRateProvider);
  const most = Math.floor(available);
  const [field] = useState(() => ({
    controller: new TextEditingController(String(defaultAmount(available))),
    focusNode: new FocusNode(),
  }));
  const cashAmount = useTextEditing(field.controller, ({ text }) => Number(text) || 0);
  /** A preset may be all that there is. */
  const [hasChosenPreset, setChosenPreset] = useState(true);
  const isAll = !hasChosenPreset && cashAmount >= 1 && cashAmount === most;
  const diamonds = diamondsFor(cashAmount, rate.data ?? 0);
  const isValid = cashAmount >= 1 && cashAmount <= most;

  const choose = (amount: number, isPreset: boolean) => {
    field.controller.text = String(amount);
    setChosenPreset(isPreset);
  };
  const [isSubmitting, submit] = useOneAtATime(async () => {
    const failed = pick('转化失败，请重试', 'Conversion failed. Please try again.');
    try {
      if (userId === null) throw new Error('Nobody is signed in');
      const conversion = { from, userId, cashAmount, diamondAmount: diamonds };
      const taken = await container.read(incomeRepositoryProvider).convert(conversion);
      if (taken === 'nothing') throw new Error('The service answered without an order');
      if (!screen.isShown) return;
      const done = pick('转化成功', 'Conversion successful');
      MvToast.show(screen, requestSent(taken, done), { type: 'success' });
      screen.close();
    } catch (error) {
      if (screen.isShown) MvToast.show(screen, userWordsOf(error) ?? failed, { type: 'error' });
    }
  });

  const chip = (label: string, amount: number, isSelected: boolean, isPreset: boolean) => {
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
      >
        <p className={styles.hint}>
          {pick(`当前可提现${written.format(available)}元`, `Withdrawable ${written.format(available)}`)}
        </p>
      </IncomeAmountField>
      <div className={styles.chips} role="radiogroup">
        {presetAmounts.map((preset) => chip(`¥${preset}`, preset, !isAll && cashAmount === preset, true))}
        {chip(pick('全部转化', 'Convert all'), most, isAll, false)}
      </div>
      <p className={styles.expected}>
        {pick('预计获得 ', 'Estimated ')}
        <strong>{diamonds}</strong>
        {pick(' 钻石', ' diamonds')}
      </p>
      <MvButton
        size="large"
        width={Number.POSITIVE_INFINITY}
        gradient={mvAccentGradient}
        label={pick('确认', 'Confirm')}
        loading={isSubmitting}
        disabled={rate.status === 'loading' || !isValid || diamonds < 1}
        onPressed={() => void submit()}
      />
    </div>
  );
}

/** Ends when the sheet has closed, whatever came of it. Says why not when there is too little. */
export async function convertIncome(screen: ScreenContext, ask: PartnerConvertSheetProps): Promise<void> {
  if (Math.floor(ask.available) >= 1) {
    const title = pick('转化为钻石', 'Convert to Diamonds');
    await MvBottomSheet.show(screen, <PartnerConvertSheet {...ask} />, { title });
    return;
  }
  const message =
    ask.available > 0
      ? pick('转化钻石最低金额1元', 'Minimum conversion amount is 1 CNY')
      : pick('暂无可提现金额', 'No withdrawable balance');
  MvToast.show(screen, message, { type: 'error' });
}

/*
 * Collects one personal bank card and sends it off as an account that income can be paid to. The
 * typed lines live in a `BankCardTexts` and the chosen bank in React state, and the two meet only
 * on submit. `bankCardApplication` then gives either an application or a message.
 * `useSubmitAccount` shows a message as a toast, and sends an application, marks the account list
 * stale and closes the page if it is still shown. While that runs, `isSubmitting` locks the
 * scaffold and puts the button into its loading state.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import type { BankDictDto } from '@/core/network/api/anchor/settlement-auth-api';
import { forOneUser } from '@/shared/account/for-one-user';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { bankCardApplication } from '../../domain/settlement-form';
import { BankCardTexts, PersonalBankCardInputBlock } from './personal-bank-card-input-block';
import styles from './settlement-form-page.module.css';
import { useSubmitAccount } from './use-submit-account';

/** Where somebody names the card that their income is paid out to. */
export const SettlementAuthAddBankCardPage = forOneUser(function AddBankCard() {
  // Made once per mount by the initializer function, so what is typed survives the renders that
  // `setBank` causes.
  const [texts] = useState(() => new BankCardTexts());
  const [bank, setBank] = useState<BankDictDto | null>(null);
  // The function runs on submit, not on render, and hands over `bank` even while it is still null.
  const [isSubmitting, submit] = useSubmitAccount(() => bankCardApplication(texts.with(bank)));
  return (
    <MvAppScaffold
      title={pick('添加银行卡', 'Add bank card')}
      isLocked={isSubmitting}
      bottomBar={
        <MainActBar label={pick('提交认证', 'Submit')} loading={isSubmitting} onPressed={() => void submit()}>
          <p className={styles.notice}>
            {pick(
              '平台将严格加密您的银行卡信息，仅用于财务结算及税务申报。',
              'Security notice: Your bank card information is encrypted and used only for settlement and tax reporting.',
            )}
          </p>
        </MainActBar>
      }
    >
      <h2 className={styles.title}>{pick('银行卡收款认证', 'Bank card payment verification')}</h2>
      <p className={styles.hint}>
        {pick(
          '请确保使用本人名下的I类银行借记卡',
          'Please ensure you use a Class I debit card under your own name',
        )}
      </p>
      <PersonalBankCardInputBlock
        texts={texts}
        bank={bank}
        onBank={setBank}
        labels={{
          holder: pick('开户姓名', 'Account holder name'),
          number: pick('银行卡号', 'Bank card number'),
          branch: pick('银行开户网点', 'Bank branch'),
        }}
        hints={{
          holder: pick('请输入持卡人姓名', "Enter the cardholder's name"),
          number: pick('请输入储蓄卡号', 'Enter debit card number'),
          branch: pick('如:中国工商银行北京分行', 'e.g. Bank of China Beijing Branch'),
        }}
      />
    </MvAppScaffold>
  );
});

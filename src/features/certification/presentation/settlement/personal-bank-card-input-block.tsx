/*
 * Collects the details of a bank card from a photo, from typing and from a list of banks. The
 * texts live in controllers and the bank in the parent's state, so the parent can put both
 * together for submission; only the photo is kept here. A scan writes the card number into its
 * controller and looks the recognized bank up in the list, while a tap on the bank row opens a
 * sheet to choose one by hand. The two ways can overlap, and a choice made by hand during a scan
 * wins.
 */
import { type Dispatch, type SetStateAction, useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import type { BankDictDto } from '@/core/network/api/anchor/settlement-auth-api';
import { useContainer, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import type { LocalFile } from '@/shared/files/local-file';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { bankListProvider } from '../../data/settlement-accounts';
import { bankNamed } from '../../domain/settlement-account';
import type { BankCardForm } from '../../domain/settlement-form';
import { useDocumentPhoto } from '../documents/use-document-photo';
import { BankCardOcrScanArea } from './bank-card-ocr-scan-area';
import styles from './personal-bank-card-input-block.module.css';
import { lettersAndDigits, SettlementFormInput, SettlementFormLabel } from './settlement-form-input';

/** What is typed of a card, wherever its fields stand. */
export class BankCardTexts {
  /**
   * The controllers belong to this object, so whoever holds it must keep the same instance between
   * renders or the typed text is lost.
   */
  readonly holder = new TextEditingController();
  readonly number = new TextEditingController();
  readonly branch = new TextEditingController();

  /**
   * Copies the texts as they are at the moment of the call; later typing doesn't change the
   * returned form. The bank comes as an argument because it is held outside this class.
   */
  with(bank: BankDictDto | null): BankCardForm {
    return { bank, holder: this.holder.text, number: this.number.text, branch: this.branch.text };
  }
}

/**
 * Keys both the hints and the labels, so a set that lacks one of the three fields doesn't compile.
 */
type Field = 'holder' | 'number' | 'branch';

export interface PersonalBankCardInputBlockProps {
  readonly texts: BankCardTexts;
  readonly bank: BankDictDto | null;
  /**
   * Has to accept an updater function as well as a value: the scan depends on seeing the bank that
   * is current when its result arrives.
   */
  readonly onBank: Dispatch<SetStateAction<BankDictDto | null>>;
  readonly hints: Readonly<Record<Field, string>>;
  /** Above each field; without them, the hints have to do. */
  readonly labels?: Readonly<Record<Field, string>>;
}

/** A bank card: its photo fills in most of it. */
export function PersonalBankCardInputBlock({
  texts,
  bank,
  onBank,
  hints,
  labels,
}: PersonalBankCardInputBlockProps) {
  const screen = useScreen();
  const container = useContainer();
  // Only for display in the scan area; it isn't part of what `BankCardTexts` returns.
  const [photo, setPhoto] = useState<LocalFile | null>(null);
  // Kept for as long as the form is there.
  useWatch(bankListProvider, ({ status }) => status);

  const scan = useDocumentPhoto({
    title: pick(
      '拍摄或上传银行卡，自动识别卡号和所属银行',
      'Take or upload a photo of your bank card to automatically recognize card number and bank name',
    ),
    take: setPhoto,
    reads: {
      kind: 'bankCard',
      done: pick('银行卡识别成功', 'Bank card recognition successful'),
      texts: [[texts.number, 'cardNo']],
      // `bank` is the one from the render in use when the photo was chosen, `now` the one at the
      // time of the answer. With bank A at the start and still A at the end, the recognized bank
      // replaces it; if the user switched to B meanwhile, `now` is B, the two differ and B stays.
      fill: ({ bankInfo }) => {
        // A card read without a bank name still fills in the number, and the bank is left as it
        // is.
        if (!bankInfo) return;
        // Uses the list only as far as it has loaded and doesn't wait for it; before that, the
        // name is looked up in an empty list.
        const found = bankNamed(bankInfo, container.read(bankListProvider).data ?? []);
        // One that was chosen while the photo was being read stays.
        onBank((now) => (now === bank ? found : now));
      },
    },
  });
  const bankHint = pick('选择开户银行', 'Select Bank');
  const [, chooseBank] = useOneAtATime(async () => {
    // A failed request becomes an empty list, so it ends in the same message as a list without
    // banks.
    const banks = await container.ask(bankListProvider).catch(() => []);
    // Loading may take a while; the sheet must not open over another page that the user has gone
    // to.
    if (!screen.isOnTop) return;
    if (banks.length === 0)
      return MvToast.show(screen, pick('操作失败，请稍后重试', 'Operation failed, please try again later'));
    const chosen = await MvBottomSheet.show<BankDictDto>(screen, <Banks banks={banks} chosen={bank} />, {
      title: bankHint,
      minHeightFactor: 0.4,
      maxHeightFactor: 0.8,
    });
    // Closing the sheet without a choice keeps the present bank.
    if (chosen) onBank(chosen);
  });

  return (
    <div className={labels ? styles.fields : `${styles.fields} ${styles.close}`}>
      <BankCardOcrScanArea photo={photo} onTap={() => void scan()} />
      <div>
        {labels && <SettlementFormLabel text={bankHint} />}
        <MvTapSurface className={`${styles.bank} ${bank ? '' : styles.none}`} onTap={() => void chooseBank()}>
          <span>{bank?.dictLabel ?? bankHint}</span>
          <MvSvg icon={MvSvgIcon.rightArrow} size={14} color="#a6a6a6" />
        </MvTapSurface>
      </div>
      <SettlementFormInput controller={texts.holder} label={labels?.holder} hint={hints.holder} />
      <SettlementFormInput
        controller={texts.number}
        label={labels?.number}
        hint={hints.number}
        inputFormatters={lettersAndDigits}
      />
      <SettlementFormInput controller={texts.branch} label={labels?.branch} hint={hints.branch} isOptional />
    </div>
  );
}

function Banks({ banks, chosen }: { banks: readonly BankDictDto[]; chosen: BankDictDto | null }) {
  // Inside the sheet this is the sheet's own screen, so closing it with a bank hands that bank to
  // the caller waiting in `chooseBank`.
  const sheet = useScreen();
  return (
    <div role="radiogroup" className={styles.banks}>
      {banks.map((bank) => {
        // Compared by code, not by object, so the mark survives when the list has been loaded
        // again and holds new objects.
        const isChosen = bank.dictCode === chosen?.dictCode;
        return (
          <MvTapSurface
            key={bank.dictCode}
            role="radio"
            aria-checked={isChosen}
            className={`${styles.row} ${isChosen ? styles.chosen : ''}`}
            onTap={() => sheet.close(bank)}
          >
            <span>{bank.dictLabel}</span>
            <MvSvg icon={isChosen ? AppSvgIcon.mineCertificationCheck : AppSvgIcon.checkFalse} size={18} />
          </MvTapSurface>
        );
      })}
    </div>
  );
}

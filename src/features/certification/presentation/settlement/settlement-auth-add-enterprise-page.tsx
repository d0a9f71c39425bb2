/*
 * Collects a company's license, an optional or needed account proof, and the account that is to be
 * paid, then submits them together. The payout method decides which fields are shown and whether a
 * personal card goes into the application. The proof and the method are tied: taking a proof
 * switches to the corporate account, and the personal card cannot be chosen while a proof is
 * there. All input is held by the page and not by the fields, so switching the method back and
 * forth loses nothing. Sending, toasts and closing are left to `useSubmitAccount`.
 */
import { useState } from 'react';
import { pick } from '@/core/l10n/pick';
import type { BankDictDto } from '@/core/network/api/anchor/settlement-auth-api';
import { forOneUser } from '@/shared/account/for-one-user';
import type { LocalFile } from '@/shared/files/local-file';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvRadioGroup } from '@/uikit/common/radio/mv-radio-group';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { companyApplication } from '../../domain/settlement-form';
import { DocumentPreview } from '../documents/document-preview';
import { useDocumentPhoto } from '../documents/use-document-photo';
import { BankCardTexts, PersonalBankCardInputBlock } from './personal-bank-card-input-block';
import { lettersAndDigits, SettlementFormInput, SettlementFormLabel } from './settlement-form-input';
import styles from './settlement-form-page.module.css';
import { useSubmitAccount } from './use-submit-account';

/**
 * Spread into both photo hooks, so the license and the proof are taken under the same limits.
 */
const PHOTO = { maxWidth: 1600, maxHeight: 1600, quality: 85 };

/**
 * The values of the radio group. Whatever is not 'corporate' shows the card block and sends a
 * card.
 */
type ReceiveType = 'corporate' | 'personalBankCard';

/** Where a company names the account that its income is paid out to. */
export const SettlementAuthAddEnterprisePage = forOneUser(function AddEnterprise() {
  // Null until a photo is taken and again after it is removed. Removing it leaves the company name
  // as it is, even if that was read from the photo.
  const [license, setLicense] = useState<LocalFile | null>(null);
  // While this is not null, `receives` is 'corporate': taking the proof sets it, and the other
  // option is disabled. Removing the proof enables that option again but does not switch to it.
  const [accountProof, setAccountProof] = useState<LocalFile | null>(null);
  const [receives, setReceives] = useState<ReceiveType>('corporate');
  const [card] = useState(() => new BankCardTexts());
  // Kept apart from the card's texts, because a bank is chosen and not typed. `card.with(bank)`
  // joins them on submit.
  const [bank, setBank] = useState<BankDictDto | null>(null);
  // One controller for each corporate line, made once per mount. They outlive the inputs, which
  // are unmounted while the personal card is chosen, so the text is there again on return.
  const [texts] = useState(() => ({
    company: new TextEditingController(),
    taxpayerNo: new TextEditingController(),
    accountNo: new TextEditingController(),
    branch: new TextEditingController(),
  }));
  const isCorporate = receives === 'corporate';

  const title = pick('请选择上传方式', 'Choose upload method');
  // Besides keeping the photo, this asks for it to be read as a business license and pairs
  // `enterpriseName` with the company controller. No other line is paired, so the taxpayer number
  // is left to the user.
  const chooseLicense = useDocumentPhoto({
    title,
    ...PHOTO,
    take: setLicense,
    reads: {
      kind: 'businessLicense',
      done: pick('营业执照识别成功', 'Business license recognition successful'),
      texts: [[texts.company, 'enterpriseName']],
    },
  });
  // The proof is only kept and not read, hence no `reads` here.
  const chooseProof = useDocumentPhoto({
    title,
    ...PHOTO,
    // Both states must change together. With 'personalBankCard' chosen and only the photo set, the
    // radio group would stand on an option that is disabled, and the submit would still send the
    // card.
    take: (photo) => {
      setAccountProof(photo);
      setReceives('corporate');
    },
  });
  // A null `card` stands for the corporate account; otherwise it holds the card's texts with the
  // chosen bank. The four company texts go along in both cases, even while their inputs are
  // hidden, so a name read from the license is passed on with a personal card too.
  const [isSubmitting, submit] = useSubmitAccount(() =>
    companyApplication({
      license,
      accountProof,
      card: isCorporate ? null : card.with(bank),
      company: texts.company.text,
      taxpayerNo: texts.taxpayerNo.text,
      accountNo: texts.accountNo.text,
      branch: texts.branch.text,
    }),
  );

  return (
    <MvAppScaffold
      title={pick('企业/个体户认证', 'Enterprise / sole proprietor')}
      isLocked={isSubmitting}
      bottomBar={
        <MainActBar
          label={pick('提交认证', 'Submit')}
          loading={isSubmitting}
          onPressed={() => void submit()}
        />
      }
    >
      <h2 className={styles.title}>{pick('提交打款资料', 'Submit payout documents')}</h2>
      <p className={styles.hint}>
        {pick(
          '请按要求上传相关资质证明，以便完成打款校验',
          'Upload the required documents to complete the payment verification',
        )}
      </p>
      <section className={styles.section}>
        <SettlementFormLabel text={pick('营业执照副本', 'Business license copy')} />
        <SettlementUploadCard
          text={pick('点击上传营业执照', 'Tap to upload business license')}
          placeholder={AppSvgIcon.mineCertificationBusinessLicense}
          photo={license}
          onTap={() => void chooseLicense()}
          onRemove={() => setLicense(null)}
        />
      </section>
      <section className={styles.section}>
        <SettlementFormLabel
          text={pick('对公户证明/开户许可证', 'Corporate account proof/permit')}
          isOptional={!isCorporate}
        />
        <SettlementUploadCard
          text={pick('点击上传对公账户证明', 'Tap to upload corporate account proof')}
          placeholder={AppSvgIcon.mineCertificationAccountProof}
          photo={accountProof}
          onTap={() => void chooseProof()}
          onRemove={() => setAccountProof(null)}
        />
      </section>
      <div className={styles.kind}>
        <strong>{pick('收款方式', 'Payout method')}</strong>
        <MvRadioGroup<ReceiveType>
          name="enterprise_receive_type"
          checkedIcon={AppSvgIcon.mineCertificationCheck}
          uncheckedIcon={AppSvgIcon.checkFalse}
          value={receives}
          onChanged={({ value }) => setReceives(value)}
          options={[
            { value: 'corporate', label: pick('对公户收款', 'Corporate account') },
            {
              value: 'personalBankCard',
              label: pick('个人银行卡收款', 'Personal bank card'),
              disabled: accountProof !== null,
            },
          ]}
        />
      </div>
      {isCorporate ? (
        <div className={styles.fields}>
          <SettlementFormInput
            controller={texts.company}
            hint={pick('请输入公司名称', 'Enter company name')}
          />
          <SettlementFormInput
            controller={texts.taxpayerNo}
            hint={pick('请输入纳税人识别号', 'Enter taxpayer ID')}
            inputFormatters={lettersAndDigits}
          />
          <SettlementFormInput
            controller={texts.accountNo}
            hint={pick('请输入银行账号(对公账户)', 'Enter corporate bank account number')}
            inputFormatters={lettersAndDigits}
          />
          <SettlementFormInput controller={texts.branch} hint={pick('请输入开户行', 'Enter opening bank')} />
        </div>
      ) : (
        <PersonalBankCardInputBlock
          texts={card}
          bank={bank}
          onBank={setBank}
          hints={{
            holder: pick('姓名', 'Name'),
            number: pick('卡号', 'Card number'),
            branch: pick('开户行', 'Opening bank'),
          }}
        />
      )}
    </MvAppScaffold>
  );
});

/**
 * `text` and `onTap` belong to the tile itself; the other props are handed on to `DocumentPreview`
 * under the same names, so renaming one here means renaming it there.
 */
interface SettlementUploadCardProps {
  readonly text: string;
  readonly placeholder: string;
  readonly photo: LocalFile | null;
  readonly onTap: () => void;
  readonly onRemove: () => void;
}

/**
 * The tile stays tappable when it already has a photo, so a tap then starts another choice, and a
 * new photo replaces the old one through the page's state.
 */
function SettlementUploadCard({ text, onTap, ...photo }: SettlementUploadCardProps) {
  return (
    <MvTapSurface className={styles.upload} onTap={onTap}>
      <span>{text}</span>
      <DocumentPreview {...photo} width={132} height={88} />
    </MvTapSurface>
  );
}

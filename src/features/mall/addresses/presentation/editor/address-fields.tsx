/*
 * Draws the fields of the address editor: recipient, phone, region, address line and the mark for
 * the default address. The texts live in controllers handed in by the parent, and region and mark
 * are props that change only through callbacks. Each text row watches its own controller, so its
 * message goes away as soon as something is written. The region is chosen in a picker sheet that
 * loads its areas through the address repository.
 */
import type { ReactNode } from 'react';
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { allowCharacters } from '@/uikit/form/input/input-formatters';
import { MvInput, type MvInputProps } from '@/uikit/form/input/mv-input';
import type { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import { fullRegion } from '../../../shop/domain/address';
import { addressRepositoryProvider } from '../../data/address-repository';
import { type Region, regionOf } from '../../domain/address-form';
import { showMallRegionPickerSheet } from '../region/mall-region-picker-sheet';
import styles from './address-fields.module.css';

/**
 * Stands outside the component so that each render passes the same array.
 */
const digits = [allowCharacters(/\d/)];

export type AddressTexts = Readonly<Record<'receiver' | 'mobile' | 'addr', TextEditingController>>;

export interface AddressFieldsProps {
  readonly texts: AddressTexts;
  /**
   * An empty `area` means that no region has been chosen, as in `noRegion`.
   */
  readonly region: Region;
  readonly onRegion: (region: Region) => void;
  /**
   * While false, no row has a message or an error look, so an untouched form stays plain. When
   * true, only the rows still empty are marked.
   */
  readonly showsFaults: boolean;
  /** Null hides the mark. */
  readonly isDefault: boolean | null;
  /**
   * Gets the opposite of the present mark. The parent has to pass it back as `isDefault`, or the
   * box stays as it was.
   */
  readonly onDefault: (isDefault: boolean) => void;
}

export function AddressFields({
  texts,
  region,
  onRegion,
  showsFaults,
  isDefault,
  onDefault,
}: AddressFieldsProps) {
  const screen = useScreen();
  const container = useContainer();
  const chooseRegion = async () => {
    // `listAreaChildren` is taken off its object and passed on alone. That works because it uses
    // only variables around it; with `this` inside it would fail here.
    const { listAreaChildren } = container.read(addressRepositoryProvider);
    const chosen = await showMallRegionPickerSheet(screen, listAreaChildren);
    // When the sheet ends without a choice, the region stays as it was. Otherwise `regionOf` sets
    // names and ids of all three levels together, so they can't come from different choices.
    if (chosen) onRegion(regionOf(chosen));
  };
  // Checking the district is enough, since the lowest level is set along with province and city.
  const regionMissing = showsFaults && !region.area;
  return (
    <section className={styles.card}>
      <header className={styles.head}>
        <h2>{pick('地址信息', 'Address details')}</h2>
        {isDefault !== null && (
          <MvTapSurface
            role="checkbox"
            aria-checked={isDefault}
            className={`${styles.default} ${isDefault ? styles.isDefault : ''}`}
            onTap={() => onDefault(!isDefault)}
          >
            <MvSvg icon={isDefault ? MvSvgIcon.agreedTrueRed : MvSvgIcon.agreedFalse} size={16} />
            {pick('默认收货地址', 'Default shipping address')}
          </MvTapSurface>
        )}
      </header>
      <TextRow
        label={pick('收货人', 'Recipient')}
        missing={showsFaults && pick('请填写收货人', 'Please enter recipient name')}
        controller={texts.receiver}
        placeholder={pick('请输入收货人姓名', 'Recipient name')}
        maxLength={20}
      />
      <TextRow
        label={pick('手机号', 'Phone')}
        missing={showsFaults && pick('请填写手机号', 'Please enter phone number')}
        controller={texts.mobile}
        placeholder={pick('请输入手机号', 'Mobile number')}
        keyboardType="tel"
        inputFormatters={digits}
        maxLength={11}
      />
      <Row
        label={pick('地区', 'Region')}
        fault={regionMissing && pick('请选择所在地区', 'Please select region')}
      >
        <MvTapSurface
          className={`${styles.region} ${regionMissing ? styles.wrong : ''} ${region.area ? '' : styles.open}`}
          onTap={() => void chooseRegion()}
        >
          {region.area ? fullRegion(region) : pick('选择省市区街道', 'Province, city, district, street')}
          <MvSvg icon={MvSvgIcon.rightArrow} size={12} color={mvColor.textTertiary} />
        </MvTapSurface>
      </Row>
      <TextRow
        label={pick('详细地址', 'Address line')}
        missing={showsFaults && pick('请填写详细地址', 'Please enter detailed address')}
        controller={texts.addr}
        placeholder={pick('小区楼栋、门牌号等', 'Street, building, etc.')}
        minLines={2}
        maxLines={3}
        maxLength={50}
      />
    </section>
  );
}

/**
 * Takes whatever `MvInput` takes, so length, keyboard and placeholder pass straight through.
 * `label` and `missing` are for the row and don't reach the input.
 */
interface TextRowProps extends MvInputProps {
  readonly label: string;
  readonly controller: TextEditingController;
  /** Said while nothing is written. */
  readonly missing: string | false;
}

/**
 * `counterText` and `hasError` stand behind the spread, so a caller can't override them.
 */
function TextRow({ label, missing, controller, ...input }: TextRowProps) {
  // Gives `missing` when the text is blank, else false. Two blanks count as nothing written; a
  // first letter clears the message without the parent rendering. Only emptiness is looked at
  // here: `invalid` and `tooShort` are found by `faultsIn`.
  const fault = useTextEditing(controller, ({ text }) => !text.trim() && missing);
  return (
    <Row label={label} fault={fault}>
      <MvInput {...input} controller={controller} counterText="" hasError={Boolean(fault)} />
    </Row>
  );
}

interface RowProps {
  readonly label: string;
  /**
   * False draws no message at all.
   */
  readonly fault: string | false;
  readonly children: ReactNode;
}

/**
 * Shared by the text rows and the region, so that messages look alike. The paragraph is added only
 * when there is a fault, and its alert role lets screen readers announce it as it appears.
 */
function Row({ label, fault, children }: RowProps) {
  return (
    <div className={styles.row}>
      <span className={styles.label}>{label}</span>
      <div className={styles.field}>{children}</div>
      {fault && (
        <p role="alert" className={styles.fault}>
          {fault}
        </p>
      )}
    </div>
  );
}

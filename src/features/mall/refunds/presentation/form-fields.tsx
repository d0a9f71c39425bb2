/** What the two forms of a refund are made of. */
import type { ReactNode } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useScreen } from '@/router/use-screen';
import { MvImageUploader } from '@/shared/files/mv-image-uploader';
import { MvSelectableImageStrip } from '@/shared/image-strip/mv-selectable-image-strip';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './form-fields.module.css';

export interface FormFieldProps {
  /**
   * Shown above the field as a plain span; it is not tied to the input as an HTML label would be.
   */
  readonly label: string;
  readonly children: ReactNode;
  /** Said under the field; null when nothing is wrong with it. */
  readonly fault?: string | null;
}

/**
 * An empty fault counts as none, like null. The alert role lets screen readers announce the text
 * when it appears.
 */
export function FormField({ label, children, fault = null }: FormFieldProps) {
  return (
    <div className={styles.field}>
      <span>{label}</span>
      {children}
      {fault && (
        <span role="alert" className={styles.fault}>
          {fault}
        </span>
      )}
    </div>
  );
}

export interface ChoiceFieldProps {
  /** Empty until something is chosen. */
  readonly value: string;
  readonly placeholder: string;
  /**
   * Changes the look alone; a text that explains the error belongs in the fault of the FormField
   * around it.
   */
  readonly hasError?: boolean;
  readonly onTap: () => void;
}

/** Looks like a field, and opens what can be chosen. */
export function ChoiceField({ value, placeholder, hasError = false, onTap }: ChoiceFieldProps) {
  // An empty value does two things: the placeholder takes its place, and the empty style is
  // applied.
  return (
    <MvTapSurface className={`${styles.choice} ${hasError ? styles.wrong : ''}`} role="button" onTap={onTap}>
      <span className={value ? '' : styles.empty}>{value || placeholder}</span>
      <MvSvg icon={AppSvgIcon.down} size={16} color={mvColor.textTertiary} />
    </MvTapSurface>
  );
}

/**
 * The hint below spells out the 5 in both languages, so change those texts together with this
 * number.
 */
const MOST_PHOTOS = 5;

export interface ProofPhotosProps {
  readonly photos: readonly string[];
  /**
   * Takes a function from the old list to the new one, which fits a React state setter. A finished
   * upload can then build on the list as it is at that moment, not as it was when the upload
   * began.
   */
  readonly onChange: (change: (photos: readonly string[]) => readonly string[]) => void;
}

/** Uploaded pictures that show what is the matter, or that a parcel is on its way. */
export function ProofPhotos({ photos, onChange }: ProofPhotosProps) {
  const screen = useScreen();
  // The busy flag is dropped here, since nothing in this field is drawn differently during an
  // upload.
  const [, add] = useOneAtATime(async () => {
    const photo = await MvImageUploader.pickCropAndUpload(screen, {
      title: pick('快递照片', 'Courier Photos'),
      skipCrop: true,
      maxWidth: 1600,
      maxHeight: 1600,
      imageQuality: 85,
    });
    // No result or a blank one adds nothing. The cut comes after the append, so with five photos
    // already known a sixth is the one that falls away.
    if (photo?.trim()) onChange((known) => [...known, photo].slice(0, MOST_PHOTOS));
  });
  // Three photos leave 2, and the hint says so; with none (5 left) or five (0 left) it is hidden.
  const left = MOST_PHOTOS - photos.length;
  return (
    <div className={styles.photos}>
      <MvSelectableImageStrip
        images={photos}
        maxCount={MOST_PHOTOS}
        onAdd={() => void add()}
        onRemove={(index) => onChange((known) => known.toSpliced(index, 1))}
      />
      <small>
        {pick('最多上传5张凭证图片', 'Upload up to 5 proof photos')}
        {left > 0 && left < MOST_PHOTOS && pick(`，可加${left}张`, `. Add up to ${left}`)}
      </small>
    </div>
  );
}

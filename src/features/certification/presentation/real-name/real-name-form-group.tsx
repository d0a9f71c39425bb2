/*
 * Shows two photo tiles and two text fields for an identity card, and keeps no values of its own.
 * A tap on a tile opens the photo chooser; the chosen photo goes up through a callback and comes
 * back as a prop for the preview. The portrait side is also sent to recognition, which writes
 * straight into the `name` and `number` controllers, the same ones the input fields edit. The
 * parent therefore sees typed and recognized text alike.
 */
import { pick } from '@/core/l10n/pick';
import type { LocalFile } from '@/shared/files/local-file';
import { AppEditableTextField } from '@/shared/text-field/app-editable-text-field';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { MvDivider } from '@/uikit/data-display/divider/mv-divider';
import { MvTile } from '@/uikit/data-display/tile/mv-tile';
import { MvTileGroup } from '@/uikit/data-display/tile/mv-tile-group';
import type { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { DocumentPreview } from '../documents/document-preview';
import { useDocumentPhoto } from '../documents/use-document-photo';
import styles from './real-name-form-group.module.css';

export interface RealNameFormGroupProps {
  /**
   * Must remain the same object between renders, since recognition keeps writing to the controller
   * it was given when the reading began.
   */
  readonly name: TextEditingController;
  readonly number: TextEditingController;
  /**
   * While null, the tile shows the sample drawing with the camera badge on it.
   */
  readonly portrait: LocalFile | null;
  readonly emblem: LocalFile | null;
  readonly onPortrait: (photo: LocalFile) => void;
  readonly onEmblem: (photo: LocalFile) => void;
}

/** A person's papers: both sides of the card, and what stands on it, which the first photo fills in. */
export function RealNameFormGroup({
  name,
  number,
  portrait,
  emblem,
  onPortrait,
  onEmblem,
}: RealNameFormGroupProps) {
  // Serves twice: as the text on the tile and as the title handed to the photo chooser.
  const portraitTitle = pick('点击上传人像面', 'Click to upload portrait side');
  const emblemTitle = pick('点击上传国徽面', 'Click to upload emblem side');
  // The photo is stored before it is read, so a failed recognition still leaves it in the form.
  // Each field is judged by itself: if the name is edited during the reading and the number isn't,
  // the name stays and the number is filled in. An empty result leaves its field as it was.
  const choosePortrait = useDocumentPhoto({
    title: portraitTitle,
    take: onPortrait,
    reads: {
      kind: 'idCard',
      done: pick('身份证正面识别成功', 'ID card front recognition successful'),
      texts: [
        [name, 'name'],
        [number, 'idNum'],
      ],
    },
  });
  // Without `reads`, the photo is only stored; no recognition starts and no text changes.
  const chooseEmblem = useDocumentPhoto({ title: emblemTitle, take: onEmblem });
  return (
    <MvTileGroup borderRadius={12}>
      <MvTile
        padding={16}
        gap={12}
        onTap={() => void choosePortrait()}
        title={
          <div className={styles.upload}>
            {portraitTitle}
            <span className={styles.hint}>
              {pick(
                '拍摄或上传身份证正面，自动识别姓名和身份证号',
                'Take or upload a photo of the front of your ID card to automatically recognize name and ID number',
              )}
            </span>
          </div>
        }
        trailing={
          <DocumentPreview
            photo={portrait}
            placeholder={AppLocalImageEnum.idPortrait}
            width={120}
            height={75}
          />
        }
      />
      <MvDivider thickness={1} space={1} indent={16} />
      <MvTile
        padding={16}
        gap={12}
        onTap={() => void chooseEmblem()}
        title={emblemTitle}
        trailing={
          <DocumentPreview photo={emblem} placeholder={AppLocalImageEnum.idEmblem} width={120} height={75} />
        }
      />
      <MvDivider thickness={1} space={1} indent={16} />
      <RealNameInputField label={pick('姓名', 'Name')} controller={name} />
      <MvDivider thickness={1} space={1} indent={16} />
      <RealNameInputField label={pick('身份证号', 'ID Card No.')} controller={number} />
    </MvTileGroup>
  );
}

function RealNameInputField({ label, controller }: { label: string; controller: TextEditingController }) {
  // Nesting ties the caption to the field without an id, as long as the component renders its
  // input inside the label.
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the field is in the component.
    <label className={styles.field}>
      <span>{label}</span>
      <AppEditableTextField
        controller={controller}
        textAlign="right"
        hintText={pick('请输入', 'Please enter')}
        hintStyle={{ color: 'var(--mv-color-text-tertiary)' }}
      />
    </label>
  );
}

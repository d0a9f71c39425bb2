import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { fileOf, type LocalFile } from '../files/local-file';
import { nameFor } from '../files/mime-type';
import { whileLoading } from '../loading/global-loading';

/** Shapes of the frame by name; `original` is that of the picture. */
const presets = { original: null, square: 1, '3:2': 3 / 2, '4:3': 4 / 3, '16:9': 16 / 9 } as const;
export type CropAspectRatioPreset = keyof typeof presets;

export interface CropOptions {
  readonly title: string;
  /** A shape that the user can't change. */
  readonly cropAspectRatio?: { readonly ratioX: number; readonly ratioY: number } | undefined;
  /** Whether the shape of the preset can't be changed either. */
  readonly lockAspectRatio?: boolean | undefined;
  readonly initialAspectRatioPreset?: CropAspectRatioPreset | undefined;
}

/** Lets the user cut a part out of a picture. Null when the user goes back; fails where the picture can't be read. */
export async function cropImage(
  screen: ScreenContext,
  file: LocalFile,
  { title, cropAspectRatio, lockAspectRatio = false, initialAspectRatioPreset = 'original' }: CropOptions,
): Promise<LocalFile | null> {
  const image = new Image();
  image.src = URL.createObjectURL(await file.blob());
  try {
    const open = () =>
      Promise.all([
        import('./web-cropper-page'),
        import('./crop-view'),
        import('./crop-session'),
        image.decode(),
      ]);
    const [{ WebCropperPage }, { CropView }, { CropSession }] = await whileLoading(screen, open, {
      isOftenShort: true,
    });
    if (!screen.isShown) return null;
    const preset = presets[initialAspectRatioPreset];
    const locked = cropAspectRatio
      ? cropAspectRatio.ratioX / cropAspectRatio.ratioY
      : lockAspectRatio
        ? (preset ?? image.naturalWidth / image.naturalHeight)
        : null;
    const session = new CropSession(image, locked, preset);
    const cropped = await screen.navigator.pushPage<LocalFile>(() => (
      <WebCropperPage
        title={title}
        texts={{
          rotateLeft: pick('向左旋转', 'Rotate left'),
          rotateRight: pick('向右旋转', 'Rotate right'),
          crop: pick('裁剪', 'Crop'),
        }}
        cropper={<CropView session={session} />}
        rotate={(quarters) => session.turn(quarters)}
        crop={async () => {
          const part = await session.cut(file.mime);
          return fileOf(nameFor(part.type, file.name), part);
        }}
      />
    ));
    return cropped ?? null;
  } finally {
    URL.revokeObjectURL(image.src);
  }
}

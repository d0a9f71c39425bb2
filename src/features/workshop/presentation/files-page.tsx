/*
 * Draws one scrolling set of sections that exercise file handling and form parts against the real
 * services. Each section keeps its own state, so nothing passes between them; the picking and
 * upload sections take the screen context from useScreen and hand it to the picker, uploader or
 * upload service. A press on a button starts the work, and the result comes back as text, a
 * progress bar, an image strip or a player laid over the page.
 */
import { type ReactNode, useState } from 'react';
import { Env } from '@/core/config/env';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvVapEffectPlayer } from '@/shared/effects/mv-vap-effect-player';
import { fileOf } from '@/shared/files/local-file';
import { MvFilePicker } from '@/shared/files/mv-file-picker';
import { MvImageUploader, type PickCropAndUploadOptions } from '@/shared/files/mv-image-uploader';
import { uploadServiceProvider } from '@/shared/files/upload-service';
import { MvSelectableImageStrip } from '@/shared/image-strip/mv-selectable-image-strip';
import { MvMonthHeaderText, MvMonthHeaderTextStyle } from '@/shared/months/mv-month-header-text';
import { AppEditableTextField } from '@/shared/text-field/app-editable-text-field';
import { SearchBox } from '@/shared/text-field/search-box';
import { MvProgress } from '@/uikit/common/progress/mv-progress';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import styles from './files-page.module.css';
import rows from './rows-page.module.css';

/**
 * Shared by the strip and the picker: the strip shows at most this many, and the picker is asked
 * for only what is left.
 */
const MOST_PICTURES = 9;
/**
 * In bytes: 20 * 2 ** 20 is 20,971,520, which matches the 20 MB in the section's first text.
 */
const LARGE_FILE = 20 * 2 ** 20;
/**
 * Keys become button labels and values become part of a clip's file name, so 'car' is played from
 * clips/gift-car.mp4. The value 'none' is an ordinary string and takes the same path as the
 * others.
 */
const films = { 火箭: 'rocket', 跑车: 'car', 城堡: 'castle', 流星雨: 'meteors', 不存在的: 'none' } as const;

/** Everything that picks, crops, uploads and plays files, and the fields and months that forms are made of. */
export function FilesPage() {
  const screen = useScreen();
  return (
    <div className={rows.page}>
      <header className={rows.bar}>
        <MvTapSurface onTap={() => screen.navigator.back()}>
          <span className={rows.back}>‹</span>
        </MvTapSurface>
        <h1>文件与特效</h1>
      </header>
      <div className={`${rows.rows} ${styles.parts}`}>
        <Pictures />
        <LargeFile />
        <Documents />
        <Films />
        <Fields />
        <Months />
      </div>
    </div>
  );
}

function Part({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section className={styles.part}>
      <h2>{title}</h2>
      {children}
    </section>
  );
}

/**
 * Turns a record into buttons, in the order its keys were written. The key serves as both label
 * and React key, so a label that changes between renders makes a new button.
 */
function Buttons({ actions }: { actions: Readonly<Record<string, () => unknown>> }) {
  return (
    <div className={styles.buttons}>
      {Object.entries(actions).map(([name, run]) => (
        <MvTapSurface key={name} className={styles.button} onTap={run}>
          {name}
        </MvTapSurface>
      ))}
    </div>
  );
}

function Pictures() {
  const screen = useScreen();
  const [images, setImages] = useState<readonly string[]>([]);
  // Appends to the list as it is when the upload ends, not as it was when the button was pressed,
  // so two uploads that overlap both keep their pictures. Null paths are dropped, so the strip
  // holds only strings.
  const add = (more: readonly (string | null)[]) =>
    setImages((now) => [...now, ...more.filter((path) => path !== null)]);
  // Builds a handler for one set of options; nothing is picked until the button calls the inner
  // function. The single result is wrapped in an array so that it goes through the same null
  // filter.
  const one = (options: PickCropAndUploadOptions) => async () =>
    add([await MvImageUploader.pickCropAndUpload(screen, options)]);
  // Serves both the button and the strip's own add control. The limit comes from the images of the
  // current render: with 4 shown, 9 - 4 asks for at most 5 more.
  const several = async () => {
    const { files } = await MvFilePicker.pickGalleryImagesAndUpload(screen, MOST_PICTURES - images.length);
    add(files.map(({ filePath }) => filePath));
  };
  // When a picture is moved, it is taken out first and put back afterwards, so the target index
  // counts positions in the shortened list. For a, b, c, d with from 0 and to 2, removal leaves b,
  // c, d and insertion gives b, c, a, d. The moved path is read from the untouched list.
  return (
    <Part title="图片">
      <Buttons
        actions={{
          头像: one({ initialAspectRatioPreset: 'square', lockAspectRatio: true }),
          '封面 16:9': one({
            galleryOnly: true,
            title: '更换封面',
            cropAspectRatio: { ratioX: 16, ratioY: 9 },
          }),
          拍照: one({ cameraOnly: true, skipCrop: true }),
          多选: several,
        }}
      />
      <MvSelectableImageStrip
        images={images}
        maxCount={MOST_PICTURES}
        onAdd={several}
        onRemove={(index) => setImages(images.toSpliced(index, 1))}
        onReorder={(from, to) =>
          setImages((now) => now.toSpliced(from, 1).toSpliced(to, 0, now[from] as string))
        }
      />
    </Part>
  );
}

/**
 * Uploads a generated file and reports through the callback instead of returning a result.
 * Progress arrives as a fraction, so 0.25 is told as 25 percent. Success replaces the text with
 * the stored path at 100, and a failure shows its message with the bar back at 0.
 */
async function sendLargeFile(screen: ScreenContext, tell: (state: string, percent: number) => void) {
  // The content is a zero-filled array of the full size, held in memory, so no file has to be
  // chosen from the device first.
  const file = fileOf('旅行.mov', new Blob([new Uint8Array(LARGE_FILE)]));
  try {
    const path = await screen.container
      .read(uploadServiceProvider)
      .uploadFile(file, { onProgress: (progress) => tell('上传中', progress * 100) });
    tell(path, 100);
  } catch (error) {
    tell(`失败：${(error as Error).message}`, 0);
  }
}

function LargeFile() {
  const screen = useScreen();
  // Text and percentage live in one object, so each report replaces both together and the bar
  // cannot disagree with the words.
  const [{ state, percent }, setUpload] = useState({ state: '20 MB 的视频', percent: 0 });
  return (
    <Part title="大文件">
      <Buttons
        actions={{ 上传: () => sendLargeFile(screen, (state, percent) => setUpload({ state, percent })) }}
      />
      <MvProgress percent={percent} />
      <small data-testid="large-file">{state}</small>
    </Part>
  );
}

function Documents() {
  const screen = useScreen();
  const [names, setNames] = useState('');
  const choose = async () => {
    const files = await MvFilePicker.pickMultipleAndUpload(screen, ['pdf'], 3);
    // An empty selection joins to an empty string, which is falsy, so the fallback text appears.
    // Two files appear as name and size, separated by '、'.
    setNames(files.map(({ fileName, size }) => `${fileName} ${size}`).join('、') || '没有文件');
  };
  return (
    <Part title="文档">
      <Buttons actions={{ '选择 PDF': choose }} />
      <small>{names}</small>
    </Part>
  );
}

/**
 * Holding a film name mounts the player over the page, and clearing it unmounts the player. The
 * line of endings only grows, which shows how each run finished and in what order.
 */
function Films() {
  const [film, setFilm] = useState<string | null>(null);
  const [ends, setEnds] = useState<readonly string[]>([]);
  // All three player callbacks go through here with a different word. The word is appended before
  // the film is cleared, and clearing is what allows the same film to be started again, since
  // setting an unchanged name would not remount the player.
  const end = (how: string) => () => {
    setEnds((now) => [...now, how]);
    setFilm(null);
  };
  return (
    <Part title="透明视频">
      <Buttons
        actions={Object.fromEntries(Object.entries(films).map(([name, file]) => [name, () => setFilm(file)]))}
      />
      <small data-testid="films">{ends.join(' ')}</small>
      {film && (
        <div className={styles.overEverything}>
          <MvVapEffectPlayer
            source={{ type: 'network', value: `${Env.instance.assetCdnPrefix}clips/gift-${film}.mp4` }}
            width="100%"
            height="100%"
            onCompleted={end('播完')}
            onCanceled={end('中断')}
            onFailure={end('失败')}
          />
        </div>
      )}
    </Part>
  );
}

function Fields() {
  // The lazy initialiser creates each controller once per mount. Building it directly in the body
  // would give the field a new, empty controller on each render.
  const [line] = useState(() => new TextEditingController());
  const [text] = useState(() => new TextEditingController());
  return (
    <Part title="输入">
      <div className={styles.search}>
        <SearchBox placeholder="搜索订单" onTap={() => {}} />
      </div>
      <div className={styles.field}>
        <AppEditableTextField controller={line} hintText="最多十个字" hintStyle={HINT} maxLength={10} />
      </div>
      <div className={styles.field}>
        <AppEditableTextField
          controller={text}
          hintText="写点什么"
          hintStyle={HINT}
          minLines={2}
          maxLines={4}
        />
      </div>
      <Buttons actions={{ '写入 🎉': () => text.insert('🎉') }} />
    </Part>
  );
}

/**
 * Declared below its user, which works because Fields reads it while rendering, after the whole
 * module has been evaluated.
 */
const HINT = { color: 'var(--mv-input-placeholder)' };

/**
 * The three headers share one month, so picking in one of them moves the others too. They are
 * keyed by text colour, so the styles listed here need distinct colours. The dark backdrop is
 * chosen by comparing the style object itself.
 */
function Months() {
  const [month, setMonth] = useState({ year: 2026, month: 7 });
  const { clanChiefLight, lightCard, partnerDark } = MvMonthHeaderTextStyle;
  return (
    <Part title="月份">
      {[clanChiefLight, lightCard, partnerDark].map((style) => (
        <div
          key={style.monthStyle.color}
          className={styles.month}
          style={style === partnerDark ? { background: '#2b2430' } : undefined}
        >
          <MvMonthHeaderText {...month} style={style} onPicked={setMonth} />
        </div>
      ))}
    </Part>
  );
}

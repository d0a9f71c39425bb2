import { useState } from 'react';
import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import styles from './pictures-page.module.css';

const CATALOGUES: Record<string, Record<string, string>> = { AppLocalImageEnum, AppSvgIcon, MvSvgIcon };
/** What the browser makes of an icon that doesn't say how large it is. */
const UNSAID = 150;
const ICON_SIZE = 24;

/** Every picture of the app in the size in which it is shown, on light ground and on dark. */
export function PicturesPage() {
  return (
    <div className={styles.page}>
      {['light', 'dark'].map((ground) => (
        <section key={ground} className={styles[ground]}>
          {Object.entries(CATALOGUES).map(([catalogue, pictures]) => (
            <div key={catalogue}>
              <h2>{catalogue}</h2>
              <div className={styles.pictures}>
                {Object.entries(pictures).map(([name, address]) => (
                  <Picture
                    key={name}
                    name={name}
                    address={address}
                    pixelsPerUnit={catalogue === 'AppLocalImageEnum' ? 2 : 1}
                  />
                ))}
              </div>
            </div>
          ))}
        </section>
      ))}
    </div>
  );
}

interface PictureProps {
  readonly name: string;
  readonly address: string;
  readonly pixelsPerUnit: number;
}

/** An icon without colours of its own takes the text's, as it does wherever the app shows it. */
function Picture({ name, address, pixelsPerUnit }: PictureProps) {
  const [width, setWidth] = useState(ICON_SIZE);
  const [isTinted, setTinted] = useState(false);
  if (isTinted) {
    return (
      <span role="img" aria-label={name} title={name}>
        <MvSvg icon={address} size={width} color="currentColor" />
      </span>
    );
  }
  return (
    <img
      src={address}
      alt={name}
      title={name}
      width={width}
      loading="lazy"
      onLoad={({ currentTarget: picture }) => {
        const { naturalWidth } = picture;
        setWidth(naturalWidth === UNSAID ? ICON_SIZE : naturalWidth / pixelsPerUnit);
        setTinted(isBlack(picture));
      }}
    />
  );
}

function isBlack(picture: HTMLImageElement): boolean {
  const canvas = new OffscreenCanvas(ICON_SIZE, ICON_SIZE).getContext('2d');
  canvas?.drawImage(picture, 0, 0, ICON_SIZE, ICON_SIZE);
  const pixels = canvas?.getImageData(0, 0, ICON_SIZE, ICON_SIZE).data ?? [];
  return pixels.every((value, at) => at % 4 === 3 || value === 0);
}

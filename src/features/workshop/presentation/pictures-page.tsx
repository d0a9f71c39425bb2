import { AppLocalImageEnum } from '@/uikit/common/image/app-local-image-enum';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import styles from './pictures-page.module.css';

const CATALOGUES: Record<string, Record<string, string>> = { AppLocalImageEnum, AppSvgIcon, MvSvgIcon };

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
                  <img
                    key={name}
                    src={address}
                    alt={name}
                    title={name}
                    loading="lazy"
                    onLoad={({ currentTarget: picture }) => {
                      // Icons of the package say 256 of themselves, and stand at 24.
                      if (picture.naturalWidth === 256) picture.width = 24;
                      else picture.width = picture.naturalWidth / (catalogue === 'AppLocalImageEnum' ? 2 : 1);
                    }}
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

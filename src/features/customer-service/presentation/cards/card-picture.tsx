import { pictureInWidth } from '@/shared/pictures/card-cover';
import { ListPicture } from '@/shared/pictures/list-picture';
import styles from './cards.module.css';

const PICTURE_PX = 88;

/** Of what a card is about; a grey square where there is none. */
export function CardPicture({ url }: { readonly url: string }) {
  return (
    <ListPicture className={styles.picture} url={url && pictureInWidth(url, PICTURE_PX)} instead={null} />
  );
}

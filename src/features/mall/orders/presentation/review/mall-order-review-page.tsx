/*
 * Opens a bottom sheet in which a buyer writes one review for a whole order, and sends it. The
 * text lives in a controller, while photos, stars and the public mark are React state of Review.
 * On submit these are read together and handed to mallOrderActionsProvider, and the form stays
 * inert until that ends. The caller of show learns the outcome from the value the sheet is closed
 * with.
 */
import { useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import type { ScreenContext } from '@/router/screen-context';
import { useScreen } from '@/router/use-screen';
import { MvImageUploader } from '@/shared/files/mv-image-uploader';
import { MvSelectableImageStrip } from '@/shared/image-strip/mv-selectable-image-strip';
import { MainActBar } from '@/shared/scaffold/main-act-bar';
import { AppEditableTextField } from '@/shared/text-field/app-editable-text-field';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvNetImage } from '@/uikit/common/image/mv-net-image';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvSvgIcon } from '@/uikit/common/image/mv-svg-icon';
import { MvBottomSheet } from '@/uikit/feedback/bottom-sheet/mv-bottom-sheet';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { characterCount, limitCharacters } from '@/uikit/form/input/input-formatters';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { useTextEditing } from '@/uikit/form/input/use-text-editing';
import { w } from '@/uikit/foundation/design-units';
import { mvColor } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import { MvTapSurface } from '@/uikit/tap-surface/mv-tap-surface';
import type { MallOrderDetail, MallOrderDetailLine } from '../../../shop/domain/order';
import { mallOrderActionsProvider } from '../../data/mall-order-actions';
import { isReviewedAlready } from '../../data/order-repository';
import { nothingYet } from '../acts/nothing-yet';
import { formatPropertiesForDisplay } from '../order/mall-order-payment-commodity-card';
import styles from './mall-order-review-page.module.css';
import { MallStarRatingRow } from './mall-star-rating-row';

/**
 * The input formatter and the counter both go by this number, so what can be typed and what is
 * shown as the limit agree.
 */
const MOST_LETTERS = 300;
/**
 * Shared by the strip, by the cut after an upload and by the text that tells how many more fit.
 */
const MOST_PHOTOS = 6;
/**
 * Made once for the module, so the text field gets the same array at every render.
 */
const limits = [limitCharacters(MOST_LETTERS)];

export const MallOrderReviewPage = {
  /** Ends with true once the order has been reviewed. */
  show: (screen: ScreenContext, order: MallOrderDetail): Promise<boolean | undefined> =>
    MvBottomSheet.show<boolean>(screen, <Review order={order} />, {
      title: pick('评价', 'Review'),
      expand: true,
      maxHeightFactor: 0.82,
      contentPulls: true,
    }),
};

/** One text for all that an order brought. */
function Review({ order }: { order: MallOrderDetail }) {
  const screen = useScreen();
  // The function form makes the controller at the first render only. The same one must last as
  // long as the sheet, since it holds the typed text.
  const [field] = useState(() => new TextEditingController());
  const [photos, setPhotos] = useState<readonly string[]>([]);
  // Stars start at 5, the highest a row offers, so a buyer who only writes a text sends a score of
  // 5.
  const [quality, rateQuality] = useState(5);
  const [logistics, rateLogistics] = useState(5);
  const [service, rateService] = useState(5);
  const [isPublic, setPublic] = useState(true);
  // Used twice: as the placeholder, and as the message when submit finds no text.
  const hint = pick('展开说说对商品的想法吧...', 'Tell us what you think about this product...');

  const [, addPhoto] = useOneAtATime(async () => {
    const photo = await MvImageUploader.pickCropAndUpload(screen, {
      title: pick('添加图片', 'Add Image'),
      galleryOnly: true,
      skipCrop: true,
    });
    // Nothing is added when no photo comes back. The update works on the list as it is after the
    // upload, not as it was when the upload began, so a photo removed meanwhile stays removed.
    // With 6 photos known, a seventh is cut off.
    if (photo) setPhotos((known) => [...known, photo].slice(0, MOST_PHOTOS));
  });
  const [isSubmitting, submit] = useOneAtATime(async () => {
    const content = field.text.trim();
    // A text of nothing but spaces counts as empty. The sheet stays open with all that was filled
    // in.
    if (!content) return MvToast.show(screen, hint);
    if (order.orderItemDtos.length === 0) return nothingYet(screen);
    // All lines of the order go out with the same text, score and photos.
    const review = {
      lines: order.orderItemDtos,
      content,
      score: quality,
      showIdentity: isPublic,
      pics: photos,
    };
    try {
      await screen.container.read(mallOrderActionsProvider).submitReviews(order.orderNumber, review);
    } catch (error) {
      // An order that turns out to be reviewed already closes the sheet with true, just as a
      // success does, so the caller can go on alike. After any other error the sheet stays open
      // and keeps its input. The error is passed on in both cases.
      if (isReviewedAlready(error)) screen.close(true);
      throw error;
    }
    // The sheet may have gone while the request was under way; then there is nothing left to close
    // or to show a message on.
    if (!screen.isShown) return;
    MvToast.show(screen, pick('评价成功', 'Review submitted'), { type: 'success' });
    screen.close(true);
  });

  // The submit bar stands outside the inert scroll view, so it can show its loading state while
  // the fields are locked. With 4 photos the line under the strip offers 2 more; with 6 it is
  // empty.
  return (
    <div className={styles.review}>
      <MvScrollView className={styles.form} inert={isSubmitting}>
        <Product line={order.orderItemDtos[0] ?? null} />
        <div className={styles.text}>
          <AppEditableTextField
            controller={field}
            hintText={hint}
            hintStyle={{ color: mvColor.textTertiary }}
            minLines={6}
            maxLines={8}
            inputFormatters={limits}
          />
          <Count field={field} />
        </div>
        <MvSelectableImageStrip
          images={photos}
          maxCount={MOST_PHOTOS}
          itemSize={88}
          onAdd={() => void addPhoto()}
          onRemove={(index) => setPhotos((known) => known.toSpliced(index, 1))}
        />
        <p className={styles.room}>
          {photos.length < MOST_PHOTOS &&
            pick(`可加${MOST_PHOTOS - photos.length}张`, `Add up to ${MOST_PHOTOS - photos.length}`)}
        </p>
        <MallStarRatingRow
          label={pick('商品品质', 'Product Quality')}
          value={quality}
          onChange={rateQuality}
        />
        <MallStarRatingRow
          label={pick('物流服务', 'Logistics Service')}
          value={logistics}
          onChange={rateLogistics}
        />
        <MallStarRatingRow
          label={pick('客服服务', 'Customer Service')}
          value={service}
          onChange={rateService}
        />
        <MvTapSurface
          className={styles.public}
          role="checkbox"
          aria-checked={isPublic}
          onTap={() => setPublic(!isPublic)}
        >
          <MvSvg icon={isPublic ? AppSvgIcon.agreedTruePink : MvSvgIcon.agreedFalse} size={16} />
          {pick('公开', 'Public')}
        </MvTapSurface>
      </MvScrollView>
      <MainActBar
        label={pick('提交评价', 'Submit Review')}
        loading={isSubmitting}
        onPressed={() => void submit()}
      />
    </div>
  );
}

/**
 * Only the first line of the order is pictured, though the review is for all of them. Null, for an
 * order without lines, gives an empty picture address and no name.
 */
function Product({ line }: { line: MallOrderDetailLine | null }) {
  return (
    <div className={styles.product}>
      <MvNetImage url={line?.pic ?? ''} width={w(82)} height={w(82)} borderRadius={8} />
      <div>
        <strong>{line?.prodName}</strong>
        <span>{formatPropertiesForDisplay(line?.properties ?? '')}</span>
      </div>
    </div>
  );
}

/**
 * Listens to the controller itself, so Review needn't keep the text in its own state to have the
 * number follow the typing.
 */
function Count({ field }: { field: TextEditingController }) {
  // Never shows more than the limit: a text counted as 305 characters would read 300/300.
  const count = useTextEditing(field, ({ text }) => Math.min(characterCount(text), MOST_LETTERS));
  return (
    <span className={styles.count}>
      {count}/{MOST_LETTERS}
    </span>
  );
}

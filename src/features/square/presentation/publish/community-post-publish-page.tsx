/*
 * Lets a user write a text, add pictures and send both as one post. A picture is uploaded as soon
 * as it is picked, so the page keeps only addresses in `images`, while the text lives in its
 * controller and is read on submit. Submitting checks for content, makes sure of the community
 * login, hands both to the publish controller and closes the screen with true. The boolean of that
 * controller locks the form and shows the spinner while a post is on its way.
 */
import { useEffect, useState } from 'react';
import { afterFrame } from '@/core/async/after-frame';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { forOneUser } from '@/shared/account/for-one-user';
import { ensureCommunityLogin } from '@/shared/community/ensure-community-login';
import { MvImageUploader } from '@/shared/files/mv-image-uploader';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppEditableTextField } from '@/shared/text-field/app-editable-text-field';
import { MvButton } from '@/uikit/common/button/mv-button';
import { MvSpinner } from '@/uikit/common/progress/mv-spinner';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { FocusNode } from '@/uikit/form/input/focus-node';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { h, sp, w } from '@/uikit/foundation/design-units';
import { mvAccent } from '@/uikit/foundation/theme/mv-theme';
import { MvScrollView } from '@/uikit/layout/scroll-view/mv-scroll-view';
import styles from './community-post-publish-page.module.css';
import { ImagePickerGrid } from './image-picker-grid';
import { MOST_POST_IMAGES, tellMostPostImages } from './pick-post-images';
import { squarePostPublishControllerProvider } from './square-post-publish-controller';

/**
 * Handed to the field as its maximum; submit doesn't check the length again.
 */
const LONGEST_TEXT = 2000;

/** A post of a text and some pictures, in one step. Closes with true when it is out. */
export const CommunityPostPublishPage = forOneUser(PostForm, { isForGuests: true });

function PostForm() {
  const screen = useScreen();
  // Not the page's own state: a post still on its way from an earlier page locks this one too.
  const isPublishing = useWatch(squarePostPublishControllerProvider);
  // The initializer runs once, so the same controller stays across renders. A new one at each
  // render would lose what has been typed.
  const [text] = useState(() => new TextEditingController());
  const [focusNode] = useState(() => new FocusNode());
  const [images, setImages] = useState<readonly string[]>([]);
  // Whatever `afterFrame` returns becomes the cleanup of the effect.
  useEffect(() => afterFrame(() => focusNode.requestFocus()), [focusNode]);

  const pickImage = async () => {
    const image = await MvImageUploader.pickCropAndUpload(screen, {
      galleryOnly: true,
      skipCrop: true,
      title: pick('添加图片', 'Add Image'),
    });
    // An upload may end after the page has gone, or while another is under way. So the updater
    // works on the latest list and cuts it: with 17 pictures and two uploads running, the first
    // makes 18 and the second is dropped.
    if (image && screen.isShown) setImages((before) => [...before, image].slice(0, MOST_POST_IMAGES));
  };
  const [, submit] = useOneAtATime(async () => {
    const content = text.text.trim();
    // Blanks alone are no text, but pictures without a text are a post.
    if (!content && images.length === 0)
      return MvToast.show(screen, pick('请填写该字段', 'This field is required'));
    // Comes after the check for content, so an empty form doesn't lead to a login.
    if (!(await ensureCommunityLogin(screen))) return;
    // A failure throws out of submit here. Neither the toast nor the close is reached, and the
    // form keeps its text and pictures for another try.
    await screen.container.handle(squarePostPublishControllerProvider).publish(content, images);
    // The post is out even if the user has left meanwhile; then there is no screen left to close.
    if (!screen.isShown) return;
    MvToast.show(screen, pick('保存成功', 'Saved'), { type: 'success' });
    screen.close(true);
  });

  return (
    <MvAppScaffold
      showAppBar={false}
      backgroundColor="#fff"
      body={
        <MvScrollView className={styles.page}>
          <div className={styles.actions}>
            <MvButton
              variant="text"
              width={w(44)}
              height={h(28)}
              alignment="start"
              foregroundColor="#333"
              style={{ textStyle: { fontSize: sp(14), fontWeight: 400 } }}
              label={pick('取消', 'Cancel')}
              onPressed={() => screen.close()}
            />
            <MvButton
              width={w(48)}
              height={h(28)}
              backgroundColor="#ff61af"
              foregroundColor="#fff"
              style={{ textStyle: { fontSize: sp(12) } }}
              label={pick('发布', 'Post')}
              onPressed={isPublishing ? undefined : submit}
            />
          </div>
          <div inert={isPublishing}>
            <div className={styles.text}>
              <AppEditableTextField
                controller={text}
                focusNode={focusNode}
                hintText={pick('分享此刻的想法...', "Share what you're thinking...")}
                hintStyle={{ fontSize: sp(14), fontWeight: 400, color: '#888' }}
                minLines={2}
                maxLines={10}
                maxLength={LONGEST_TEXT}
              />
            </div>
            <ImagePickerGrid
              images={images}
              onAdd={() => (images.length < MOST_POST_IMAGES ? void pickImage() : tellMostPostImages(screen))}
              onRemove={(index) => setImages((before) => before.filter((_, at) => at !== index))}
            />
          </div>
          {isPublishing && (
            <div className={styles.progress}>
              <MvSpinner color={mvAccent} />
            </div>
          )}
        </MvScrollView>
      }
    />
  );
}

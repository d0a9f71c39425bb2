/*
 * Decides between a status page and the identity form, then sends the form. Unless the form is
 * forced, a loading indicator shows while two reviews are fetched; their combined result either
 * replaces this page with a status route or reveals the form. The form owns the text controllers
 * and both photos, and passes them down to the field group, which fills them. Submitting starts in
 * the bottom bar, which first sees to the agreement and then calls the form's own submit.
 */
import { useEffect, useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useContainer } from '@/core/state/react-binding';
import type { PageProps } from '@/router/page-route';
import { useScreen } from '@/router/use-screen';
import { forOneUser } from '@/shared/account/for-one-user';
import { showPersonalRealNameAgreementDialog } from '@/shared/agreements/agreement-dialogs';
import { agreementDocuments } from '@/shared/agreements/agreement-document';
import type { LocalFile } from '@/shared/files/local-file';
import { RealNameVerificationStatusRoute } from '@/shared/routes/certification-routes';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvLoadingIndicator } from '@/uikit/feedback/loading/mv-loading-indicator';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { certificationRepositoryProvider } from '../../data/certification-repository';
import { completeIdentity } from '../../domain/identity-form';
import { personalReview, statusPageOf } from '../../domain/review';
import { AgreeAndSubmitBar } from '../documents/agree-and-submit-bar';
import styles from './personal-real-name-verification-page.module.css';
import { RealNameFormGroup } from './real-name-form-group';

type Params = { readonly forceForm?: boolean | undefined };

/** Where people show who they are. Whoever has done so reads how it stands instead, unless they want to do it again. */
export function PersonalRealNameVerificationPage({ params: { forceForm = false } }: PageProps<Params>) {
  const screen = useScreen();
  const container = useContainer();
  // Starts as true when the form is forced, so the loading indicator is skipped from the first
  // render.
  const [showsForm, setShowsForm] = useState(forceForm);

  useEffect(() => {
    // A forced form is already showing, and a status found here would take the user away from it.
    if (forceForm) return;
    const certification = container.read(certificationRepositoryProvider);
    // Both requests run side by side, and nothing is decided until both have answered, because the
    // status is derived from the pair.
    void Promise.all([certification.getPersonalReview(), certification.getAnchorReview()]).then(
      ([personal, anchor]) => {
        if (!screen.isShown) return;
        // A review that has no page of its own gives nothing to go to, and the form is shown
        // instead.
        const status = statusPageOf(personalReview(personal, anchor));
        if (status && screen.isOnTop) screen.navigator.replace(status);
        else setShowsForm(true);
      },
    );
  }, [screen, container, forceForm]);

  return showsForm ? (
    <Form />
  ) : (
    <MvAppScaffold
      backgroundColor="#fff"
      body={
        <div className={styles.checking}>
          <MvLoadingIndicator />
        </div>
      }
    />
  );
}

/**
 * Holds everything entered on the page. The photos are state because the previews must be drawn
 * again when they change; the texts live in controllers that are read at submission.
 */
const Form = forOneUser(function RealNameForm() {
  const screen = useScreen();
  // Created once through the initializer. A new controller on each render would lose the typed
  // text, and a running recognition would write into one that is no longer displayed.
  const [name] = useState(() => new TextEditingController());
  const [number] = useState(() => new TextEditingController());
  const [portrait, setPortrait] = useState<LocalFile | null>(null);
  const [emblem, setEmblem] = useState<LocalFile | null>(null);

  const [isSubmitting, submit] = useOneAtATime(async () => {
    // Gives either a complete identity or, as a string, the message saying why it isn't one; in
    // that case the message is shown and nothing is sent.
    const identity = completeIdentity({ name: name.text, number: number.text, portrait, emblem });
    if (typeof identity === 'string') return MvToast.show(screen, identity);
    await screen.container.read(certificationRepositoryProvider).submitIdentity(identity);
    // The page may have been left during the request; then there is neither a toast nor any
    // navigation.
    if (!screen.isShown) return;
    MvToast.show(screen, pick('申请实名认证成功', 'Real name verification application submitted'), {
      type: 'success',
    });
    // Replacing is done only while this page is on top. With something else above it, the page
    // closes itself and leaves the top one alone.
    if (screen.isOnTop) screen.navigator.replace(RealNameVerificationStatusRoute.to({ status: 'submitted' }));
    else screen.close();
  });

  return (
    <MvAppScaffold
      title={pick('实名认证', 'Real-name Auth')}
      backgroundMode="twoColors"
      isLocked={isSubmitting}
      bottomBar={
        <AgreeAndSubmitBar
          document={agreementDocuments.personalRealName}
          ask={showPersonalRealNameAgreementDialog}
          label={pick('提交认证', 'Submit Verification')}
          onSubmit={submit}
        />
      }
    >
      <RealNameFormGroup
        name={name}
        number={number}
        portrait={portrait}
        emblem={emblem}
        onPortrait={setPortrait}
        onEmblem={setEmblem}
      />
      <p className={styles.note}>
        <MvSvg icon={AppSvgIcon.mineCertificationHint} size={14} color="currentColor" />
        {pick(
          '以上传图片信息为准，请仔细核对您提交的信息。',
          'Information depends on the uploaded images. Please verify before submitting.',
        )}
      </p>
    </MvAppScaffold>
  );
});

/*
 * Shows the form for an anchor's application and sends it. The texts live in two controllers and
 * the handheld photo in the page's state, while the card's photos come from a provider that
 * outlasts the page. The video is uploaded as soon as it is chosen, so only its storage path goes
 * into the application. Submitting waits for the current reviews, checks identity, photo and video
 * in that order with a message for the first gap, sends everything, and closes the page after a
 * last dialog.
 */
import { type ReactNode, useState } from 'react';
import { useOneAtATime } from '@/core/async/use-one-at-a-time';
import { pick } from '@/core/l10n/pick';
import { useContainer, useHandle, useWatch } from '@/core/state/react-binding';
import { useScreen } from '@/router/use-screen';
import { forOneUser } from '@/shared/account/for-one-user';
import { showAnchorEntryAgreementDialog } from '@/shared/agreements/agreement-dialogs';
import { agreementDocuments } from '@/shared/agreements/agreement-document';
import type { LocalFile } from '@/shared/files/local-file';
import { MvAppScaffold } from '@/shared/scaffold/mv-app-scaffold';
import { AppSvgIcon } from '@/uikit/common/image/app-svg-icon';
import { MvSvg } from '@/uikit/common/image/mv-svg';
import { MvModal } from '@/uikit/feedback/modal/mv-modal';
import { MvToast } from '@/uikit/feedback/toast/mv-toast';
import { TextEditingController } from '@/uikit/form/input/text-editing-controller';
import { certificationRepositoryProvider } from '../../data/certification-repository';
import { completeIdentity } from '../../domain/identity-form';
import { certificationCenterControllerProvider } from '../center/certification-center';
import { AgreeAndSubmitBar } from '../documents/agree-and-submit-bar';
import { useDocumentPhoto } from '../documents/use-document-photo';
import { RealNameFormGroup } from '../real-name/real-name-form-group';
import styles from './anchor-qualification-verification-page.module.css';
import { cardPhotosProvider } from './card-photos';
import { CircleIllustration } from './circle-illustration';
import { UploadVideoCard } from './upload-video-card';
import { useTalentVideo } from './use-talent-video';

/** Where somebody applies to be an anchor: who they are, unless that is known, and what they can do. */
export const AnchorQualificationVerificationPage = forOneUser(function AnchorQualification() {
  const screen = useScreen();
  const container = useContainer();
  // Made in the initialiser of useState, so that one controller lasts as long as the page; one
  // made on each render would lose the typed text.
  const [name] = useState(() => new TextEditingController());
  const [number] = useState(() => new TextEditingController());
  const [handheld, setHandheld] = useState<LocalFile | null>(null);
  // The watched value redraws the page when a photo changes; the handle next to it is there to
  // call take.
  const card = useWatch(cardPhotosProvider);
  const cardPhotos = useHandle(cardPhotosProvider);
  const talent = useTalentVideo();
  // False until the reviews have loaded, so the identity section doesn't flash up for somebody who
  // turns out to be verified. A pending or refused stage still asks for the papers.
  const needsIdentity = useWatch(
    certificationCenterControllerProvider,
    ({ data }) => data !== undefined && data.personal.stage !== 'verified',
  );
  const chooseHandheld = useDocumentPhoto({
    title: pick('点击上传人像面', 'Click to upload portrait side'),
    take: setHandheld,
  });

  // Nothing here relies on needsIdentity, which is false while the reviews are loading; the stage
  // is awaited and looked at afresh.
  const [isSubmitting, submit] = useOneAtATime(async () => {
    // Who they are may still be on its way here.
    const { personal } = await container.future(certificationCenterControllerProvider);
    // The page may have been left during the wait; then nothing is checked, said or sent.
    if (!screen.isShown) return;
    const say = (message: string) => MvToast.show(screen, message);
    // Null means there is no identity to send, a string is the message for a gap, and anything
    // else goes along with the application. The photos are read here and not taken from the last
    // render, so they are those of this moment, after the wait.
    const identity =
      personal.stage === 'verified'
        ? null
        : completeIdentity({ name: name.text, number: number.text, ...container.read(cardPhotosProvider) });
    if (typeof identity === 'string') return say(identity);
    if (!handheld) return say(pick('点击上传手持身份证(人像面)', 'Click to upload handheld ID'));
    if (!talent.video) return say(pick('点击上传才艺视频', 'Upload talent video'));
    const talentVideo = talent.video.path;
    await container
      .read(certificationRepositoryProvider)
      .submitAnchorApplication({ identity, handheld, talentVideo });
    // The application has been sent by now; having left the page only skips the dialog.
    if (!screen.isShown) return;
    const told = MvModal.showConfirm(
      screen,
      pick(
        '您已提交主播认证申请，正在审核中，请耐心等待。',
        'Your host verification has been submitted and is under review. Please wait patiently.',
      ),
      {
        title: pick('申请主播认证成功', 'Anchor auth application submitted successfully'),
        preset: 'singleAction',
        confirmText: pick('确认', 'Confirm'),
      },
    );
    // Not awaited, so submitting ends, and the page's lock with it, while the dialog is still
    // open. The page closes once the dialog's promise resolves.
    void told.then(() => screen.close());
  });

  // The identity entry is false when it isn't needed, and the filter drops it. The keys let React
  // keep the other two sections in place when the first one appears after loading.
  const sections = [
    needsIdentity && (
      <Section key="identity" title={pick('实名认证', 'Real-name Auth')} isBare>
        <RealNameFormGroup
          name={name}
          number={number}
          {...card}
          onPortrait={(photo) => cardPhotos.take('portrait', photo)}
          onEmblem={(photo) => cardPhotos.take('emblem', photo)}
        />
      </Section>
    ),
    <Section
      key="handheld"
      title={pick('身份资质核验', 'ID verification')}
      hint={pick('请提交手持本人身份证半身正面照片', 'Upload a half-body front photo holding your ID')}
      checks={[
        pick('身份证正面信息完整，无反光遮挡', 'ID information is complete with no glare or obstruction'),
        pick('人像清晰，确认本人才持有', 'Face is clear and held by yourself'),
        pick('背景简洁，光线充足不抖动', 'Clean background, good lighting, no shaking'),
      ]}
    >
      <CircleIllustration photo={handheld} onTap={() => void chooseHandheld()} />
    </Section>,
    <Section
      key="talent"
      title={pick('才艺展示视频', 'Talent video')}
      hint={pick('请上传一段30秒内的才艺表演视频', 'Upload a talent performance video within 30 seconds')}
      checks={[
        pick('视频时长不超过30秒', 'Video length is within 30 seconds'),
        pick('内容积极向上，画面清晰', 'Positive content and clear visuals'),
        pick('无平台违规内容', 'No prohibited content'),
      ]}
    >
      <UploadVideoCard video={talent.video} progress={talent.progress} onTap={() => void talent.choose()} />
    </Section>,
  ].filter(Boolean);

  // isWaiting is set while a video is on its way, because talent.video is then still null or the
  // one stored before, and an application sent now would go without the new one.
  return (
    <MvAppScaffold
      title={pick('主播资质认证', 'Anchor qualification')}
      backgroundMode="twoColors"
      isLocked={isSubmitting}
      bottomBar={
        <AgreeAndSubmitBar
          document={agreementDocuments.anchorEntry}
          ask={showAnchorEntryAgreementDialog}
          label={pick('提交审核', 'Submit')}
          isWaiting={talent.progress !== null}
          onSubmit={submit}
        />
      }
    >
      <ol className={styles.sections}>{sections}</ol>
    </MvAppScaffold>
  );
});

interface SectionProps {
  readonly title: string;
  readonly hint?: string;
  /**
   * Numbered from 1 in the order given. The texts serve as React keys as well, so no two in a
   * section may be the same.
   */
  readonly checks?: readonly string[];
  /** What is in it is a card already. */
  readonly isBare?: boolean;
  readonly children: ReactNode;
}

/** One of the things to show. They count themselves. */
function Section({ title, hint, checks = [], isBare = false, children }: SectionProps) {
  return (
    <li className={isBare ? styles.bare : styles.card}>
      <h2 className={styles.title}>{title}</h2>
      {hint && <p className={styles.hint}>{hint}</p>}
      {children}
      {checks.length > 0 && (
        <div className={styles.checks}>
          <strong>
            {pick('为保证验证顺利通过，请确保：', 'To ensure verification passes, please make sure:')}
          </strong>
          {checks.map((check, at) => (
            <div key={check} className={styles.check}>
              <span>{pick(`${at + 1}、${check}`, `${at + 1}. ${check}`)}</span>
              <MvSvg icon={AppSvgIcon.mineCertificationSelected} size={14} />
            </div>
          ))}
        </div>
      )}
    </li>
  );
}

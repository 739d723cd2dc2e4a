import { ArrowLeft, ArrowRight, Camera, SendHorizontal, X } from 'lucide-react';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Link } from 'react-router';
import { useAppStore } from '#/data/store/store.ts';
import { Avatar } from '#/shell/kit/Avatar.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { FileInput } from '#/shell/kit/FileInput.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { useAnswerInView } from '#/shell/kit/useAnswerInView.ts';
import { WithoutFriends } from '../../friends/WithoutFriends.tsx';
import { useMyIdentity } from '../../profile/useMyIdentity.ts';
import type { FeedPost } from '../feedPosts.ts';
import { AudienceChoice } from './AudienceChoice.tsx';
import { AttachStudyRow, CaptionField, PhotoField, SubjectChoice } from './PostFields.tsx';
import {
  type PostDraft,
  type PostDraftInput,
  usePostDraft,
  useTodaysStudy,
} from './usePostDraft.ts';

interface PostComposerProps {
  open: boolean;
  setOpen: (open: boolean) => void;
  posts: FeedPost[];
  onCreated: (post: FeedPost) => void;
}

/** A one-line prompt above the feed that opens into the form for a new post. */
export function PostComposer({ open, setOpen, posts, onCreated }: PostComposerProps) {
  const study = useTodaysStudy();
  const [attachChoice, setAttachChoice] = useState<boolean>();
  const isAttached = attachChoice ?? study.minutes > 0;
  const [photo, setPhoto] = useState<File | null>(null);
  const [hasPosted, setHasPosted] = useState(false);
  const chooser = useRef<HTMLInputElement>(null);
  const choosePhoto = () => chooser.current?.click();

  function takePhoto([file]: File[]) {
    setPhoto(file);
    setOpen(true);
  }

  function close() {
    setPhoto(null);
    setOpen(false);
  }

  function finish(post: FeedPost) {
    onCreated(post);
    setHasPosted(true);
    close();
  }

  return (
    <>
      {open ? (
        <PostForm
          photo={photo}
          study={isAttached ? study : null}
          posts={posts}
          photoField={
            <PhotoField photo={photo} onChoose={choosePhoto} onRemove={() => setPhoto(null)} />
          }
          studyField={<AttachStudyRow {...study} on={isAttached} onChange={setAttachChoice} />}
          onCreated={finish}
          onClose={close}
        />
      ) : (
        <Prompt hasPosted={hasPosted} onOpen={() => setOpen(true)} onChoosePhoto={choosePhoto} />
      )}
      <FileInput ref={chooser} accept="image/*" onPick={takePhoto} />
    </>
  );
}

interface PromptProps {
  /** After a new post, the prompt scrolls into view, with the post below it. */
  hasPosted: boolean;
  onOpen: () => void;
  onChoosePhoto: () => void;
}

function Prompt({ hasPosted, onOpen, onChoosePhoto }: PromptProps) {
  const opener = useAnswerInView<HTMLButtonElement>(hasPosted);
  return (
    <Card className="flex items-center gap-2 px-3 py-2.5">
      <MyProfileLink />
      <button
        ref={opener}
        type="button"
        className="min-h-11 grow hyphens-auto wrap-anywhere rounded-[22px] bg-well px-3.5 py-1.5 font-medium text-muted max-[389px]:text-sm"
        onClick={onOpen}
      >
        Teile deinen Lernfortschritt …
      </button>
      <Button
        variant="soft"
        className="rounded-full"
        icon={<Camera />}
        aria-label="Foto posten"
        onClick={onChoosePhoto}
      />
    </Card>
  );
}

interface PostFormProps extends PostDraftInput {
  photoField: ReactNode;
  studyField: ReactNode;
  onClose: () => void;
}

function PostForm({ photoField, studyField, onClose, ...input }: PostFormProps) {
  const hasFriends = useAppStore((state) => state.friends.length > 0);
  const [step, setStep] = useState<'compose' | 'audience'>('compose');
  const draft = usePostDraft(input);
  const { audience } = draft;
  // Scrolls to the title of the second step: on a phone, the button that opens it is far down.
  const audienceTitle = useAnswerInView<HTMLHeadingElement>();
  const failure = draft.posting.error && <Notice>{draft.posting.error}</Notice>;
  const closeButton = <Button icon={<X />} aria-label="Schließen" onClick={onClose} />;
  useEffect(() => {
    const { friendsFailed, loadFriends } = useAppStore.getState();
    if (friendsFailed) void loadFriends();
  }, []);

  if (step === 'audience') {
    return (
      <Card className="grid grid-cols-1 gap-3">
        <div className="flex items-center gap-3">
          <Button
            icon={<ArrowLeft />}
            aria-label="Zurück zum Beitrag"
            onClick={() => setStep('compose')}
          />
          <h2 ref={audienceTitle} className="head grow text-lg">
            Wer darf das sehen?
          </h2>
          {closeButton}
        </div>
        <AudienceChoice audience={audience} onChange={draft.setAudience} />
        {failure}
        <div className="flex items-center gap-3">
          <p className="small grow" role="status">
            {audience.length === 0 ? 'Nur du siehst diesen Post' : `${audience.length} ausgewählt`}
          </p>
          <PostButton draft={draft} />
        </div>
      </Card>
    );
  }

  return (
    <Card className="grid grid-cols-1 gap-3">
      <div className="flex items-center justify-between gap-3">
        <MyProfileLink withName />
        {closeButton}
      </div>
      <CaptionField value={draft.caption} onChange={draft.setCaption} />
      {photoField}
      <SubjectChoice chosen={draft.subject} onChange={draft.setSubject} />
      {studyField}
      {failure}
      {hasFriends ? (
        <Button variant="primary" disabled={draft.isEmpty} onClick={() => setStep('audience')}>
          Weiter · Sichtbarkeit
          <ArrowRight />
        </Button>
      ) : (
        <WithoutFriends>
          <PostButton draft={draft} />
        </WithoutFriends>
      )}
    </Card>
  );
}

function PostButton({ draft: { posting, isEmpty } }: { draft: PostDraft }) {
  return (
    <Button
      variant="primary"
      icon={<SendHorizontal />}
      busy={posting.busy}
      disabled={isEmpty}
      onClick={() => posting.run()}
    >
      {posting.busy ? 'Wird gepostet …' : 'Posten'}
    </Button>
  );
}

function MyProfileLink({ withName = false }: { withName?: boolean }) {
  const { name, avatarUrl } = useMyIdentity();
  return (
    <Link
      className="flex min-h-11 min-w-[40px] items-center gap-3 rounded-full"
      to="/profil"
      title="Zu deinem Profil"
      aria-label={withName ? undefined : 'Zu deinem Profil'}
    >
      <Avatar name={name} avatarUrl={avatarUrl} />
      {withName && <b className="title">{name}</b>}
    </Link>
  );
}

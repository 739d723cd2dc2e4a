import { CircleCheck, Flame } from 'lucide-react';
import { useNavigate } from 'react-router';
import { countOf } from '#/data/base/german.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Tile } from '#/shell/kit/Tile.tsx';
import { SessionConfetti } from './SessionConfetti.tsx';
import { useSavedSession } from './useSavedSession.ts';

export function FocusResultDialog({ targetTitle }: { targetTitle: string }) {
  const [saved, dismiss] = useSavedSession();
  const navigate = useNavigate();
  const isStreak = saved?.streakExtended;

  function openHub() {
    dismiss();
    navigate('/lernen');
  }

  return (
    <>
      <ModalDialog
        open={saved !== null}
        onClose={dismiss}
        opensItself
        title={isStreak ? 'Streak verlängert!' : 'Session gespeichert'}
        maxWidth="28rem"
        headerBadge={
          <Tile soft tone={isStreak ? 'var(--hue-orange)' : 'var(--hue-emerald)'}>
            {isStreak ? <Flame /> : <CircleCheck />}
          </Tile>
        }
        footer={
          <>
            <Button onClick={dismiss}>Weiter hier</Button>
            <Button variant="primary" onClick={openHub}>
              Zur Übersicht
            </Button>
          </>
        }
      >
        <p>
          {countOf(saved?.minutes ?? 0, 'Minute', 'Minuten')} fokussiert gelernt –{' '}
          <b>{targetTitle}</b>.
        </p>
      </ModalDialog>
      <SessionConfetti saved={saved} />
    </>
  );
}

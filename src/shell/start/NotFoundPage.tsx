import { ArrowLeft, MapPinOff } from 'lucide-react';
import { Link, useNavigate } from 'react-router';
import { Button } from '../kit/Button.tsx';
import { FullScreenCard } from '../kit/FullScreenCard.tsx';

export function NotFoundPage() {
  const navigate = useNavigate();
  return (
    <FullScreenCard
      icon={<MapPinOff aria-hidden="true" />}
      number="404"
      title="Diese Seite gibt es nicht"
      text="Vielleicht hat sich ein Tippfehler in die Adresse geschlichen – oder die Seite ist umgezogen."
      actions={
        <>
          <Link className="btn primary" to="/">
            Zur Startseite
          </Link>
          <Button icon={<ArrowLeft aria-hidden="true" />} onClick={() => navigate(-1)}>
            Zurück
          </Button>
        </>
      }
    />
  );
}

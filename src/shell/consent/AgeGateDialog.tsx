import { Cake } from 'lucide-react';
import { Button } from '../kit/Button.tsx';
import { type DialogProps, ModalDialog } from '../kit/ModalDialog.tsx';
import { BirthDateForm } from './BirthDateForm.tsx';

/** Asks a signed-in pupil for the birth date when the backend does not know it. */
export function AgeGateDialog({ open, onClose }: DialogProps) {
  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      eyebrow="Einmal kurz"
      eyebrowIcon={<Cake aria-hidden="true" />}
      title="Wie alt bist du?"
      footer={<Button onClick={onClose}>Später</Button>}
    >
      <div className="grid gap-4">
        <p>
          Unter 16 brauchen Freunde, Teilen und KI die Zustimmung deiner Eltern, und die KI ist erst
          ab 13 erlaubt. Dafür müssen wir dein Alter kennen. Planer, Noten und Stundenplan
          funktionieren immer.
        </p>
        <BirthDateForm onSaved={onClose} />
      </div>
    </ModalDialog>
  );
}

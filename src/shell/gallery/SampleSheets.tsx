/*
 * Provides three sample sheets and a delete question for the dialog section. The caller owns the
 * open state: a sheet receives open and asks to be closed through onClose. Form and detail both
 * delete through deleteSample and pass onClose along, so they close only after a confirmed
 * question. No entry is saved or removed.
 */
import { BookOpen, CalendarDays, Medal, Scale } from 'lucide-react';
import { useState } from 'react';
import { AccountFields } from '../kit/AccountFields.tsx';
import { askToDelete } from '../kit/askToConfirm.tsx';
import { Button } from '../kit/Button.tsx';
import { ChipRow } from '../kit/ChipRow.tsx';
import { FormField } from '../kit/FormField.tsx';
import { MetaTile, MetaTiles } from '../kit/MetaTile.tsx';
import { type DialogProps, ModalDialog } from '../kit/ModalDialog.tsx';
import { SaveFailure } from '../kit/SaveFailure.tsx';
import { SheetHeaderBand } from '../kit/SheetHeaderBand.tsx';
import { SheetSection } from '../kit/SheetSection.tsx';
import { TextField } from '../kit/TextField.tsx';
import { SubjectTile } from '../kit/Tile.tsx';
import { SUBJECTS } from './Section.tsx';

/**
 * The label doubles as the id, so labels must be unique. Built outside the component, the list is
 * not rebuilt on each render.
 */
const KINDS = ['Hausaufgabe', 'Termin', 'Projekt', 'Test', 'Schulaufgabe', 'Todo'].map((label) => ({
  id: label,
  label,
}));

/** Saving fails, to show how a notice comes into view. */
export function SampleForm({ open, onClose }: DialogProps) {
  // The state lives outside ModalDialog, and DialogSection keeps this component mounted while it
  // is closed. Typed text, the chosen kind and the attempt count therefore survive closing and
  // reopening.
  const [title, setTitle] = useState('Buch Seite 88/2');
  const [kind, setKind] = useState(KINDS[0].id);
  // Counts presses of save; 0 means no failure yet. It is also the key of SaveFailure, so going
  // from 1 to 2 mounts a new notice, and a second failure comes into view like the first.
  const [attempt, setAttempt] = useState(0);
  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      title="Aufgabe bearbeiten"
      eyebrow="Deutsch"
      eyebrowIcon={<BookOpen />}
      headerBadge={<SubjectTile subject={SUBJECTS[1]} />}
      onSave={() => setAttempt(attempt + 1)}
      saveDisabled={title === ''}
      onDelete={() => deleteSample(onClose)}
    >
      <TextField label="Titel" data-autofocus="" value={title} onChange={setTitle} />
      <FormField label="Art">
        <ChipRow items={KINDS} value={kind} onChange={setKind} />
      </FormField>
      <FormField label="Notizen (optional)">
        <textarea className="input" rows={24} placeholder="z. B. nur die geraden Nummern" />
      </FormField>
      {attempt > 0 && <SaveFailure key={attempt} error="Das hat nicht geklappt." />}
    </ModalDialog>
  );
}

/**
 * Passes its own headerBand and a dialogLabel in place of the title that the other sheets use.
 * onEdit is separate from onClose, because the caller swaps this sheet for the form.
 */
export function SampleDetail({ open, onClose, onEdit }: DialogProps & { onEdit: () => void }) {
  // The date chip and the footer button both just close the sheet.
  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      dialogLabel="Erörterung"
      headerBand={
        <SheetHeaderBand
          tone={SUBJECTS[1].color}
          icon={<BookOpen />}
          eyebrow="Schulaufgabe"
          title="Erörterung"
          chips={[
            { label: 'in 3 Tagen', color: 'var(--hue-orange)' },
            { icon: <CalendarDays />, label: 'Freitag, 8. Mai', onClick: onClose },
          ]}
          onEdit={onEdit}
          onClose={onClose}
        />
      }
      onDelete={() => deleteSample(onClose)}
      footer={
        <Button variant="primary" onClick={onClose}>
          Lernen starten
        </Button>
      }
    >
      <MetaTiles>
        <MetaTile icon={<Scale />} label="Gewichtung">
          ×2
        </MetaTile>
        <MetaTile icon={<Medal />} label="Leistungsart">
          Große Leistung
        </MetaTile>
      </MetaTiles>
      <SheetSection title="Themen" count={2}>
        <p>Argumente gliedern, Zitate belegen</p>
      </SheetSection>
    </ModalDialog>
  );
}

/**
 * Keeps email and password in local state and hands them to AccountFields only. No sign-in is
 * attempted, and no save handler is passed.
 */
export function SampleSignIn({ open, onClose }: DialogProps) {
  const [email, setEmail] = useState('');
  const [password, setPassword] = useState('');
  return (
    <ModalDialog open={open} onClose={onClose} title="Anmelden">
      <AccountFields
        isNew={false}
        email={email}
        password={password}
        onEmail={setEmail}
        onPassword={setPassword}
      />
    </ModalDialog>
  );
}

export async function deleteSample(onDeleted?: () => void): Promise<void> {
  // Waits for the answer and calls onDeleted only after a yes; a no leaves the sheet open. Without
  // a callback, as in DialogSection, a yes has no further effect.
  if (await askToDelete('Eintrag löschen?', 'Du kannst das rückgängig machen.')) onDeleted?.();
}

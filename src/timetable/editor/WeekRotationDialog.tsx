import { useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import { lessonCount } from '#/data/calendar/lessonCount.ts';
import { useAppStore } from '#/data/store/store.ts';
import { ChoiceTile } from '#/grades/subjectEditor/ChoiceTile.tsx';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { SaveFailure } from '#/shell/kit/SaveFailure.tsx';
import { WeekRotationManager } from './WeekRotationManager.tsx';

interface WeekRotationDialogProps extends DialogProps {
  /** A new week is offered as a copy of this one. */
  shownWeekId: string | null;
}

/** Switches rotation weeks on and edits them; every change is stored at once. */
export function WeekRotationDialog({ open, onClose, shownWeekId }: WeekRotationDialogProps) {
  const rotation = useAppStore((state) => state.settings?.weekRotation);
  return (
    <ModalDialog
      open={open}
      onClose={onClose}
      title={rotation ? 'Wochen im Stundenplan' : 'A-/B-Wochen einschalten'}
      // Without rotation weeks, a button "Fertig" would seem to switch them on.
      onSave={rotation && onClose}
      saveLabel="Fertig"
      maxWidth={rotation && '54rem'}
    >
      {rotation ? (
        <WeekRotationManager rotation={rotation} shownWeekId={shownWeekId} />
      ) : (
        <EnableWeekRotationPanel />
      )}
    </ModalDialog>
  );
}

function EnableWeekRotationPanel() {
  const count = useAppStore((state) => lessonCount(state.lessons));
  const [mode, setMode] = useState<'copy' | 'empty'>('copy');
  const enabling = useAction(() => useAppStore.getState().enableWeekRotation(mode));

  return (
    <>
      <p>
        Wechselt dein Stundenplan wöchentlich, legst du hier mehrere Wochen an – z.&nbsp;B. eine{' '}
        <b>A-Woche</b> und eine <b>B-Woche</b>. Die App zeigt dann immer die Woche, die gerade dran
        ist. Weitere Wochen (C, D&nbsp;…) kannst du jederzeit ergänzen.
      </p>
      <FormField label="Womit soll Woche B starten?">
        <div className="grid gap-2">
          <ChoiceTile
            active={mode === 'copy'}
            onClick={() => setMode('copy')}
            title="Kopie deines jetzigen Plans"
            sub={
              count > 0
                ? `Deine ${countOf(count, 'Stunde kommt', 'Stunden kommen')} in beide Wochen – du änderst danach nur, was anders ist.`
                : 'Dein Plan ist noch leer, beide Wochen starten also leer.'
            }
          />
          <ChoiceTile
            active={mode === 'empty'}
            onClick={() => setMode('empty')}
            title="Leer starten"
            sub="Woche A behält deinen jetzigen Plan, Woche B fängt bei null an."
          />
        </div>
      </FormField>
      <SaveFailure error={enabling.error} />
      <Button variant="primary" wide busy={enabling.busy} onClick={enabling.run}>
        Wochen einschalten
      </Button>
    </>
  );
}

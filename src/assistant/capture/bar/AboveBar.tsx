import { useCallback } from 'react';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SaveFailure } from '#/shell/kit/SaveFailure.tsx';
import { HelpHint } from '../../help/HelpHint.tsx';
import { useHelpHint } from '../../help/useHelpHint.ts';
import type { Doubt, QuickEntryDraft } from '../../quickEntry/draft.ts';
import { ChipOptionRow } from '../chips/ChipOptionRow.tsx';
import { chosenOption } from '../chips/chipOptions.ts';
import { useChipOptions } from '../chips/useChipOptions.ts';
import { pickerRow } from '../line/captureLine.ts';
import { SavedToast } from '../saving/SavedToast.tsx';
import type { CaptureBar } from './useCaptureBar.ts';

/** Why a line is not stored, and what to do. */
const REFUSALS: Record<Doubt, { title: string; advice: string }> = {
  'several-entries': {
    title: 'Das sind mehrere Einträge.',
    advice: 'Schreib sie bitte einzeln, damit keiner verloren geht.',
  },
  'unclear-day': {
    title: 'Der Tag ist unklar.',
    advice: 'Schreib bitte das genaue Datum, zum Beispiel „12.10.“.',
  },
  'unclear-lessons': {
    title: 'Welche Stunden sind gemeint?',
    advice:
      'Schreib zum Beispiel „1. und 2. Stunde“. Für den ganzen Tag tippe auf „Fehlzeit“ und speichere noch einmal.',
  },
  unclear: {
    title: 'Was ist gemeint?',
    advice: 'Tippe auf die Art des Eintrags und speichere noch einmal.',
  },
};

/** The choices for the draft, the reason why it was not saved, or the toast of the saved entry. */
export function AboveBar({ bar }: { bar: CaptureBar }) {
  const { control, feedback, saveError, refusal, inputRef } = bar;
  const { toast } = feedback;
  const hasHelpHint = useHelpHint(({ isShown }) => isShown);
  return (
    <div className="capture-above">
      {hasHelpHint && (
        <div className="capture-panel self-stretch">
          <HelpHint focusLine={() => inputRef.current?.focus()} />
        </div>
      )}
      {saveError && (
        <div className="capture-panel self-stretch">
          <SaveFailure error={saveError} />
        </div>
      )}
      {refusal && (
        <div className="capture-panel self-stretch" role="alert">
          <Notice kind="warning" title={REFUSALS[refusal].title}>
            {REFUSALS[refusal].advice}
          </Notice>
        </div>
      )}
      {control.draft && <SlotPicker key={control.line.picker} bar={bar} draft={control.draft} />}
      {!control.draft && toast && (
        <SavedToast
          entry={toast}
          onChange={(entry) => feedback.changeToast(toast, entry)}
          onHide={(hadFocus) => {
            feedback.hideToast();
            if (hadFocus) inputRef.current?.focus();
          }}
        />
      )}
    </div>
  );
}

/** The choices for the tapped chip. While none is open, the kinds of entry are one tap away. */
function SlotPicker({ bar, draft }: { bar: CaptureBar; draft: QuickEntryDraft }) {
  const { control, context, inputRef } = bar;
  const { line, pick } = control;
  const slot = line.picker ?? 'kind';
  const options = useChipOptions(slot, context, {
    mode: 'create',
    subjectId: draft.subjectId,
    firstDay: draft.date,
  });

  const pickAndType = useCallback(
    (optionId: string) => {
      pick(optionId);
      inputRef.current?.focus();
    },
    [pick, inputRef],
  );

  return (
    <ChipOptionRow
      {...pickerRow(line, options)}
      label={line.picker ? 'Auswahl' : 'Art des Eintrags'}
      value={chosenOption(slot, draft)}
      onPick={pickAndType}
    />
  );
}

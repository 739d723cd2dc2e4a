import { TextAreaField } from '#/shell/kit/TextField.tsx';
import { PhotoPicker, type PhotoPickerProps } from '#/shell/photos/PhotoPicker.tsx';
import type { TimetableRecognition } from './useTimetableRecognition.ts';

const NOTE_MAX = 500;

interface TimetableFilePickerProps extends PhotoPickerProps {
  picked: TimetableRecognition['picked'];
  noteLabel: string;
}

/** The photos of a timetable, and the pupil's note to the AI about them. */
export function TimetableFilePicker({ noteLabel, ...picker }: TimetableFilePickerProps) {
  const { picked } = picker;
  return (
    <div className="flex flex-col gap-4">
      <PhotoPicker {...picker} />
      {picked.items.length > 0 && (
        <TextAreaField
          label={noteLabel}
          className="min-h-20 py-3"
          placeholder="z. B. „Die 1. Stunde beginnt um 7:55“ oder „Ich habe Latein, nicht Französisch“"
          maxLength={NOTE_MAX}
          value={picked.note}
          onChange={picked.setNote}
        />
      )}
    </div>
  );
}

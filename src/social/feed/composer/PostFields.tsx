import { ImagePlus, Timer, X } from 'lucide-react';
import { useEffect, useState } from 'react';
import { countOf } from '#/data/base/german.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { FormField } from '#/shell/kit/FormField.tsx';
import { SubjectChip } from '#/shell/kit/SubjectChip.tsx';
import { SwitchButton } from '#/shell/kit/SwitchButton.tsx';
import { formatStudyMinutes } from '../feedTexts.ts';
import type { TodaysStudy } from './usePostDraft.ts';

export function CaptionField(props: { value: string; onChange: (caption: string) => void }) {
  return (
    <textarea
      className="input resize-none"
      rows={2}
      // biome-ignore lint/a11y/noAutofocus: the pupil has just opened the form to write
      autoFocus
      aria-label="Dein Beitrag"
      placeholder="Was lernst du gerade? Wie läuft's?"
      value={props.value}
      onChange={({ target }) => props.onChange(target.value)}
    />
  );
}

interface PhotoFieldProps {
  photo: File | null;
  onChoose: () => void;
  onRemove: () => void;
}

export function PhotoField({ photo, onChoose, onRemove }: PhotoFieldProps) {
  if (photo) return <PhotoPreview photo={photo} onRemove={onRemove} />;
  return (
    <button
      type="button"
      className="flex min-h-14 items-center justify-center gap-2 rounded-control border-2 border-control border-dashed font-semibold text-second text-sm hover:bg-well"
      onClick={onChoose}
    >
      <ImagePlus className="size-5" />
      Lern-Foto hinzufügen (optional)
    </button>
  );
}

export function SubjectChoice(props: {
  chosen: string | null;
  onChange: (name: string | null) => void;
}) {
  const { chosen, onChange } = props;
  const subjects = useAppStore((state) => state.subjects);
  return (
    <FormField label="Fach (optional)">
      <div className="flex flex-wrap gap-x-1.5">
        {subjects.length === 0 && <p className="small">Du hast noch keine Fächer angelegt.</p>}
        {subjects.map(({ id, name, color, icon }) => (
          <button
            key={id}
            type="button"
            className={classNames(
              'flex max-w-full rounded-full py-1.5',
              chosen !== null && name !== chosen && 'opacity-55',
            )}
            aria-pressed={name === chosen}
            onClick={() => onChange(name === chosen ? null : name)}
          >
            <SubjectChip name={name} color={color} icon={icon} solid={name === chosen} />
          </button>
        ))}
      </div>
    </FormField>
  );
}

export function AttachStudyRow(
  props: TodaysStudy & { on: boolean; onChange: (on: boolean) => void },
) {
  const { minutes, streak, on, onChange } = props;
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the switch is the control
    <label
      className={classNames(
        'row cursor-pointer rounded-control px-3',
        on ? 'bg-accent-soft' : 'bg-well',
      )}
    >
      <Timer className="size-5 shrink-0 text-accent-text" />
      <span className="grow">
        <b>Lernsession anhängen</b>
        <small>
          Heute {formatStudyMinutes(minutes)}
          {streak > 0 && ` · ${countOf(streak, 'Tag', 'Tage')} Streak 🔥`}
        </small>
      </span>
      <SwitchButton on={on} onChange={onChange} label="Lernsession anhängen" />
    </label>
  );
}

function PhotoPreview({ photo, onRemove }: { photo: File; onRemove: () => void }) {
  const [url, setUrl] = useState<string>();
  useEffect(() => {
    const preview = URL.createObjectURL(photo);
    setUrl(preview);
    return () => URL.revokeObjectURL(preview);
  }, [photo]);

  return (
    <div className="relative min-h-16 overflow-hidden rounded-control bg-well">
      <img className="max-h-105 w-full object-contain" src={url} alt="Dein Foto" />
      <Button
        size="sm"
        className="absolute top-2 right-2 rounded-full bg-black/70 text-white"
        icon={<X />}
        aria-label="Foto entfernen"
        onClick={onRemove}
      />
    </div>
  );
}

import {
  BookMarked,
  CalendarPlus,
  Camera,
  GraduationCap,
  type LucideIcon,
  NotebookPen,
  PenLine,
  Thermometer,
} from 'lucide-react';
import { useEffect, useState } from 'react';
import { readStored, writeStored } from '#/data/device/deviceStorage.ts';
import { ABSENCE_COLOR } from '../saving/useSaveAbsence.ts';
import {
  type CaptureActionId,
  MORE_ACTION_IDS,
  parsePinnedCaptureActions,
} from './captureActions.ts';

const PINNED_ACTIONS_KEY = 'merkheft.quickCapture.pinnedActions.v2';
const THEME_COLOR = 'var(--theme-primary)';
export const NEUTRAL_ACTION_COLOR = '#94a3b8';

export interface CaptureActionProps {
  onNote: () => void;
  onTask: () => void;
  onTermin: () => void;
  onFach: () => void;
  onAbsence: () => void;
  /** Opens the handwriting sheet; absent while the sheet is not available. */
  onKritzeln?: () => void;
  /** Opens the photo sheet with recognition on the device; used instead of `onKiErfassen`. */
  onFotoErfassen?: () => void;
  /** Opens the photo sheet with recognition in the cloud. */
  onKiErfassen?: () => void;
}

export interface CaptureAction {
  id: CaptureActionId;
  label: string;
  icon: LucideIcon;
  color: string;
  run: () => void;
}

/** The available actions of the pinned row and of the "more" menu. */
export function useCaptureActions(props: CaptureActionProps) {
  const [pinnedIds] = useState(() => parsePinnedCaptureActions(readStored(PINNED_ACTIONS_KEY)));
  useEffect(() => {
    writeStored(PINNED_ACTIONS_KEY, JSON.stringify(pinnedIds));
  }, [pinnedIds]);

  const actions = {
    grade: { label: 'Note', icon: GraduationCap, color: '#10b981', run: props.onNote },
    task: { label: 'Aufgabe', icon: NotebookPen, color: THEME_COLOR, run: props.onTask },
    term: { label: 'Termin', icon: CalendarPlus, color: '#0ea5e9', run: props.onTermin },
    absence: { label: 'Fehlzeit', icon: Thermometer, color: ABSENCE_COLOR, run: props.onAbsence },
    subject: { label: 'Fach', icon: BookMarked, color: NEUTRAL_ACTION_COLOR, run: props.onFach },
    scribble: { label: 'Kritzeln', icon: PenLine, color: THEME_COLOR, run: props.onKritzeln },
    photo: {
      label: props.onFotoErfassen ? 'Foto erkennen' : 'Mit KI erfassen',
      icon: Camera,
      color: THEME_COLOR,
      run: props.onFotoErfassen ?? props.onKiErfassen,
    },
  };
  const available = (ids: CaptureActionId[]): CaptureAction[] =>
    ids.flatMap((id) => {
      const { run, ...look } = actions[id];
      return run ? { id, run, ...look } : [];
    });
  return { pinned: available(pinnedIds), more: available(MORE_ACTION_IDS) };
}

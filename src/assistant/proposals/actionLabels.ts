import type { AssistantAction } from './action.ts';

interface ActionCardLabels {
  head: string;
  /** The label of the button that confirms. */
  run: string;
  done: string;
  icon: 'create' | 'edit' | 'delete' | 'study' | 'open' | 'undo';
  danger?: boolean;
}

const EDIT: ActionCardLabels = {
  head: 'Ändern',
  run: 'Speichern',
  done: 'Gespeichert',
  icon: 'edit',
};
const DELETE: ActionCardLabels = {
  head: 'Löschen',
  run: 'Löschen',
  done: 'Gelöscht',
  icon: 'delete',
  danger: true,
};

export const ACTION_CARD_LABELS: Record<AssistantAction['type'], ActionCardLabels> = {
  create_task: { head: 'Neu eintragen', run: 'Eintragen', done: 'Eingetragen', icon: 'create' },
  create_test: { head: 'Prüfung vormerken', run: 'Vormerken', done: 'Vorgemerkt', icon: 'create' },
  edit_task: EDIT,
  edit_grade: EDIT,
  delete_task: DELETE,
  delete_grade: DELETE,
  create_deck: {
    head: 'Neuer Kasten',
    run: 'Anlegen',
    done: 'Kasten angelegt',
    icon: 'create',
  },
  edit_subject: { ...EDIT, head: 'Fach ändern' },
  learn: { head: 'Lernsession', run: 'Starten', done: 'Gestartet', icon: 'study' },
  open: { head: 'Seite', run: 'Öffnen', done: 'Geöffnet', icon: 'open' },
  undo: { head: 'Rückgängig', run: 'Rückgängig machen', done: 'Zurückgenommen', icon: 'undo' },
};

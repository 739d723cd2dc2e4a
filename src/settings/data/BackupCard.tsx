import { Archive, ChevronDown } from 'lucide-react';
import { useId, useRef, useState } from 'react';
import type { Fields } from '#/data/base/isRecord.ts';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { askToConfirm } from '#/shell/kit/askToConfirm.tsx';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { FileInput } from '#/shell/kit/FileInput.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SettingsRow } from '#/shell/kit/SettingsRow.tsx';
import { parseBackup, sampleBackup } from '../backup/backupFile.ts';
import {
  collectBackup,
  countReplaced,
  downloadBackupFile,
  importBackup,
} from '../backup/backupService.ts';
import { DataNotice } from './DataNotice.tsx';
import { type DataMessage, importMessage, replacementText } from './dataTexts.ts';
import { useReplaceData } from './useReplaceData.ts';

const COPIED: DataMessage = { kind: 'success', text: 'Beispiel-Schema in Zwischenablage kopiert.' };
const NOT_EXPORTED: DataMessage = {
  kind: 'error',
  text: 'Dein Planer wurde nicht gesichert. Versuch es noch einmal.',
};
const COPIED_MESSAGE_MS = 3000;

/** Lets the pupil save the planner in a file and restore it from a file. */
export function BackupCard() {
  const [isOpen, setIsOpen] = useState(false);
  const restoreId = useId();
  const exporting = useAction(async () => downloadBackupFile(await collectBackup()));
  return (
    <Card>
      <SectionHeader icon={<Archive />} title="Sicherungen & Export" />
      <SettingsRow
        inline
        label="Komplett-Export"
        hint="Alle Schuljahre, Fächer, Noten, Aufgaben, Karteikarten, Lernzeiten & Stundenplan als Datei sichern. Fotos sind nicht dabei."
      >
        <Button size="sm" variant="soft" onClick={exporting.run}>
          Exportieren
        </Button>
      </SettingsRow>
      {exporting.error && <DataNotice {...NOT_EXPORTED} />}
      <Button
        variant="text"
        size="sm"
        className="fold-btn"
        aria-expanded={isOpen}
        aria-controls={restoreId}
        onClick={() => setIsOpen(!isOpen)}
      >
        Erweiterte Wiederherstellung
        <ChevronDown aria-hidden="true" />
      </Button>
      {/* Hidden instead of unmounted, so that a running import can still show its result. */}
      <div id={restoreId} hidden={!isOpen}>
        <Restore />
      </div>
    </Card>
  );
}

function Restore() {
  const [message, setMessage] = useState<DataMessage | null>(null);
  const [isImporting, setIsImporting] = useState(false);
  const replaceData = useReplaceData(setMessage);
  const picker = useRef<HTMLInputElement>(null);

  async function importFile([file]: File[]) {
    const backup = await readBackup(file);
    if (!backup) return;
    const { settings } = useAppStore.getState();
    const replaced = replacementText(backup.fields, await countReplaced(), settings?.name);
    const isSure = await askToConfirm({
      title: 'Daten aus Datei importieren?',
      text: `ALLE bestehenden Daten werden ersetzt.\n\n${replaced}`,
      confirmLabel: 'Ersetzen',
      danger: true,
    });
    if (!isSure) return;

    setIsImporting(true);
    const write = async () => importMessage(await importBackup(backup.text));
    await replaceData({ write, isImport: true });
    setIsImporting(false);
  }

  /** Returns null for a file that is not a backup, which must not replace the planner. */
  async function readBackup(file: File): Promise<{ text: string; fields: Fields } | null> {
    try {
      const text = await file.text();
      return { text, fields: parseBackup(text) };
    } catch (error) {
      setMessage({ kind: 'error', text: `Fehler: ${backendFailureText(error)}` });
      return null;
    }
  }

  async function copySample() {
    try {
      await navigator.clipboard.writeText(JSON.stringify(sampleBackup(), null, 2));
      setMessage(COPIED);
      setTimeout(() => setMessage((shown) => (shown === COPIED ? null : shown)), COPIED_MESSAGE_MS);
    } catch (error) {
      console.warn('copySample error:', error);
    }
  }

  return (
    <>
      <SettingsRow
        inline
        label="Import aus Datei"
        hint="Sicherung wiederherstellen. ACHTUNG: ALLE bestehenden Daten werden ersetzt."
      >
        <FileInput ref={picker} accept="application/json,.json" onPick={importFile} />
        <Button size="sm" busy={isImporting} onClick={() => picker.current?.click()}>
          Datei wählen
        </Button>
      </SettingsRow>
      <SettingsRow
        inline
        label="Beispiel-Schema"
        hint="Vorlage in die Zwischenablage kopieren, um eine solche Datei selbst zu schreiben."
      >
        <Button size="sm" onClick={copySample}>
          Schema kopieren
        </Button>
      </SettingsRow>
      {message && <DataNotice {...message} />}
      <p className="small">
        Du willst Daten aus einer anderen App importieren? Das exakte Format findest du im{' '}
        <code>IMPORT_GUIDE.md</code> im Repository.
      </p>
    </>
  );
}

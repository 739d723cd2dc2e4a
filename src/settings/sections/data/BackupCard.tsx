import { Archive, ChevronDown } from 'lucide-react';
import { type ChangeEvent, useId, useRef, useState } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SettingsRow } from '#/shell/kit/SettingsRow.tsx';
import { sampleBackup } from '../../backup/backupFile.ts';
import { collectBackup, downloadBackupFile, importBackup } from '../../backup/backupService.ts';
import { importMessage } from './dataTexts.ts';
import { type CloudOutcome, useReplaceData } from './useReplaceData.ts';

const COPIED_MESSAGE_MS = 3000;

const CLOUD_LINES: Record<CloudOutcome, string> = {
  none: '',
  replaced: '\n\nIn die Cloud gepusht – andere Geräte ziehen automatisch nach.',
  kept: '\n\nDie Cloud wurde nicht ersetzt. Beim nächsten Abgleich kommt ihr Stand zu diesem dazu.',
};

interface Message {
  kind: 'success' | 'error';
  text: string;
}

/** Saves the planner in a file and brings it back from there. */
export function BackupCard() {
  const [isOpen, setIsOpen] = useState(false);
  const restoreId = useId();
  return (
    <Card>
      <SectionHeader icon={<Archive />} title="Sicherungen & Export" />
      <SettingsRow
        inline
        label="Komplett-Export"
        hint="Alle Schuljahre, Fächer, Noten, Aufgaben & Stundenplan als JSON-Datei sichern."
      >
        <Button
          size="sm"
          variant="soft"
          onClick={async () => downloadBackupFile(await collectBackup())}
        >
          Exportieren
        </Button>
      </SettingsRow>
      <Button
        variant="text"
        size="sm"
        className="-ml-3"
        aria-expanded={isOpen}
        aria-controls={restoreId}
        onClick={() => setIsOpen(!isOpen)}
      >
        Erweiterte Wiederherstellung & JSON-Import
        <ChevronDown aria-hidden="true" />
      </Button>
      <div id={restoreId}>{isOpen && <Restore />}</div>
    </Card>
  );
}

function Restore() {
  const [message, setMessage] = useState<Message | null>(null);
  const { importFile, isImporting } = useFileImport(setMessage);
  const picker = useRef<HTMLInputElement>(null);

  async function copySample() {
    await navigator.clipboard.writeText(JSON.stringify(sampleBackup(), null, 2));
    const copied: Message = {
      kind: 'success',
      text: 'Beispiel-Schema in Zwischenablage kopiert.',
    };
    setMessage(copied);
    setTimeout(() => setMessage((shown) => (shown === copied ? null : shown)), COPIED_MESSAGE_MS);
  }

  return (
    <>
      <SettingsRow
        inline
        label="Import aus Datei"
        hint="JSON wiederherstellen. ACHTUNG: ALLE bestehenden Daten werden ersetzt."
      >
        <input
          ref={picker}
          type="file"
          accept="application/json,.json"
          hidden
          onChange={importFile}
        />
        <Button size="sm" busy={isImporting} onClick={() => picker.current?.click()}>
          Datei wählen
        </Button>
      </SettingsRow>
      <SettingsRow
        inline
        label="Beispiel-Schema"
        hint="JSON-Vorlage in die Zwischenablage kopieren – hilfreich, um eigene Datenstrukturen zu erstellen."
      >
        <Button size="sm" onClick={copySample}>
          Schema kopieren
        </Button>
      </SettingsRow>
      {message && (
        <Notice kind={message.kind}>
          <span className="whitespace-pre-line">{message.text}</span>
        </Notice>
      )}
      <p className="small mt-3">
        Du willst Daten aus einer anderen App importieren? Das exakte Format findest du im{' '}
        <code>IMPORT_GUIDE.md</code> im Repository.
      </p>
    </>
  );
}

function useFileImport(onMessage: (message: Message | null) => void) {
  const replaceData = useReplaceData();
  const [isImporting, setIsImporting] = useState(false);

  async function importFile({ target: input }: ChangeEvent<HTMLInputElement>) {
    const file = input.files?.[0];
    // Otherwise choosing the same file again would be no change.
    input.value = '';
    const question = 'Daten aus Datei importieren? ALLE bestehenden Daten werden ersetzt.';
    if (!file || !confirm(question)) return;

    onMessage(null);
    setIsImporting(true);
    try {
      let text = '';
      const outcome = await replaceData(
        async () => {
          text = importMessage(await importBackup(await file.text()));
        },
        () => onMessage({ kind: 'success', text: `${text}\n\nSynchronisiere in die Cloud …` }),
      );
      onMessage({ kind: 'success', text: text + CLOUD_LINES[outcome] });
    } catch (error) {
      onMessage({ kind: 'error', text: `Fehler: ${(error as Error).message}` });
    }
    setIsImporting(false);
  }

  return { importFile, isImporting };
}

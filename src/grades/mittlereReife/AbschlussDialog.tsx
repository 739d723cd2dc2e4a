import type { ReactNode } from 'react';
import { REALSCHULE_GRUPPEN } from '#/data/model/schoolConstants.ts';
import { Chip } from '#/shell/kit/Chip.tsx';
import { Chips } from '#/shell/kit/Chips.tsx';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { ChoiceTile } from '../subjectEditor/ChoiceTile.tsx';
import { AbschlussExamRow } from './AbschlussExamRow.tsx';
import { ABSCHLUSS_EXAM_COUNT, abschlussExamSubjectIds } from './abschluss.ts';
import { chooseGroup, toggleCountedSubject } from './abschlussChanges.ts';
import { type AbschlussView, changeAbschluss } from './useAbschluss.ts';

const EXAMS_HINT = `${ABSCHLUSS_EXAM_COUNT} Prüfungsfächer. Trag die Prüfungsnoten ein, sobald du sie hast – bis dahin rechnet die App mit deinem Jahresschnitt weiter. Die mündliche Prüfung nur, wenn du eine hattest: Der Speaking Test steckt schon in der schriftlichen Note.`;
const COUNTING_HINT =
  'Sport, Musik, Kunst und Werken sind an der Realschule keine Vorrückungsfächer und zählen deshalb nicht in den Schnitt – außer sie sind dein Prüfungsfach. Tippe ein Fach an, um das zu ändern. Fürs Bestehen zählen nur Vorrückungsfächer.';
const RULES =
  'Bayerische Realschulordnung: Prüfungsnote = schriftliche Prüfung doppelt, mündliche einfach. Die Zeugnisnote entsteht aus Jahresfortgangs- und Prüfungsnote, wobei die Prüfungsnote den Ausschlag gibt. Nicht bestanden ist die Prüfung bei einer 6 oder zwei 5ern in Vorrückungsfächern, wenn kein Notenausgleich greift (eine 1, zwei 2er oder vier 3er); bei einer 6 in Deutsch gibt es keinen Ausgleich. Die Jahresfortgangsnote setzt in Wirklichkeit deine Lehrkraft fest – hier ist es dein gerundeter Jahresschnitt. Orientierung, keine amtliche Berechnung.';

interface AbschlussDialogProps extends DialogProps {
  view: AbschlussView;
}

/** Every change is stored at once. */
export function AbschlussDialog({ view, open, onClose }: AbschlussDialogProps) {
  const { settings, subjects, result } = view;
  const isFull = abschlussExamSubjectIds(subjects, settings).length >= ABSCHLUSS_EXAM_COUNT;

  return (
    <ModalDialog title="Abschluss einrichten" maxWidth="44rem" open={open} onClose={onClose}>
      <Section
        title="Wahlpflichtfächergruppe"
        hint="Sie bestimmt dein viertes Prüfungsfach neben Deutsch, Englisch und Mathematik."
      >
        <div className="grid gap-2 sm:grid-cols-2">
          {REALSCHULE_GRUPPEN.map(({ id, label, hint }) => (
            <ChoiceTile
              key={id}
              title={label}
              sub={hint}
              active={id === settings.gruppe}
              onClick={() => changeAbschluss(chooseGroup(id))}
            />
          ))}
        </div>
      </Section>

      <Section title="Prüfungen" hint={EXAMS_HINT}>
        <ul className="rows">
          {result.faecher.map((row, index) => (
            <AbschlussExamRow
              key={row.subjectId}
              row={row}
              subject={subjects[index]}
              disabled={isFull && !row.pruefungsfach}
            />
          ))}
        </ul>
      </Section>

      <Section title="Fächer im Schnitt" hint={COUNTING_HINT}>
        {result.faecher.length === 0 && <p className="small">Noch keine Fächer angelegt</p>}
        <Chips wrap>
          {result.faecher.map(({ subjectId, subjectName, gesamtnote, zaehlt }) => (
            <Chip
              key={subjectId}
              className="gap-[4px]"
              active={zaehlt}
              onClick={() => changeAbschluss(toggleCountedSubject(subjectId))}
            >
              <span className="cut">{subjectName}</span>
              {gesamtnote !== null && ` · ${gesamtnote}`}
            </Chip>
          ))}
        </Chips>
      </Section>

      <div className="stack">
        {result.warnings.map((warning) => (
          <Notice key={warning} kind="warning">
            {warning}
          </Notice>
        ))}
        <Notice kind="info">{RULES}</Notice>
      </div>
    </ModalDialog>
  );
}

interface SectionProps {
  title: string;
  hint: string;
  children: ReactNode;
}

function Section({ title, hint, children }: SectionProps) {
  return (
    <section>
      <h3>{title}</h3>
      <p className="small mt-1 mb-3">{hint}</p>
      {children}
    </section>
  );
}

/*
 * Renders the sections that display things: type, grades, subjects, rows and cards. Most of it is
 * fixed markup; only RowSection and OrderedRows, which RowSection renders, hold state, and both
 * keep it local. Sample subjects are picked from SUBJECTS by position, up to index 6, so that list
 * needs at least seven entries and a new order there changes the samples here.
 */
import { CalendarDays, Clock, Hash, MapPin, Trash2 } from 'lucide-react';
import { useState } from 'react';
import { AnimatedNumber } from '../kit/AnimatedNumber.tsx';
import { Avatar } from '../kit/Avatar.tsx';
import { Badge } from '../kit/Badge.tsx';
import { Button } from '../kit/Button.tsx';
import { Card } from '../kit/Card.tsx';
import { CheckRow } from '../kit/CheckRow.tsx';
import { DragHandle } from '../kit/DragHandle.tsx';
import { GradeBadge } from '../kit/GradeBadge.tsx';
import { GradeChip } from '../kit/GradeChip.tsx';
import { MetaTile } from '../kit/MetaTile.tsx';
import { SectionHeader } from '../kit/SectionHeader.tsx';
import { StatTile } from '../kit/StatTile.tsx';
import { StreakFlame } from '../kit/StreakFlame.tsx';
import { SubjectChip } from '../kit/SubjectChip.tsx';
import { SubjectIcon } from '../kit/SubjectIcon.tsx';
import { SubjectTile } from '../kit/Tile.tsx';
import { WindowedList } from '../kit/WindowedList.tsx';
import { moveItem } from '../touch/dragRow.ts';
import { Row, Section, SUBJECTS } from './Section.tsx';

/**
 * Built once when the module loads, so WindowedList gets the same array on every render. The index
 * starts at 0, hence the + 1: the texts run from "Karte 1 von 2000" to "Karte 2000 von 2000". They
 * all differ, which lets keyOf return the text itself.
 */
const MANY_CARDS = Array.from({ length: 2000 }, (_, index) => `Karte ${index + 1} von 2000`);

/**
 * The keys have to match the urgency values of the tasks in RowSection. An urgency without an
 * entry here would leave its badge without a word.
 */
const DAY_WORDS = { today: 'heute', tomorrow: 'morgen' };

/**
 * The average is passed as the number 2.07 with digits and prefix beside it, so AnimatedNumber
 * does the formatting. The other lines are finished text.
 */
export function TypeSection() {
  return (
    <Section title="Schrift">
      <p className="big">
        <span className="marker">
          <AnimatedNumber to={2.07} digits={2} prefix="Ø " className="num" />
        </span>
      </p>
      <h1>Guten Morgen, Lena</h1>
      <p className="head text-xl">Mathematik</p>
      <p>Aufgaben S. 42 Nr. 3–7 bis Freitag</p>
      <p className="small">B 214 · Fr. Brandl · 08:45 – 09:30</p>
      <p className="caps">Danach heute</p>
    </Section>
  );
}

/**
 * The system decides how a number is read: in "deutschland" 1 is the best grade and 6 the worst,
 * while "oberstufe" counts points up to 15, the best. The value 4 appears under both for
 * comparison.
 */
export function GradeSection() {
  // Feeds both the badge row and the chip row. The grade is the key in each; this works because
  // the two lists have different parents and no grade occurs twice.
  const grades = [1, 2, 3, 4, 5, 6];
  return (
    <Section title="Noten">
      <Row>
        {grades.map((grade) => (
          <GradeBadge key={grade} value={grade} system="deutschland" />
        ))}
        <GradeBadge value={1} system="deutschland" pending />
      </Row>
      <Row>
        <GradeBadge value={2} system="deutschland" tendency="+" size="sm" />
        <GradeBadge value={2} system="deutschland" tendency="-" />
        <GradeBadge value={2} system="deutschland" tendency="+" size="lg" />
        <GradeBadge value={15} system="oberstufe" />
        <GradeBadge value={4} system="oberstufe" />
      </Row>
      <Row>
        {grades.map((grade) => (
          <GradeChip key={grade} value={grade} system="deutschland" />
        ))}
      </Row>
    </Section>
  );
}

/**
 * SubjectTile and SubjectIcon take the subject as one object, but SubjectChip gets its fields
 * spread as props. A new field on a subject therefore also becomes a prop of the chip. Here size
 * and solid come after the spread, so they win over a field of the same name.
 */
export function SubjectSection() {
  // Four avatars get only a name and two also get an avatarUrl, so the row covers both kinds of
  // input.
  return (
    <Section title="Fächer und Personen">
      <Row>
        {SUBJECTS.map((subject) => (
          <SubjectTile key={subject.name} subject={subject} />
        ))}
        <SubjectTile subject={SUBJECTS[0]} off />
        <SubjectTile subject={SUBJECTS[1]} size="sm" />
        <SubjectTile subject={SUBJECTS[2]} size="lg" />
        <SubjectChip {...SUBJECTS[0]} />
        <SubjectChip {...SUBJECTS[1]} size="sm" />
        <SubjectChip {...SUBJECTS[2]} solid />
        <SubjectIcon subject={SUBJECTS[3]} />
      </Row>
      <Row>
        <Avatar name="Mia Schneider" />
        <Avatar name="Lena" avatarUrl="/missing.png" />
        <Avatar name="Emma Winter" />
        <Avatar name="Jonas Weber" />
        <Avatar name="Sophie Lang" />
        <Avatar name="Ben Aydın" avatarUrl="/favicon.png" />
      </Row>
    </Section>
  );
}

/**
 * Combines task rows that can be ticked off, plain rows, rows to reorder and a long windowed list.
 */
export function RowSection() {
  // Tasks are identified by title, so this text must match one in tasks letter by letter for that
  // row to start ticked. Two tasks with the same title would share a key and be ticked together.
  const [done, setDone] = useState<string[]>(['Protokoll Titration abgeben']);
  // The as const keeps 'today' and 'tomorrow' as literal types, which the lookup in DAY_WORDS
  // relies on. Only the first two tasks have an urgency, so the rows test with 'urgency' in task.
  // For the others urgency is undefined and badge is false, which React does not render.
  const tasks = [
    { title: 'Erörterung: Einleitung schreiben', subject: SUBJECTS[1], urgency: 'today' },
    { title: 'Workbook S. 61 Nr. 2–4', subject: SUBJECTS[2], urgency: 'tomorrow' },
    { title: 'Eine Aufgabe, deren Titel nicht in eine Zeile passt', subject: SUBJECTS[0] },
    { title: 'Protokoll Titration abgeben', subject: SUBJECTS[5] },
  ] as const;

  function toggle(title: string) {
    // Builds a new array in both cases, because React would ignore a changed array with the same
    // identity. Ticking the Workbook task turns one title into two; ticking it again filters it
    // out and leaves the first.
    setDone(done.includes(title) ? done.filter((other) => other !== title) : [...done, title]);
  }

  // The windowed list sits in a box of limited height that scrolls by itself. Its rowHeight of 56
  // is given by hand and not read from the row class, so the two have to be kept in step.
  return (
    <Section title="Zeilen">
      <div>
        {tasks.map((task) => (
          <CheckRow
            key={task.title}
            title={task.title}
            meta={task.subject.name}
            dot={task.subject.color}
            urgency={'urgency' in task ? task.urgency : undefined}
            done={done.includes(task.title)}
            badge={'urgency' in task && <Badge>{DAY_WORDS[task.urgency]}</Badge>}
            onToggle={() => toggle(task.title)}
            onOpen={() => {}}
          />
        ))}
      </div>
      <div className="rows">
        <button type="button" className="row">
          <SubjectTile subject={SUBJECTS[6]} size="sm" />
          <span className="grow">
            <b className="cut">Biologie</b>
            <small>C 020 → C 012</small>
          </span>
          <Badge tone="var(--hue-amber)" caps>
            RAUM NEU
          </Badge>
        </button>
        <div className="row">
          <Avatar name="Mia Schneider" />
          <span className="grow">
            <b className="cut">Mia will mit dir befreundet sein</b>
            <small>Gestern gefragt</small>
          </span>
          <Button size="sm" variant="soft">
            Annehmen
          </Button>
        </div>
      </div>
      <OrderedRows />
      <div className="rows max-h-44 overflow-y-auto">
        <WindowedList items={MANY_CARDS} keyOf={(card) => card} rowHeight={56}>
          {(card) => (
            <button type="button" className="row">
              {card}
            </button>
          )}
        </WindowedList>
      </div>
    </Section>
  );
}

/**
 * The second and third card have an empty onClick, which shows the tappable kind without doing
 * anything.
 */
export function CardSection() {
  // The tiles take their values as finished text: "2,07" already has its German decimal comma,
  // unlike the number that TypeSection hands to AnimatedNumber.
  return (
    <Section title="Karten">
      <Card>Karte</Card>
      <Card onClick={() => {}} hoverable>
        Karte zum Antippen
      </Card>
      <Card onClick={() => {}} tone="#0d9488">
        Karte im Ton eines Fachs
      </Card>
      <div className="well p-3.5">Mulde für Ruhiges</div>
      <SectionHeader icon={<Hash />} title="Verlauf" right={<Badge variant="count">3</Badge>} />
      <SectionHeader icon={<Clock />} title="Vergangenes Halbjahr" tone="muted" />
      <SectionHeader icon={<Trash2 />} title="Alles löschen" tone="danger" />
      <div className="grid grid-cols-2 gap-2">
        <MetaTile icon={<CalendarDays />} label="Fällig">
          Fr 8.5.
        </MetaTile>
        <MetaTile icon={<MapPin />} label="Raum">
          B 114
        </MetaTile>
        <StatTile label="Schnitt" value="2,07" hint="aus 14 Noten" tone="#3b82f6" />
        <StatTile label="Streak" value="12" unit="Tage" badge={<StreakFlame />} />
      </div>
    </Section>
  );
}

function OrderedRows() {
  // The slice makes a copy of the first three subjects. Reordering replaces this copy, while
  // SUBJECTS keeps its order for the other sections.
  const [subjects, setSubjects] = useState(SUBJECTS.slice(0, 3));
  // The name is the key, so a moved row keeps its element and its DragHandle; an index as key
  // would tie them to the position instead. The handle reports from and to, and the list that
  // moveItem returns becomes the new state.
  return (
    <ul className="rows">
      {subjects.map(({ name }) => (
        <li key={name} className="row">
          <DragHandle
            title={`${name} verschieben`}
            onMove={(from, to) => setSubjects(moveItem(subjects, from, to))}
          />
          {name}
        </li>
      ))}
    </ul>
  );
}

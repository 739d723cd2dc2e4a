import { BookOpen, Dumbbell, ListFilter, Megaphone } from 'lucide-react';
import { toggleInList } from '#/data/base/toggleInList.ts';
import type { LessonChangeKind } from '#/data/model/records.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { Chip } from '#/shell/kit/Chip.tsx';
import { Chips } from '#/shell/kit/Chips.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SettingsSwitch } from '#/shell/kit/SettingsRow.tsx';
import type { SportGroup, SubstitutionStatus } from './substitutionStatus.ts';
import type { SubstitutionUpdate } from './useSubstitutionUpdate.ts';

const SPORT_GROUPS: { group: SportGroup | null; label: string }[] = [
  { group: 'm', label: 'Jungen (m)' },
  { group: 'w', label: 'Mädchen (w)' },
  { group: null, label: 'Keine Angabe' },
];

const LESSON_CHANGE_KIND_OPTIONS: { kind: LessonChangeKind; label: string; hint: string }[] = [
  { kind: 'entfall', label: 'Entfall', hint: 'Die Stunde fällt aus.' },
  { kind: 'vertretung', label: 'Vertretung', hint: 'Jemand anderes unterrichtet.' },
  { kind: 'raum', label: 'Raumänderung', hint: 'Gleiche Stunde, anderer Raum.' },
  { kind: 'verlegung', label: 'Verlegung', hint: 'Die Stunde liegt zu anderer Zeit.' },
];

export interface SubstitutionCardProps {
  status: SubstitutionStatus;
  update: SubstitutionUpdate;
}

export function SportGroupCard({ status, update }: SubstitutionCardProps) {
  const isSaving = update.busyKey === 'sport';
  return (
    <Card>
      <SectionHeader
        icon={<Dumbbell />}
        title="Sportgruppe"
        right={isSaving && <span className="spin" />}
      />
      <p className="small mb-3">
        Im Vertretungsplan steht Sport getrennt nach Gruppen („Sport (m)“, „Sport (w)“). Ohne deine
        Angabe lassen wir diese Zeilen aus – sonst würde vielleicht die Stunde der anderen Gruppe
        bei dir gestrichen.
      </p>
      <Chips wrap>
        {SPORT_GROUPS.map(({ group, label }) => (
          <Chip
            key={label}
            active={group === status.sportgruppe}
            aria-disabled={isSaving}
            onClick={() => update.send('sport', { sportGroup: group })}
          >
            {label}
          </Chip>
        ))}
      </Chips>
    </Card>
  );
}

export function NoticesCard() {
  const isShown = useAppStore((state) => state.settings?.dsbShowNotices !== false);
  const setSettings = useAppStore((state) => state.setSettings);
  return (
    <Card>
      <SectionHeader icon={<Megaphone />} title="Ansagen der Schule" />
      <SettingsSwitch
        label="Tagesmeldungen zeigen"
        hint="Der graue Kasten über dem Stundenplan: „Unterrichtsschluss 11:20 Uhr“, „Vollversammlung in D2“."
        checked={isShown}
        onChange={(dsbShowNotices) => void setSettings({ dsbShowNotices })}
      />
    </Card>
  );
}

export function KindsCard({ status, update }: SubstitutionCardProps) {
  const hidden = status.ausgeblendete_arten;
  return (
    <Card>
      <SectionHeader icon={<ListFilter />} title="Welche Änderungen" />
      <p className="small">
        Abgewählte Änderungen werden gar nicht erst eingetragen – die Stunde steht dann ganz normal
        im Plan.
      </p>
      {LESSON_CHANGE_KIND_OPTIONS.map(({ kind, label, hint }) => (
        <SettingsSwitch
          key={kind}
          label={label}
          hint={hint}
          busy={update.busyKey === kind}
          checked={!hidden.includes(kind)}
          onChange={() => update.send(kind, { hiddenKinds: toggleInList(hidden, kind) })}
        />
      ))}
    </Card>
  );
}

export function SubjectSwitches({ status, update }: SubstitutionCardProps) {
  const hidden = status.ausgeblendete_faecher;
  const isSaving = update.busyKey === 'fach';
  const allOn = hidden.length > 0 && (
    <Button
      size="sm"
      variant="text"
      busy={update.busyKey === 'faecher-alle'}
      onClick={() => update.send('faecher-alle', { hiddenSubjectIds: [] })}
    >
      Alle einschalten
    </Button>
  );

  return (
    <Card>
      <SectionHeader
        icon={<BookOpen />}
        title="Für welche Fächer"
        right={isSaving ? <span className="spin" /> : allOn}
      />
      <p className="small mb-3">
        Ein ausgeschaltetes Fach bekommt keine Vertretungen – nützlich zum Beispiel bei einem Kurs,
        den du ohnehin anders regelst.
      </p>
      <Chips wrap>
        {status.faecher.map(({ id, name, color }) => (
          <Chip
            key={id}
            tone={color}
            aria-pressed={!hidden.includes(id)}
            aria-disabled={isSaving}
            className={hidden.includes(id) ? 'text-muted line-through' : undefined}
            icon={<i className="size-2 rounded-full bg-current" />}
            onClick={() => update.send('fach', { hiddenSubjectIds: toggleInList(hidden, id) })}
          >
            {name}
          </Chip>
        ))}
      </Chips>
    </Card>
  );
}

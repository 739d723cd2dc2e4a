import { BookMarked, BookOpen, School, Send, Users } from 'lucide-react';
import type { GroupContacts } from '#/data/homework/receivedHomework.ts';
import type { Subject } from '#/data/model/records.ts';
import type { GroupMembership } from '#/data/services/groupService.ts';
import { useAppStore } from '#/data/store/store.ts';
import { matchesAnySubjectName } from '#/data/subjects/sameSubject.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { Card } from '#/shell/kit/Card.tsx';
import { EmptyCard } from '#/shell/kit/EmptyState.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { SubjectTile } from '#/shell/kit/Tile.tsx';
import { ToggleSwitch } from '#/shell/kit/ToggleSwitch.tsx';
import { ClassmateFilter } from './ClassmateFilter.tsx';
import { CourseSwitches } from './CourseSwitches.tsx';
import { toggleClassSubject } from './homeworkSwitches.ts';
import { AudienceRow, SharingCard, SharingRows } from './SharingParts.tsx';
import { useHomeworkSwitches } from './useHomeworkSwitches.ts';

interface GroupSharingCardsProps {
  /** Undefined while loading, null if the groups could not be read. */
  contacts: GroupContacts | null | undefined;
  onJoin: () => void;
}

const MEMBERS_UNKNOWN = 'Deine Mitschüler konnten nicht geladen werden.';

export function GroupSharingCards({ contacts, onJoin }: GroupSharingCardsProps) {
  if (!contacts)
    return (
      <Card>
        {contacts === undefined ? (
          <LoadingLine>Klassen- und Kursdaten laden …</LoadingLine>
        ) : (
          <p className="small">Deine Klasse und deine Kurse konnten nicht geladen werden.</p>
        )}
      </Card>
    );
  const { memberships, membersByGroup } = contacts;
  if (memberships.length === 0) return <NoGroupsCard onJoin={onJoin} />;

  const myClass = memberships.find(({ kind }) => kind === 'klasse');
  const courses = memberships.filter(({ kind }) => kind === 'kurs');
  const membersOf = (group?: GroupMembership) => membersByGroup.get(group?.groupId ?? '') ?? [];
  const everyone = new Map(
    [myClass, ...courses].flatMap(membersOf).map((one) => [one.userId, one]),
  );

  return (
    <>
      {myClass && <ClassCards myClass={myClass} contacts={contacts} />}
      <SharingCard
        icon={<BookMarked />}
        title="Kurse & Wahlfächer"
        count={courses.length}
        text="Steuere den Hausaufgaben-Empfang für einzelne Kurse und deren Mitglieder."
      >
        <SharingRows whenEmpty="Keine zusätzlichen Kurse belegt.">
          {courses.map((course) => (
            <CourseSwitches
              key={course.groupId}
              course={course}
              members={membersByGroup.get(course.groupId)}
            />
          ))}
        </SharingRows>
      </SharingCard>
      <SharingCard
        icon={<Send />}
        title="Eigene Hausaufgaben teilen"
        count={everyone.size}
        text="Wähle aus, welche Mitschüler deine erstellten Hausaufgaben sehen und übernehmen dürfen."
      >
        <SharingRows
          whenEmpty={
            membersByGroup.size > 0 ? 'Keine Mitschüler in deinen Gruppen.' : MEMBERS_UNKNOWN
          }
        >
          {[...everyone.values()].map((person) => (
            <AudienceRow
              key={person.userId}
              settingsKey="homeworkClassSharingDisabledUserIds"
              person={person}
              textWhenOn="Sieht deine Hausaufgaben"
            />
          ))}
        </SharingRows>
      </SharingCard>
    </>
  );
}

function NoGroupsCard({ onJoin }: { onJoin: () => void }) {
  return (
    <EmptyCard
      icon={<School />}
      title="Noch keiner Klasse beigetreten"
      description="Du bist aktuell noch in keiner Klasse oder keinem Kurs eingetragen. Tritt erst deiner Klasse bei, um Hausaufgaben automatisch mit deinen Mitschülern zu synchronisieren."
      action={
        <Button variant="primary" onClick={onJoin}>
          Klasse oder Kurs beitreten
        </Button>
      }
    />
  );
}

function ClassCards({ myClass, contacts }: { myClass: GroupMembership; contacts: GroupContacts }) {
  const subjects = useAppStore((state) => state.subjects);
  const names = subjects.map(({ name }) => name);
  const classmates = contacts.membersByGroup.get(myClass.groupId);

  return (
    <>
      <SharingCard
        icon={<BookOpen />}
        title={`Klassenfächer empfangen (${myClass.name})`}
        text="Schalte Fächer aus, wenn du aus der Klasse generell keine Hausaufgaben dafür empfangen möchtest."
      >
        <SharingRows whenEmpty="Keine geteilten Klassenfächer vorhanden.">
          {subjects.map((subject) => (
            <ClassSubjectRow key={subject.id} subject={subject} />
          ))}
        </SharingRows>
      </SharingCard>
      <SharingCard
        icon={<Users />}
        title="Klassenmitglieder & Fächerfilter"
        count={classmates?.length}
        text="Lege pro Mitschüler fest, aus welchen Fächern du Hausaufgaben übernehmen möchtest."
      >
        <SharingRows
          whenEmpty={
            classmates ? 'Außer dir sind noch keine Mitschüler in dieser Klasse.' : MEMBERS_UNKNOWN
          }
        >
          {(classmates ?? []).map((person) => (
            <ClassmateFilter key={person.userId} person={person} subjectNames={names} />
          ))}
        </SharingRows>
      </SharingCard>
    </>
  );
}

function ClassSubjectRow({ subject }: { subject: Subject }) {
  const { settings, switchReceiving } = useHomeworkSwitches();
  const isOn = !matchesAnySubjectName(subject.name, settings.homeworkClassDisabledSubjects);
  return (
    <div className="row">
      <SubjectTile subject={subject} off={!isOn} />
      <div className="grow">
        <b>{subject.name}</b>
        <small>{isOn ? 'Wird empfangen' : 'Stummgeschaltet'}</small>
      </div>
      <ToggleSwitch
        label={`${subject.name} empfangen`}
        checked={isOn}
        onChange={() => switchReceiving(toggleClassSubject(subject.name))}
      />
    </div>
  );
}

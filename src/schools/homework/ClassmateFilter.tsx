import { useState } from 'react';
import type { GroupMember } from '#/data/services/groupMemberService.ts';
import { setReceivedSubjects } from './homeworkSwitches.ts';
import { ReceivedSubjectChips } from './ReceivedSubjectChips.tsx';
import { AllOrNone, FoldButton, PersonRow } from './SharingParts.tsx';
import { useHomeworkSwitches } from './useHomeworkSwitches.ts';

interface ClassmateFilterProps {
  person: GroupMember;
  /** The pupil's subjects. */
  subjectNames: string[];
}

const KEY = 'homeworkClassSubjectsByUserId';

export function ClassmateFilter({ person, subjectNames }: ClassmateFilterProps) {
  const { settings, switchReceiving } = useHomeworkSwitches();
  const [isOpen, setIsOpen] = useState(false);

  return (
    <div>
      <PersonRow person={person} detail={summary(settings[KEY][person.userId], subjectNames)}>
        <FoldButton isOpen={isOpen} onChange={setIsOpen}>
          {isOpen ? (
            'Zuklappen'
          ) : (
            <span>
              Fächer<span className="max-sm:sr-only"> anpassen</span>
            </span>
          )}
        </FoldButton>
      </PersonRow>
      {isOpen && (
        <div className="well mb-3 px-3 pt-1 pb-3">
          <div className="mb-1 flex flex-wrap items-center justify-between gap-x-3">
            <span className="small">Empfangen aus Fächern:</span>
            <AllOrNone
              onChoose={(isOn) =>
                switchReceiving(setReceivedSubjects(KEY, person.userId, isOn ? null : []))
              }
            />
          </div>
          {subjectNames.length > 0 ? (
            <ReceivedSubjectChips
              colored
              settingsKey={KEY}
              person={person}
              subjectNames={subjectNames}
            />
          ) : (
            <p className="small">Keine gemeinsamen Fächer.</p>
          )}
        </div>
      )}
    </div>
  );
}

function summary(chosen: string[] | null | undefined, subjectNames: string[]): string {
  if (!chosen) return 'Alle Klassenfächer aktiv';
  const count = subjectNames.filter((name) => chosen.includes(name)).length;
  return count === 0 ? 'Keine Fächer empfangen' : `${count} von ${subjectNames.length} Fächern`;
}

import { CircleUserRound } from 'lucide-react';
import { Card } from '#/shell/kit/Card.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { CloudSyncPanel } from '../account/CloudSyncPanel.tsx';
import { BirthDateRow } from './BirthDateRow.tsx';
import { ClassRows } from './ClassRows.tsx';
import { PersonRows } from './PersonRows.tsx';
import { RegionRows } from './RegionRows.tsx';
import { SchoolRow } from './SchoolRow.tsx';

/** The pupil and the school. */
export function ProfileSettingsSection() {
  return (
    <div className="stack">
      <CloudSyncPanel />
      <Card>
        <SectionHeader icon={<CircleUserRound />} title="Profil" />
        <PersonRows />
        <BirthDateRow />
        <SchoolRow />
        <ClassRows />
        <RegionRows />
      </Card>
    </div>
  );
}

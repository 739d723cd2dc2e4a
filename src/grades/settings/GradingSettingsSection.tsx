import '../subjectEditor/subjects.css';
import { Eye } from 'lucide-react';
import type { ReactNode } from 'react';
import { formatGermanDecimal } from '#/data/base/german.ts';
import { useActiveSchoolYear } from '#/data/hooks/useActiveSchoolYear.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { PillSegmentedControl } from '#/shell/kit/PillSegmentedControl.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SettingsRow } from '#/shell/kit/SettingsRow.tsx';
import { useGradingSettings } from '../hooks/useGradingSettings.ts';
import { CustomGradeKindsCard } from './CustomGradeKindsCard.tsx';
import { GradingProfilesCard } from './GradingProfilesCard.tsx';
import { GradingSystemCard } from './GradingSystemCard.tsx';

interface GradingSettingsSectionProps {
  /** The name of the state's regulation. Only set in the upper school, like `explainerLink`. */
  legalBasis?: string;
  /** Opens the page that explains the formulas of the upper school. */
  explainerLink?: ReactNode;
}

/** The settings that determine how averages are computed and shown. */
export function GradingSettingsSection({ legalBasis, explainerLink }: GradingSettingsSectionProps) {
  const isUpperSchool = Boolean(useActiveSchoolYear()?.oberstufe);
  return (
    <div className="stack">
      <GradingSystemCard />
      {explainerLink}
      <GradingProfilesCard isUpperSchool={isUpperSchool} legalBasis={legalBasis} />
      <CustomGradeKindsCard />
      <DisplayCard />
    </div>
  );
}

const EXAMPLE_AVERAGE = 2.3333;

function DisplayCard() {
  const { digits } = useGradingSettings();
  const setSettings = useAppStore((state) => state.setSettings);
  return (
    <Card>
      <SectionHeader icon={<Eye />} title="Anzeige" />
      <SettingsRow
        inline
        label="Nachkommastellen"
        hint={`Dein Schnitt steht dann als ${formatGermanDecimal(EXAMPLE_AVERAGE, digits)} da.`}
      >
        <PillSegmentedControl
          options={[1, 2, 3].map((count) => ({ value: count, label: count }))}
          value={digits}
          onChange={(averageDigits) => void setSettings({ averageDigits })}
        />
      </SettingsRow>
    </Card>
  );
}

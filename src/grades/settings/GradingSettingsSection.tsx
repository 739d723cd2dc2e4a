import '../subjectEditor/subjects.css';
import { Eye } from 'lucide-react';
import type { ReactNode } from 'react';
import { formatGermanDecimal } from '#/data/base/german.ts';
import { useAppStore } from '#/data/store/store.ts';
import { Card } from '#/shell/kit/Card.tsx';
import { PillSegmentedControl } from '#/shell/kit/PillSegmentedControl.tsx';
import { SectionHeader } from '#/shell/kit/SectionHeader.tsx';
import { SettingsRow } from '#/shell/kit/SettingsRow.tsx';
import { useGradingSettings } from '../hooks/useGradingSettings.ts';
import { CustomGradeKindsCard } from './CustomGradeKindsCard.tsx';
import { GradingProfilesCard } from './GradingProfilesCard.tsx';
import { GradingSystemCard } from './GradingSystemCard.tsx';

/** The settings that determine how averages are computed and shown. */
export function GradingSettingsSection(props: {
  /** Opens the page that explains the formulas of the upper school. */
  explainerLink?: ReactNode;
}) {
  return (
    <div className="stack">
      <GradingSystemCard />
      {props.explainerLink}
      <GradingProfilesCard />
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

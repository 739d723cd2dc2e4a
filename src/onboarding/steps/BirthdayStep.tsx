import { birthDateError, meetsMinimumAge } from '#/shell/consent/ageRules.ts';
import { BirthDateInput } from '#/shell/consent/BirthDateInput.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { Marked, SetupFooter, SetupScreen } from '#/shell/setup/SetupScreen.tsx';

interface BirthdayStepProps {
  /** YYYY-MM-DD, or empty while the day, month or year is missing. */
  birthDate: string;
  setBirthDate: (birthDate: string) => void;
  next: () => void;
}

export function BirthdayStep({ birthDate, setBirthDate, next }: BirthdayStepProps) {
  const isAnswered = meetsMinimumAge(birthDate);
  return (
    <SetupScreen
      title={
        <>
          Wann hast du <Marked>Geburtstag</Marked>?
        </>
      }
      sub="Sieht niemand außer dir – auch keine Mitschüler."
      footer={<SetupFooter next={next} disabled={!isAnswered} />}
    >
      <FormField label="Geburtsdatum" error={birthDateError(birthDate)}>
        <BirthDateInput
          value={birthDate}
          onChange={setBirthDate}
          onKeyDown={({ key }) => key === 'Enter' && isAnswered && next()}
        />
      </FormField>
    </SetupScreen>
  );
}

/*
 * Asks for the holiday region, an optional name and the start date of the new school year. Each
 * field writes straight into the wizard's answers, and the availability that comes back with the
 * wizard decides whether the pupil may go on. The footer button and the Enter key in the name
 * field lead to the same next step under the same condition.
 */
import { MapPin } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { subdivisionsForCountry } from '#/data/calendar/holidays.ts';
import type { Region } from '#/data/model/records.ts';
import { DateInput } from '#/shell/kit/DateInput.tsx';
import { FormField } from '#/shell/kit/FormField.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { CountrySelect, SubdivisionSelect } from '#/shell/kit/RegionSelects.tsx';
import { TextField } from '#/shell/kit/TextField.tsx';
import { Marked, SetupFooter, SetupScreen } from '#/shell/setup/SetupScreen.tsx';
import { withRegion } from '../../yearSetup/yearAnswers.ts';
import { suggestedName } from '../../yearSetup/yearInput.ts';
import { withStartDate } from '../newYearAnswers.ts';
import type { YearWizard } from '../useYearWizard.ts';

export function YearDetailsStep(wizard: YearWizard) {
  const { answers, change, availability, availabilityLoading, next } = wizard;
  const { name, startDate, region } = answers;
  // Set by submitting the form, not by the footer button, which is disabled while the date is
  // missing. Until then, a missing date shows no error.
  const [wasSubmitted, setWasSubmitted] = useState(false);
  // A running check blocks as well, so that the pupil cannot go on with a verdict that is still
  // being worked out.
  const canGoOn = !availabilityLoading && startDate !== '' && availability.allowed;

  // Runs on Enter in the name field, the one field inside the form. Without preventDefault the
  // browser would submit the form itself and reload the page.
  function submit(event: FormEvent) {
    event.preventDefault();
    setWasSubmitted(true);
    // Enter gets past the disabled footer button, so the condition has to be tested here again.
    if (canGoOn) next();
  }

  // A new region also clears isStartDateByHand, so a date picked earlier no longer counts as the
  // pupil's own choice. The alert wrapper stays in place while its content changes, which lets
  // screen readers announce a new notice.
  return (
    <SetupScreen
      title={
        <>
          Name & <Marked>Startdatum</Marked>
        </>
      }
      sub="Lege den Grundstein für dein neues Schuljahr."
      footer={<SetupFooter next={next} disabled={!canGoOn} />}
    >
      <div className="grid gap-4">
        <RegionField
          region={region}
          onChange={(other) =>
            change((current) => ({ ...withRegion(current, other), isStartDateByHand: false }))
          }
        />
        <form onSubmit={submit}>
          <TextField
            label="Name (optional)"
            autoFocus
            enterKeyHint="next"
            maxLength={40}
            placeholder={suggestedName(answers)}
            value={name}
            onChange={(name) => change((current) => ({ ...current, name }))}
          />
        </form>
        <FormField
          label="Startdatum"
          error={wasSubmitted && !startDate ? 'Bitte wähle ein Startdatum aus.' : null}
        >
          <DateInput
            required
            value={startDate}
            onChange={(day) => change((current) => withStartDate(current, day))}
          />
        </FormField>
        <div role="alert">
          <AvailabilityNotice {...wizard} />
        </div>
      </div>
    </SetupScreen>
  );
}

/**
 * The second select appears only for countries that have subdivisions, and both report a complete
 * region through the same onChange.
 */
function RegionField(props: { region: Region; onChange: (region: Region) => void }) {
  return (
    <FormField label="Ferienregion">
      <div className="grid gap-2 sm:grid-cols-2">
        <CountrySelect {...props} label="Land für die Ferienregion" />
        {subdivisionsForCountry(props.region.country).length > 0 && (
          <SubdivisionSelect
            {...props}
            label="Bundesland für die Ferienregion"
            noneLabel="Bundesland wählen"
          />
        )}
      </div>
    </FormField>
  );
}

function AvailabilityNotice({ availability, availabilityLoading }: YearWizard) {
  // Loading comes before the verdict, so a notice from an earlier check is not shown while a new
  // one runs.
  if (availabilityLoading)
    return <LoadingLine>Der regionale Ferientermin wird geprüft …</LoadingLine>;
  if (availability.allowed) return null;
  // The pin points to the region field above; for other reasons the notice gets no icon of its own
  // from here.
  const icon = availability.reason === 'missing-region' ? <MapPin /> : undefined;
  return (
    <Notice kind="warning" icon={icon}>
      {availability.message ?? 'Dieses Schuljahr kann noch nicht angelegt werden.'}
    </Notice>
  );
}

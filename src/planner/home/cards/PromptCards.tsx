import { BookMarked, Cake, GraduationCap, MapPin, Repeat, School } from 'lucide-react';
import { useState } from 'react';
import { birthDateError, meetsMinimumAge } from '#/shell/consent/ageRules.ts';
import { BirthDateInput } from '#/shell/consent/BirthDateInput.tsx';
import { useAdmissionHint } from '#/shell/consent/useAdmissionHint.ts';
import { Button } from '#/shell/kit/Button.tsx';
import type { ClassPrompt } from '../events/homeEventTypes.ts';
import { EventCard, EventText } from './EventCard.tsx';
import type { EventCardProps } from './homeEventActions.ts';
import { useCardAction } from './useCardAction.ts';

export function SubstitutionPromptCard({ event, actions }: EventCardProps<'dsb-available'>) {
  const detail = event.schoolName
    ? 'pultino kann den Plan deiner Schule für dich lesen.'
    : 'pultino kann den Vertretungsplan für dich lesen.';
  return (
    <EventCard
      tone="var(--hue-indigo)"
      icon={<Repeat />}
      dismiss={{ label: 'Ausblenden', onDismiss: actions.onDismissDsb }}
    >
      <EventText title="Vertretungen automatisch" detail={detail}>
        <Button size="sm" variant="tone" onClick={actions.onOpenDsb}>
          Ansehen
        </Button>
      </EventText>
    </EventCard>
  );
}

export function RegionPromptCard({ actions }: EventCardProps<'region'>) {
  return (
    <EventCard tone="var(--hue-red)" icon={<MapPin />}>
      <EventText
        title="Bundesland fehlt"
        detail="Ohne Bundesland kennt pultino deine Ferien nicht."
      >
        <Button size="sm" variant="tone" onClick={actions.onOpenRegion}>
          Jetzt auswählen
        </Button>
      </EventText>
    </EventCard>
  );
}

export function BirthDatePromptCard({ actions }: EventCardProps<'birthdate'>) {
  const [birthDate, setBirthDate] = useState('');
  const { run, busy, error } = useCardAction('Geburtsdatum konnte nicht gespeichert werden:');
  return (
    <EventCard tone="var(--hue-indigo)" icon={<Cake />}>
      <EventText
        title="Wann hast du Geburtstag?"
        detail={birthDateError(birthDate) ?? 'Sieht niemand außer dir – auch keine Mitschüler.'}
        error={error}
      >
        {/* biome-ignore lint/a11y/noLabelWithoutControl: the input is inside */}
        <label className="min-w-36 flex-1">
          <span className="vh">Geburtsdatum</span>
          <BirthDateInput value={birthDate} onChange={setBirthDate} />
        </label>
        <Button
          variant="tone"
          disabled={busy || !meetsMinimumAge(birthDate)}
          onClick={() => run(() => actions.onSaveBirthDate(birthDate))}
        >
          {busy ? 'Speichert…' : 'Speichern'}
        </Button>
      </EventText>
    </EventCard>
  );
}

export function LateYearCard({ event, actions }: EventCardProps<'late-year'>) {
  const { schoolYear, levels } = event;
  const { run, busy, error } = useCardAction('Klasse konnte nicht gespeichert werden:');
  const answer = (isSecondUpperYear: boolean) =>
    run(() => actions.onAnswerLateYear(isSecondUpperYear));
  return (
    <EventCard tone="var(--hue-red)" icon={<GraduationCap />}>
      <EventText
        title={`${schoolYear} in Klasse ${levels.named}?`}
        detail={`Dein Planer zählt dieses Schuljahr als Klasse ${levels.shown}.`}
        error={error}
      >
        <Button size="sm" variant="tone" busy={busy} onClick={() => answer(true)}>
          Ja, Klasse {levels.named}
        </Button>
        <Button size="sm" disabled={busy} onClick={() => answer(false)}>
          Nein
        </Button>
      </EventText>
    </EventCard>
  );
}

export function ClassJoinPromptCard({ event, actions }: EventCardProps<'class-join'>) {
  const admissionHint = useAdmissionHint();
  return (
    <EventCard
      icon={<School />}
      onClick={actions.onOpenClasses}
      dismiss={{ label: 'Später erinnern', onDismiss: actions.onSnoozeClasses }}
    >
      <EventText {...classPromptTexts(event, admissionHint)} />
    </EventCard>
  );
}

export function ClassCourseCard({ event, actions }: EventCardProps<'class-course'>) {
  const { subjectName, groupIds } = event;
  const { run, busy, error } = useCardAction('Kurs konnte nicht ausgeblendet werden:');
  return (
    <EventCard icon={<BookMarked />}>
      <EventText
        title={`Für ${subjectName} gibt es einen Kurs.`}
        detail="Was dort geteilt wird, bekommst du erst, wenn du beitrittst."
        error={error}
      >
        <Button size="sm" variant="tone" onClick={actions.onOpenClasses}>
          Ansehen
        </Button>
        <Button size="sm" busy={busy} onClick={() => run(() => actions.onDeclineCourses(groupIds))}>
          Nicht mein Kurs
        </Button>
      </EventText>
    </EventCard>
  );
}

export function CourseStepCard({ event, actions }: EventCardProps<'course-step'>) {
  const { request } = event;
  return (
    <EventCard icon={<GraduationCap />} onClick={() => actions.onDecideCourses(request)}>
      <EventText
        title={`Klasse ${request.toGrade} hat begonnen`}
        detail="Entscheide, welche Kurse du weiterführst."
      />
    </EventCard>
  );
}

function classPromptTexts(prompt: ClassPrompt, admissionHint: string) {
  const { needsSchool, isOberstufe, requestedClass, isReturning } = prompt;
  if (requestedClass) {
    return {
      title: `${requestedClass}: Anfrage läuft`,
      detail: admissionHint,
    };
  }
  if (needsSchool) {
    return {
      title: 'An welcher Schule bist du?',
      detail: `Danach findest du deine ${isOberstufe ? 'Kurse' : 'Klasse'}.`,
    };
  }
  return {
    title: isOberstufe ? 'Tritt deinen Kursen bei' : 'Tritt deiner Klasse bei',
    detail: isReturning
      ? 'Deine Schule ist jetzt geprüft: Alle treten einmal neu bei.'
      : 'Damit du Hausaufgaben & mehr automatisch teilst.',
  };
}

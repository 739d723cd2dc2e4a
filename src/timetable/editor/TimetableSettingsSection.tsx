import { CalendarDays, Camera, Copy, Download, Plus } from 'lucide-react';
import { Suspense, useMemo, useState } from 'react';
import { useNavigate } from 'react-router';
import { isWeekRotationActive, lessonRunsInWeek } from '#/data/calendar/weekRotation.ts';
import { useAiFeatures, useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { useToday } from '#/data/hooks/useToday.ts';
import { useWeekResolver } from '#/data/hooks/useWeekResolver.ts';
import { useAppStore } from '#/data/store/store.ts';
import { isTooYoungForAi } from '#/shell/consent/ageRules.ts';
import { useAction } from '#/shell/hooks/useAction.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { classNames } from '#/shell/kit/classNames.ts';
import { EmptyCard } from '#/shell/kit/EmptyState.tsx';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { SaveFailure } from '#/shell/kit/SaveFailure.tsx';
import { TimetableShareDialog } from '../sharing/TimetableShareDialog.tsx';
import { LessonDialog, type LessonDialogProps } from './LessonDialog.tsx';
import { ScheduleToolbar, type TimetableTool } from './ScheduleToolbar.tsx';
import { ScheduleWeekTabs } from './ScheduleWeekTabs.tsx';
import { TimetableWeekGrid } from './TimetableWeekGrid.tsx';
import { UpperScheduleSplitHint } from './UpperScheduleSplitHint.tsx';
import { WeekRotationDialog } from './WeekRotationDialog.tsx';
import { lessonsToGridEntries } from './weekGrid.ts';

const TimetableScanModal = lazyPart(
  async () => (await import('../capture/TimetableScanModal.tsx')).TimetableScanModal,
  () => null,
);

/** The editor of the weekly timetable. */
export function TimetableSettingsSection() {
  const hasSubjects = useAppStore((state) => state.subjects.length > 0);
  const rotation = useAppStore((state) => state.settings?.weekRotation);
  const { schedule: hasAi } = useAiFeatures();
  const [tool, setTool] = useState<TimetableTool | null>(null);
  const close = () => setTool(null);

  const [pickedWeekId, setPickedWeekId] = useState<string | null>(null);
  const weeks = isWeekRotationActive(rotation) ? rotation.weeks : null;
  const currentWeekId = useWeekResolver()(new Date(useToday()));
  const shownWeekId = weeks?.some(({ id }) => id === pickedWeekId) ? pickedWeekId : currentWeekId;

  return (
    <>
      {hasSubjects ? (
        <div className="flex flex-col gap-3">
          <div
            className={classNames(
              'flex flex-wrap items-center gap-x-3.5 gap-y-2',
              !weeks && 'max-md:hidden',
            )}
          >
            {weeks && (
              <ScheduleWeekTabs
                weeks={weeks}
                shownWeekId={shownWeekId}
                currentWeekId={currentWeekId}
                onPick={setPickedWeekId}
                onManage={() => setTool('weeks')}
              />
            )}
            <ScheduleToolbar ghost showWeeks={!weeks} onOpen={setTool} />
          </div>
          <UpperScheduleSplitHint />
          <EditableWeek weekId={shownWeekId} onOpen={setTool} />
        </div>
      ) : (
        <NoSubjects onOpen={setTool} />
      )}
      {/* Outside both branches, because importing a timetable switches between them. */}
      <TimetableShareDialog
        open={tool === 'share' || tool === 'import'}
        initialTab={tool === 'import' ? 'import' : 'share'}
        onClose={close}
      />
      <WeekRotationDialog open={tool === 'weeks'} onClose={close} shownWeekId={shownWeekId} />
      {hasAi && (
        <Suspense>
          <TimetableScanModal
            open={tool === 'scan' || tool === 'edit'}
            mode={tool === 'edit' ? 'edit' : 'scan'}
            initialWeekId={shownWeekId}
            onWeekWritten={setPickedWeekId}
            onClose={close}
          />
        </Suspense>
      )}
    </>
  );
}

interface EditableWeekProps {
  /** Null without rotation weeks. */
  weekId: string | null;
  onOpen: (tool: TimetableTool) => void;
}

function EditableWeek({ weekId, onOpen }: EditableWeekProps) {
  const offersPhoto = useOffersPhoto();
  const lessons = useAppStore((state) => state.lessons);
  const subjects = useAppStore((state) => state.subjects);
  const entries = useMemo(
    () => lessonsToGridEntries(lessons, subjects, weekId),
    [lessons, subjects, weekId],
  );
  const [edited, setEdited] = useState<Pick<LessonDialogProps, 'initial' | 'defaults'>>();
  // Stays after the first lesson, because the grid would move up while the pupil taps on it.
  const [keepsHint, setKeepsHint] = useState(false);
  const hasHint = entries.length === 0 || keepsHint;
  const copying = useAction(useAppStore((state) => state.copyScheduleWeek));
  const weeks = useAppStore((state) => state.settings?.weekRotation?.weeks);
  const filledWeek = weeks?.find(
    ({ id }) => id !== weekId && lessons.some((lesson) => lessonRunsInWeek(lesson, id)),
  );

  function openTool(tool: TimetableTool) {
    setKeepsHint(false);
    onOpen(tool);
  }

  return (
    <>
      {hasHint && (
        <Notice kind="info">
          Tippe auf eine freie Stelle, um eine Stunde einzutragen.
          {weekId && filledWeek && (
            <div className="mt-2.5">
              <Button
                size="sm"
                icon={<Copy />}
                busy={copying.busy}
                disabled={entries.length > 0}
                onClick={() => copying.run(filledWeek.id, weekId)}
              >
                Plan der Woche {filledWeek.name} übernehmen
              </Button>
              <SaveFailure error={copying.error} />
            </div>
          )}
          {offersPhoto && (
            <div className="mt-2.5">
              <Button
                size="sm"
                variant="primary"
                icon={<Camera />}
                onClick={() => openTool('scan')}
              >
                Stundenplan abfotografieren
              </Button>
            </div>
          )}
        </Notice>
      )}
      <TimetableWeekGrid
        entries={entries}
        onEntryClick={(entry) => setEdited({ initial: lessons.find(({ id }) => id === entry.id) })}
        onEmptyClick={(slot) => {
          setKeepsHint(hasHint);
          setEdited({ defaults: { ...slot, weeks: weekId ? [weekId] : [] } });
        }}
        mobileToolbar={<ScheduleToolbar showWeeks={!weekId} onOpen={openTool} />}
      />
      <LessonDialog open={edited !== undefined} onClose={() => setEdited(undefined)} {...edited} />
    </>
  );
}

function NoSubjects({ onOpen }: { onOpen: (tool: TimetableTool) => void }) {
  const navigate = useNavigate();
  const { scheduleShare } = useFeatureFlags();
  const offersPhoto = useOffersPhoto();

  return (
    <EmptyCard
      icon={<CalendarDays />}
      title="Noch keine Fächer angelegt"
      description={
        offersPhoto
          ? `Fotografier deinen Papier-Stundenplan ab – die KI legt Fächer und Stunden automatisch an. Oder leg Fächer von Hand an${scheduleShare ? ' bzw. übernimm einen Plan per Code' : ''}.`
          : `Lege Fächer von Hand an${scheduleShare ? ' oder übernimm einen Stundenplan per Code' : ''}.`
      }
      action={
        <div className="flex flex-wrap justify-center gap-x-2">
          {offersPhoto && (
            <Button variant="primary" icon={<Camera />} onClick={() => onOpen('scan')}>
              Stundenplan abfotografieren
            </Button>
          )}
          <Button
            variant={offersPhoto ? 'plain' : 'primary'}
            icon={<Plus />}
            onClick={() => navigate('/einstellungen?section=subjects', { replace: true })}
          >
            Fach anlegen
          </Button>
          {scheduleShare && (
            <Button icon={<Download />} onClick={() => onOpen('import')}>
              Code eingeben
            </Button>
          )}
        </div>
      }
    />
  );
}

/** Whether the AI may read a photo of the timetable for the pupil, perhaps after a question. */
function useOffersPhoto(): boolean {
  const { schedule: hasAi } = useAiFeatures();
  const isTooYoung = useAppStore((state) => isTooYoungForAi(state.settings?.birthDate ?? ''));
  return hasAi && !isTooYoung;
}

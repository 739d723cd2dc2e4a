import { addDays, isSameDay } from '#/data/base/dates.ts';
import { useToday } from '#/data/hooks/useToday.ts';
import { useAppStore } from '#/data/store/store.ts';
import { SheetAppointmentRow } from '../../days/SheetRows.tsx';
import { useSubjectsById } from '../../tasks/useSubjectsById.ts';
import { useOpenHomeDialog } from '../dialogs/useOpenHomeDialog.ts';

/** Today's or tomorrow's appointments, also in the holidays. */
export function DayAppointments({ isTomorrow = false }: { isTomorrow?: boolean }) {
  const day = addDays(useToday(), isTomorrow ? 1 : 0);
  const tasks = useAppStore((state) => state.tasks);
  const subjectsById = useSubjectsById();
  const openDialog = useOpenHomeDialog();
  const appointments = tasks.filter(
    ({ kind, dueDate }) => kind === 'termin' && dueDate !== undefined && isSameDay(dueDate, day),
  );
  if (appointments.length === 0) return null;

  return (
    <section className="my-5">
      <h3 className="caps on-page mx-1 mb-2 font-sans">
        {isTomorrow ? 'TERMINE MORGEN' : 'TERMINE HEUTE'}
      </h3>
      <div className="card arrives grid gap-1.5 p-1.5">
        {appointments.map((task) => (
          <SheetAppointmentRow
            key={task.id}
            task={task}
            subject={subjectsById.get(task.subjectId)}
            onOpen={() => openDialog('taskDetail', { task })}
          />
        ))}
      </div>
    </section>
  );
}

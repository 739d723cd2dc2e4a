import { useAbitur } from '../choices/useAbitur.ts';

/** Where the order of the exam subjects decides which count twice in Block I, it says so. */
export function DoubledExams({ examSubjectIds }: { examSubjectIds: string[] }) {
  const { calculator, subjectsById } = useAbitur();
  if (!calculator.doublesFirstExams) return null;

  const [first, second] = examSubjectIds
    .flatMap((id) => subjectsById.get(id) ?? [])
    .filter(({ leistungsfach }) => leistungsfach);
  return (
    <p className="small">
      In Block I zählen nur P1 und P2 doppelt
      {second && `, zurzeit ${first.name} und ${second.name}`}. Wähle diese beiden zuerst.
    </p>
  );
}

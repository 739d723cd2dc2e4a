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
      {second
        ? `In Block I zählen nur P1 und P2 doppelt, zurzeit ${first.name} und ${second.name}. Stimmt das nicht, wähl das falsche Fach ab und dann neu: So rückt es nach hinten.`
        : 'In Block I zählen nur P1 und P2 doppelt. Wähle diese beiden zuerst.'}
    </p>
  );
}

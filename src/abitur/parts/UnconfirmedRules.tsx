import { useAbitur } from '../choices/useAbitur.ts';

/** Says so where nobody has compared all of the state's rules with its ordinance yet. */
export function UnconfirmedRules() {
  const { calculator } = useAbitur();
  if (!calculator.isUnconfirmed) return null;

  const { stateName } = calculator;
  const ofState = stateName === 'Saarland' ? 'vom Saarland' : `von ${stateName}`;
  return (
    <p className="small">
      Die Abiturregeln {ofState} haben wir noch nicht vollständig mit der Verordnung verglichen. Die
      genaue Note kennt deine Schule.
    </p>
  );
}

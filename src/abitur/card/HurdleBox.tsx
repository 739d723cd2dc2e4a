import { Notice } from '#/shell/kit/Notice.tsx';
import type { AbiturView } from '../choices/abiturView.ts';
import type { AbiturResult } from '../engine/abiturResult.ts';
import { type Hurdle, missedHurdles } from '../engine/hurdles.ts';

/** Lists the missed hurdles if the prognosis is a fail. */
export function HurdleBox({ view: { result, isAtRisk } }: { view: AbiturView }) {
  if (result.hjlSchnitt === null || !isAtRisk) return null;

  const lines = [
    ...missedHurdles(result).map((hurdle) => hurdleText(hurdle, result)),
    ...result.missedConditions,
  ];
  return (
    <Notice kind="warning" title="Abitur-Hürden laut Prognose gefährdet:">
      <ul className="list-disc pl-4">
        {lines.map((line) => (
          <li key={line}>{line}</li>
        ))}
      </ul>
    </Notice>
  );
}

function hurdleText(hurdle: Hurdle, result: AbiturResult): string {
  switch (hurdle) {
    case 'blockI':
      return `Block I unter 200 Punkten (${result.prognoseBlockI} P)`;
    case 'blockII':
      return `Block II unter 100 Punkten (${result.prognoseBlockII} P)`;
    case 'deficits':
      return `${result.defiziteBlockI} Unterpunktungen in Block I (max. ${result.maxDefiziteBlockI} erlaubt)`;
    case 'advancedDeficits':
      return `${result.defiziteLK} Unterpunktungen im Leistungskursbereich (max. ${result.maxDefiziteLK} erlaubt)`;
    case 'basicDeficits':
      return `${result.defiziteGK} Unterpunktungen außerhalb der Leistungskurse (max. ${result.maxDefiziteGK} erlaubt)`;
    case 'doubledPoints':
      return `${Math.floor(result.doubledPoints)} von mind. ${result.minDoubledPoints} Punkten in den Leistungsfächern (doppelt gewertet)`;
    case 'otherPoints':
      return `${Math.floor(result.otherPoints)} von mind. ${result.minOtherPoints} Punkten außerhalb der Leistungsfächer`;
    case 'zeroCourse':
      return 'Mindestens ein Kurs mit 0 Punkten eingebracht';
    case 'zeroOutside':
      return 'Mindestens ein Kurs mit 0 Punkten (auch nicht eingebrachte zählen)';
    case 'passedExams':
      return `Nur ${result.passedExamsCount} von mind. ${result.minPassedExamsCount} Prüfungen mit ≥ 5 Punkten`;
    case 'advancedExam':
      return 'Kein Leistungsfach (LF/LK) mit ≥ 5 Punkten in der Prüfung';
    case 'zeroExam':
      return 'Mindestens eine Abiturprüfung mit 0 Punkten';
  }
}

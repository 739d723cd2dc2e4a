import { Check, Lock, ScanText, Users } from 'lucide-react';
import { isoLocal } from '#/data/base/dates.ts';
import { formatIsoDateLong } from '#/shell/consent/ageRules.ts';
import { Notice } from '#/shell/kit/Notice.tsx';
import { useAnswerInView } from '#/shell/kit/useAnswerInView.ts';
import { DecisionButtons, type DecisionProps, Seal, StatusPanel } from './LetterParts.tsx';

const TOPICS = [
  {
    Icon: ScanText,
    title: 'KI-Funktionen',
    text: 'Fotos von Tafel oder Hausaufgabenheft, eigene Texte und handgeschriebene Notizen werden ausgewertet – daraus entstehen Aufgaben, Stundenpläne, Karteikarten und Übungsfragen.',
    facts: [
      'Auch Angaben aus dem Planer werden übertragen, wenn eine Funktion sie braucht, etwa Aufgaben, Stundenplan oder Noten',
      'Verarbeitung bei Mistral AI in der EU',
      'Die Daten werden nicht zum Training von KI-Modellen verwendet',
      'Kein Chatbot, der Hausaufgaben löst',
      'Erst ab 13 Jahren',
    ],
  },
  {
    Icon: Users,
    title: 'Freunde & Teilen',
    text: 'Mit Freundinnen und Freunden vernetzen und gemeinsam lernen: Hausaufgaben mit der Klasse teilen, Karteikarten-Kästen verschicken, Beiträge posten. Freunde sehen Anzeigename, optionales Profilbild und Lernzeit, außerdem den Stundenplan und was gerade gelernt wird (beides abschaltbar).',
    facts: [
      'Geteilte Hausaufgaben sehen nur Freunde oder Mitschüler aus gemeinsamen Klassen und Kursen',
      'Beiträge sehen nur ausgewählte Freunde, Karteikarten-Kästen nur, wer sie oder ihren Link geschickt bekommt',
      'Beiträge lassen sich melden, andere Nutzer blockieren',
    ],
  },
];

/** Lets a parent consent to friends, sharing and AI features, refuse, or withdraw the consent. */
export function ConsentDecision({ info, who, deciding }: DecisionProps) {
  if (info.childDecides) {
    return (
      <StatusPanel icon={<Check />} hue="emerald" title={`${who} entscheidet jetzt selbst`}>
        Ab 16 Jahren braucht es für Freunde, Teilen und KI-Funktionen keine Zustimmung der Eltern
        mehr. Sie müssen nichts tun.
      </StatusPanel>
    );
  }
  if (info.status === 'revoked') {
    return (
      <StatusPanel
        icon={<Lock />}
        hue="sky"
        title="Freunde, Teilen und KI-Funktionen bleiben gesperrt"
      >
        Ihre Entscheidung ist gespeichert. pultino funktioniert für {who} weiterhin ganz normal.
        Soll {who} die Funktionen später doch nutzen, kann aus der App eine neue Anfrage an Sie
        geschickt werden.
      </StatusPanel>
    );
  }

  const isGranted = info.status === 'granted';
  return (
    <>
      {isGranted ? <Thanks who={who} decidedAt={info.decidedAt} /> : <Question who={who} />}
      <div className="letter-paper letter-topics">
        {TOPICS.map((topic) => (
          <Topic key={topic.title} {...topic} />
        ))}
      </div>
      <Notice kind="info">
        Noten, Hausaufgaben und Stundenplan funktionieren für {who} auch ohne Ihre Zustimmung.
      </Notice>
      <DecisionButtons
        deciding={deciding}
        revokeLabel={isGranted ? 'Zustimmung zurückziehen' : 'Nicht zustimmen'}
        grantLabel={isGranted ? undefined : 'Zustimmen'}
      />
      <p className="mt-[14px] text-balance text-center text-[0.875rem] text-second">
        {isGranted
          ? 'Danach sind Freunde, Teilen und KI-Funktionen wieder gesperrt.'
          : 'Sie können Ihre Zustimmung jederzeit über den Link in der E-Mail zurückziehen.'}
      </p>
    </>
  );
}

function Question({ who }: { who: string }) {
  return (
    <>
      <h1>
        {who} möchte mit Freunden lernen und{' '}
        <span className="whitespace-nowrap">KI-Funktionen</span> nutzen
      </h1>
      <p>
        Bei Nutzerinnen und Nutzern unter 16 Jahren schalten wir diese Funktionen nur mit Zustimmung
        der Eltern frei. Hier sehen Sie, was dabei passiert.
      </p>
    </>
  );
}

function Thanks({ who, decidedAt }: { who: string; decidedAt?: string | null }) {
  // Otherwise a phone would still show the end of the page, where "Zustimmen" was.
  const thanks = useAnswerInView<HTMLDivElement>();
  const day = decidedAt && formatIsoDateLong(isoLocal(new Date(decidedAt)));
  return (
    <div ref={thanks} role="status">
      <Seal icon={<Check />} hue="emerald" />
      <h1>Vielen Dank für Ihre Zustimmung</h1>
      <p>
        {who} kann jetzt mit Freunden lernen und KI-Funktionen nutzen
        {day && ` – zugestimmt am ${day}`}.
      </p>
    </div>
  );
}

function Topic({ Icon, title, text, facts }: (typeof TOPICS)[number]) {
  return (
    <section>
      <h2>
        <span className="chipicon size-[40px] rounded-[13px]">
          <Icon aria-hidden="true" />
        </span>
        {title}
      </h2>
      <p>{text}</p>
      <ul>
        {facts.map((fact) => (
          <li key={fact}>
            <Check className="tone" aria-hidden="true" />
            {fact}
          </li>
        ))}
      </ul>
    </section>
  );
}

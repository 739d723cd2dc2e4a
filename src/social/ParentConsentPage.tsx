import './parents/letter.css';
import { Clock, TriangleAlert, WifiOff } from 'lucide-react';
import { Link, useLocation } from 'react-router';
import { SUPPORT_EMAIL } from '#/data/device/hosts.ts';
import { useLandingLook } from '#/shell/appearance/useLandingLook.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { LoadingLine } from '#/shell/kit/LoadingLine.tsx';
import { BirthDateChangeDecision } from './parents/BirthDateChangeDecision.tsx';
import { ConsentDecision } from './parents/ConsentDecision.tsx';
import { StatusPanel } from './parents/LetterParts.tsx';
import { useConsentRequest } from './parents/useConsentRequest.ts';

/**
 * The page that a link in a mail to parents opens. The token is the URL's fragment. Browsers never
 * send that to the server, so no access log contains it.
 */
export function ParentConsentPage() {
  const token = useLocation().hash.slice(1);
  useLandingLook();
  return (
    <div className="letter-page">
      <header>
        <img src="/icon.png" alt="" className="size-8 rounded-[9px]" />
        pultino
      </header>
      <main>
        <Request key={token} token={token} />
      </main>
      <footer>
        <p>
          Fragen? Schreiben Sie uns an <a href={`mailto:${SUPPORT_EMAIL}`}>{SUPPORT_EMAIL}</a>
        </p>
        <nav>
          <Link to="/datenschutz">Datenschutzerklärung</Link>
          <Link to="/impressum">Impressum</Link>
        </nav>
      </footer>
    </div>
  );
}

function Request({ token }: { token: string }) {
  const { info, linkError, loading, deciding } = useConsentRequest(token);
  if (linkError) {
    return (
      <StatusPanel icon={<TriangleAlert />} hue="amber" title="Dieser Link funktioniert nicht">
        {linkError} Falls Sie mehrere E-Mails von pultino bekommen haben, nutzen Sie bitte den Link
        aus der neuesten. Sie kann auch an den anderen Elternteil gegangen sein.
      </StatusPanel>
    );
  }
  if (loading.error) {
    return (
      <StatusPanel icon={<WifiOff />} hue="amber" title="Die Anfrage ließ sich nicht laden">
        {loading.error}
        <Button variant="primary" className="mx-auto mt-5 flex" onClick={() => loading.run()}>
          Noch einmal versuchen
        </Button>
      </StatusPanel>
    );
  }
  if (!info) {
    return (
      <div className="letter-paper letter-status">
        <LoadingLine>Einen Moment, die Anfrage wird geladen …</LoadingLine>
      </div>
    );
  }

  const who = info.childName || 'Ihr Kind';
  if (info.status === 'pending' && info.expired) {
    return (
      <StatusPanel icon={<Clock />} hue="amber" title="Dieser Link ist abgelaufen">
        Aus Sicherheitsgründen gilt der Link 30 Tage. {who} kann in der App eine neue E-Mail an Sie
        anfordern.
      </StatusPanel>
    );
  }
  const Decision = info.kind === 'birthDate' ? BirthDateChangeDecision : ConsentDecision;
  return <Decision info={info} who={who} deciding={deciding} />;
}

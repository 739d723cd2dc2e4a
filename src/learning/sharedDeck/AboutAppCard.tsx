import { Globe, Sparkles } from 'lucide-react';
import { Link } from 'react-router';
import { APP_STORE_PAGE, absolutePublicUrl, HAS_ANDROID_DOWNLOAD } from '#/data/device/hosts.ts';
import { AppleLogoIcon } from '#/shell/kit/AppleLogoIcon.tsx';
import { Badge } from '#/shell/kit/Badge.tsx';
import { Card } from '#/shell/kit/Card.tsx';

export function AboutAppCard() {
  return (
    <Card tone="var(--theme-primary)" className="grid justify-items-center gap-3 py-7 text-center">
      <Badge icon={<Sparkles aria-hidden="true" />}>Mit pultino erstellt</Badge>
      <h2 className="font-bold text-xl">Dein All-in-One-Begleiter für alle Schularten</h2>
      <p className="max-w-lg text-second">
        Stundenplan, Hausaufgaben, Notenberechnung (inkl. Oberstufe & Abitur) sowie smarte
        Karteikarten – alles an einem Ort.
      </p>
      <div className="mt-1 flex flex-wrap justify-center gap-2 max-sm:*:w-full">
        {APP_STORE_PAGE && (
          <a href={APP_STORE_PAGE} target="_blank" rel="noreferrer" className="btn soft">
            <AppleLogoIcon /> Kostenlos für iOS laden
          </a>
        )}
        <Link to="/setup" className="btn soft">
          <Globe aria-hidden="true" /> Im Browser starten
        </Link>
      </div>
      {HAS_ANDROID_DOWNLOAD && (
        <a
          href={`${absolutePublicUrl('/')}#download`}
          target="_blank"
          rel="noreferrer"
          className="btn sm text"
        >
          Android APK & weitere Downloads →
        </a>
      )}
    </Card>
  );
}

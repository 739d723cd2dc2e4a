import { Check, Copy, ListOrdered, MonitorSmartphone } from 'lucide-react';
import { type ReactNode, useRef, useState } from 'react';
import { APP_STORE_PAGE, HAS_ANDROID_DOWNLOAD } from '#/data/device/hosts.ts';
import { useCopy } from '#/shell/hooks/useCopy.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { RELEASE_PATH, useRelease } from '#/shell/updates/useRelease.ts';
import { StyledQrCode } from '#/social/qr/StyledQrCode.tsx';
import { SectionIntro, Tick } from '../frame/blocks.tsx';
import { useIsNear } from '../scrolling/useIsNear.ts';
import { androidWay, appStoreWay, type DownloadWay, webWay } from './downloadWays.tsx';
import { InstallGuideDialog } from './InstallGuideDialog.tsx';
import './download.css';

const COPIED_MS = 2200;
/** Shown when the release file does not state the size. */
const UNSTATED_SIZE_MB = '6.78';

export function DownloadSection() {
  const [isGuideOpen, setIsGuideOpen] = useState(false);

  return (
    <section className="landing-section landing-wrap" id="download">
      <SectionIntro
        pill={{ icon: <MonitorSmartphone />, text: 'App für alle Geräte' }}
        title="Hol dir pultino auf dein Gerät"
      >
        Such dir deinen Weg aus – ob eigenes iPhone, Android-Smartphone oder ein Schul-iPad ohne
        Rechte für den App Store.
      </SectionIntro>
      <ul className="landing-ways">
        {APP_STORE_PAGE && <WayCard way={appStoreWay(APP_STORE_PAGE)} />}
        {HAS_ANDROID_DOWNLOAD && <AndroidCard />}
        <WayCard way={webWay()}>
          <Button
            variant="text"
            className="landing-way-link"
            icon={<ListOrdered />}
            onClick={() => setIsGuideOpen(true)}
          >
            Kurzanleitung anzeigen
          </Button>
        </WayCard>
      </ul>
      <InstallGuideDialog open={isGuideOpen} onClose={() => setIsGuideOpen(false)} />
    </section>
  );
}

function AndroidCard() {
  const release = useRelease(RELEASE_PATH, UNSTATED_SIZE_MB);
  return <WayCard way={androidWay(release)} />;
}

function WayCard({ way, children }: { way: DownloadWay; children?: ReactNode }) {
  const { isCopied, copy } = useCopy(COPIED_MS);
  return (
    <li className="tone" style={{ '--tone': way.color }}>
      <div className="landing-way-tags">
        <span className="landing-way-name">
          {way.icon}
          {way.name}
        </span>
        {way.chips.map((chip) => (
          <span
            key={chip}
            className="badge min-h-[26px] bg-white px-[9px] text-second inset-ring inset-ring-line"
          >
            {chip}
          </span>
        ))}
      </div>
      <h3>{way.title}</h3>
      <p>{way.text}</p>
      <a className="btn landing-button" {...way.action.link}>
        {way.action.icon}
        {way.action.label}
      </a>
      <div className="landing-way-more">
        <Button
          variant="text"
          className="landing-way-link"
          icon={isCopied ? <Check /> : <Copy />}
          onClick={() => void copy(way.address)}
        >
          {isCopied ? 'Link kopiert!' : way.copyLabel}
        </Button>
        {children}
      </div>
      <WayQrCode way={way} />
      <footer>
        {way.ticks.map((tick) => (
          <Tick key={tick}>{tick}</Tick>
        ))}
      </footer>
    </li>
  );
}

function WayQrCode({ way }: { way: DownloadWay }) {
  const frame = useRef<HTMLDivElement>(null);
  // The QR code is only created near the viewport, because that takes a moment on a slow phone.
  const isNear = useIsNear(frame);
  return (
    <div className="landing-qr">
      <div ref={frame}>
        {isNear && (
          <StyledQrCode
            value={way.address}
            size={76}
            icon={way.icon}
            fgColor={way.color}
            className="p-2!"
          />
        )}
      </div>
      <p>
        <b className="title">{way.qrTitle}</b>
        <span className="meta">{way.qrText}</span>
      </p>
    </div>
  );
}

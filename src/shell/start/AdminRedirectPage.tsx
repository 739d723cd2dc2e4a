import { ShieldCheck } from 'lucide-react';
import { useEffect } from 'react';
import { adminUrl } from '#/data/device/hosts.ts';

/** The admin dashboard is a web site of its own. */
export function AdminRedirectPage() {
  const url = adminUrl();
  // Replaces this page in the history: otherwise Back would only redirect again.
  useEffect(() => location.replace(url), [url]);

  return (
    <main className="grid min-h-dvh place-items-center bg-[#0b0e16] p-4 text-[#cbd5e1]">
      <div className="grid w-full max-w-md justify-items-center gap-3 rounded-(--r-lg) border border-white/10 bg-[#151a26] p-8 text-center">
        <ShieldCheck aria-hidden="true" />
        <h1 className="text-xl text-white">Admin Dashboard</h1>
        <p>Das Admin Dashboard läuft als eigenständige Webseite. Du wirst weitergeleitet …</p>
        <a className="font-semibold text-[#7dd3fc] underline" href={url}>
          Zum Admin Dashboard
        </a>
      </div>
    </main>
  );
}

import { ChevronRight } from 'lucide-react';
import { useNavigate } from 'react-router';
import type { SubPage } from './mainTabs.ts';

/** On phones it tells where a sub-page belongs, and leads back there. */
export function SubPageBackPill({ sub }: { sub: SubPage }) {
  const navigate = useNavigate();
  const { parent, label, short } = sub;
  return (
    <button type="button" className="crumb glassbar" onClick={() => navigate(parent.path)}>
      <span className="vh">Zurück zu {parent.label}, hier: </span>
      <span className="p" aria-hidden="true">
        <parent.icon aria-hidden="true" />
        <span>{parent.label}</span>
      </span>
      <ChevronRight className="sep" aria-hidden="true" />
      <span className="here">
        <sub.icon aria-hidden="true" />
        <span className="max-[429.98px]:hidden">{label}</span>
        <span className="min-[430px]:hidden">{short}</span>
      </span>
    </button>
  );
}

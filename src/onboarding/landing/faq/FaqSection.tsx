import { ChevronDown, CircleQuestionMark, Mail } from 'lucide-react';
import { LEGAL_CONTACT } from '../../legal/legalContact.ts';
import { SectionIntro } from '../frame/blocks.tsx';
import { FAQ_ENTRIES } from './faqEntries.tsx';
import './faq.css';

const SUPPORT_LINK = `mailto:${LEGAL_CONTACT.email}?subject=${encodeURIComponent('pultino Support')}`;

export function FaqSection() {
  return (
    <section className="landing-section landing-wrap landing-faq" id="faq">
      <SectionIntro
        pill={{ icon: <CircleQuestionMark />, text: 'Häufige Fragen' }}
        title="Gut zu wissen"
      />
      {FAQ_ENTRIES.map(({ q, a }) => (
        <details key={q}>
          <summary>
            {q}
            <ChevronDown />
          </summary>
          <p>{a}</p>
        </details>
      ))}
      <div className="landing-support" id="support">
        <div>
          <h3>Noch eine Frage oder ein Problem?</h3>
          <p>
            Schreib uns eine E-Mail. Sag am besten dazu, welches Gerät du nutzt und was genau
            passiert.
          </p>
        </div>
        <div>
          <a className="btn soft min-h-[48px]" href={SUPPORT_LINK}>
            <Mail />
            E-Mail an den Support
          </a>
          <span className="small wrap-anywhere select-all">{LEGAL_CONTACT.email}</span>
        </div>
      </div>
    </section>
  );
}

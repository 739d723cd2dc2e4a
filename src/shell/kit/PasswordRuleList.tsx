import { Check } from 'lucide-react';
import { PASSWORD_RULES } from '#/data/services/authService.ts';

/** What a new password needs, ticked off while it is typed. */
export function PasswordRuleList({ password }: { password: string }) {
  return (
    <ul className="password-rules">
      {PASSWORD_RULES.map(({ label, isMet }) => (
        <li key={label} className={isMet(password) ? 'met' : undefined}>
          <span className="tick">
            <Check aria-hidden="true" />
          </span>
          <span>
            {label}
            <span className="vh">{isMet(password) ? ': erfüllt' : ': fehlt noch'}</span>
          </span>
        </li>
      ))}
    </ul>
  );
}

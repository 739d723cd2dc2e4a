import { PASSWORD_RULES } from '#/data/services/authService.ts';
import { SetupTick } from './SetupOption.tsx';

/** What a new password needs, ticked off while it is typed. */
export function PasswordRuleList({ password }: { password: string }) {
  return (
    <ul className="rules">
      {PASSWORD_RULES.map(({ label, isMet }) => (
        <li key={label} className={isMet(password) ? 'met' : undefined}>
          <SetupTick checked={isMet(password)} />
          {label}
        </li>
      ))}
    </ul>
  );
}

import { FormField } from './FormField.tsx';
import { PasswordRuleList } from './PasswordRuleList.tsx';

interface AccountFieldsProps {
  /** For a new account. */
  isNew: boolean;
  email: string;
  password: string;
  onEmail: (email: string) => void;
  onPassword: (password: string) => void;
}

/** Address and password, for signing in or up. */
export function AccountFields({ isNew, email, password, onEmail, onPassword }: AccountFieldsProps) {
  return (
    <>
      <FormField label="E-Mail">
        <input
          className="input"
          type="email"
          autoComplete="email"
          placeholder="z. B. lena@example.org"
          // biome-ignore lint/a11y/noAutofocus: the pupil has just asked for this field
          autoFocus
          value={email}
          onChange={({ target }) => onEmail(target.value)}
        />
      </FormField>
      <FormField label="Passwort" hint={isNew && <PasswordRuleList password={password} />}>
        <input
          className="input"
          type="password"
          autoComplete={isNew ? 'new-password' : 'current-password'}
          value={password}
          onChange={({ target }) => onPassword(target.value)}
        />
      </FormField>
    </>
  );
}

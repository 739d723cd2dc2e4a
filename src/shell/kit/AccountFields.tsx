import { PasswordRuleList } from './PasswordRuleList.tsx';
import { TextField } from './TextField.tsx';

export interface AccountFieldsProps {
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
      <TextField
        label="E-Mail"
        type="email"
        autoComplete="email"
        placeholder="z. B. lena@example.org"
        autoFocus
        value={email}
        onChange={onEmail}
      />
      <TextField
        label="Passwort"
        hint={isNew && <PasswordRuleList password={password} />}
        type="password"
        autoComplete={isNew ? 'new-password' : 'current-password'}
        value={password}
        onChange={onPassword}
      />
    </>
  );
}

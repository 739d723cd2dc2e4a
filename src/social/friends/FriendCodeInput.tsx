import type { InputHTMLAttributes } from 'react';
import { normalizeFriendCode } from '#/data/social/friendCodes.ts';
import { classNames } from '#/shell/kit/classNames.ts';
import type { FriendRequestForm } from './useFriendRequestForm.ts';

interface FriendCodeInputProps extends InputHTMLAttributes<HTMLInputElement> {
  request: FriendRequestForm;
}

export function FriendCodeInput({ request, className, ...rest }: FriendCodeInputProps) {
  return (
    <input
      className={classNames('input font-mono tracking-widest', className)}
      aria-label="Freundecode"
      autoCapitalize="characters"
      autoComplete="off"
      autoCorrect="off"
      spellCheck={false}
      enterKeyHint="send"
      value={request.code}
      onChange={(event) => request.fill(typedCode(event.target.value, request))}
      onKeyDown={(event) => event.key === 'Enter' && request.send()}
      {...rest}
    />
  );
}

/** What is typed behind a refused code replaces it. */
function typedCode(text: string, { code, message, isComplete }: FriendRequestForm): string {
  const isReplaced = message?.kind === 'error' && isComplete && text.startsWith(code);
  return normalizeFriendCode(isReplaced ? text.slice(code.length) : text);
}

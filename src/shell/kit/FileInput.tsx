import type { Ref } from 'react';

interface FileInputProps {
  /** For the button that opens it: `input.current?.click()`. */
  ref: Ref<HTMLInputElement>;
  accept: string;
  multiple?: boolean;
  /** A phone opens its camera at once. */
  capture?: 'environment';
  onPick: (files: File[]) => void;
}

/** Lets the pupil pick files; the input itself is never seen. */
export function FileInput({ onPick, ...input }: FileInputProps) {
  return (
    <input
      type="file"
      hidden
      onChange={({ target }) => {
        const files = [...(target.files ?? [])];
        // Otherwise picking the same file again would cause no change event.
        target.value = '';
        if (files.length > 0) onPick(files);
      }}
      {...input}
    />
  );
}

import { Notice } from '#/shell/kit/Notice.tsx';
import type { DataMessage } from './dataTexts.ts';

export function DataNotice({ kind, text }: DataMessage) {
  return (
    <div className="mb-3">
      <Notice kind={kind}>
        <span className="whitespace-pre-line">{text}</span>
      </Notice>
    </div>
  );
}

import { Undo2, WandSparkles } from 'lucide-react';
import type { SubmitEvent } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import { Notice } from '#/shell/kit/Notice.tsx';
import { TabSwitch } from '#/shell/kit/TabSwitch.tsx';
import type { TimetableAiEdit } from './useTimetableDraft.ts';

const INSTRUCTION_MAX = 500;

export function TimetableAiEditField({ aiEdit }: { aiEdit: TimetableAiEdit }) {
  const { text, busy, error, showBefore } = aiEdit;

  function submit(event: SubmitEvent) {
    event.preventDefault();
    aiEdit.submit();
  }

  return (
    <div className="flex flex-col gap-2">
      {aiEdit.last && <LastEdit aiEdit={aiEdit} />}
      <form className="flex gap-2" onSubmit={submit}>
        <input
          className="input min-w-0 flex-1 text-ellipsis"
          aria-label="Mit KI ändern"
          placeholder="Mit KI ändern, z. B. „alles 5 Minuten früher“"
          maxLength={INSTRUCTION_MAX}
          // Read-only while busy, because a disabled field would lose the focus.
          readOnly={busy}
          disabled={showBefore}
          value={text}
          onChange={(event) => aiEdit.setText(event.target.value)}
        />
        <Button
          type="submit"
          variant="soft"
          icon={<WandSparkles aria-hidden="true" />}
          busy={busy}
          disabled={showBefore || !text.trim()}
        >
          <span className="max-sm:sr-only">Ändern</span>
        </Button>
      </form>
      {error && <Notice>{error}</Notice>}
    </div>
  );
}

function LastEdit({ aiEdit }: { aiEdit: TimetableAiEdit }) {
  return (
    <div className="flex items-center justify-between gap-2">
      {aiEdit.last?.unchanged ? (
        <p className="small" role="status">
          Die KI hat nichts geändert.
        </p>
      ) : (
        <TabSwitch
          size="sm"
          layoutId="edit"
          value={aiEdit.showBefore ? 'before' : 'after'}
          onChange={(view) => aiEdit.setShowBefore(view === 'before')}
          options={[
            { value: 'before', label: 'Vorher' },
            { value: 'after', label: 'Nachher' },
          ]}
        />
      )}
      {!aiEdit.last?.unchanged && (
        <Button
          size="sm"
          variant="text"
          icon={<Undo2 />}
          disabled={aiEdit.busy}
          onClick={aiEdit.undo}
        >
          Rückgängig
        </Button>
      )}
    </div>
  );
}

import { CheckCheck } from 'lucide-react';
import { useState } from 'react';
import { Button } from '#/shell/kit/Button.tsx';
import type { AssistantAction } from '../../proposals/action.ts';
import { useChat } from '../useChatHandlers.ts';
import { ProposalCard } from './ProposalCard.tsx';
import { useProposals } from './useProposals.ts';

interface ProposalListProps {
  actions: AssistantAction[];
  /** Some proposals are alternatives, so they cannot be accepted all at once. */
  hasAlternatives: boolean;
  superseded: boolean;
}

export function ProposalList({ actions, hasAlternatives, superseded }: ProposalListProps) {
  const { states, run, runAll, undo, cancel } = useProposals(actions, superseded);
  const { thenFocusLine } = useChat();
  const [hasAcceptedAll, setHasAcceptedAll] = useState(false);
  const isWaiting = !superseded && states.some(({ status }) => status === 'idle');
  const offersAll = actions.length > 1 && isWaiting && !hasAlternatives && !hasAcceptedAll;

  function acceptAll() {
    setHasAcceptedAll(true);
    void runAll();
  }

  return (
    <>
      {offersAll && (
        <Button variant="soft" icon={<CheckCheck />} onClick={thenFocusLine(acceptAll)}>
          Alle {actions.length} übernehmen
        </Button>
      )}
      {actions.map((action, index) => (
        <ProposalCard
          // biome-ignore lint/suspicious/noArrayIndexKey: the proposals of an answer never change
          key={index}
          action={action}
          state={states[index]}
          superseded={superseded}
          onRun={(fill, instead) => run(index, fill, instead)}
          onUndo={() => undo(index)}
          onCancel={() => cancel(index)}
        />
      ))}
    </>
  );
}

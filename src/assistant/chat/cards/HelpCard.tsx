import { useAppStore } from '#/data/store/store.ts';
import { firstName } from '#/learning/focus/firstNames.ts';
import { assistantHelpExamples } from '../../questions/helpExamples.ts';
import { useChat } from '../useChatHandlers.ts';
import { AnswerRow } from './AnswerRow.tsx';
import { AssistantIcon } from './AssistantIcon.tsx';

export function HelpCard() {
  const { today, ask } = useChat();
  const friend = useAppStore((state) => state.friends.at(0)?.displayName);
  const examples = assistantHelpExamples(new Date(today), friend ? firstName(friend) : undefined);

  return (
    <>
      {examples.map(({ title, example, color, icon, query, fill }) => (
        <AnswerRow
          key={title}
          color={color}
          icon={icon}
          title={title}
          detail={[`„${example}“`]}
          trailing={<AssistantIcon name="open" />}
          label={`${query ? 'Fragen' : 'Anfangen'}: ${example}`}
          onClick={() => ask({ label: example, query, fill })}
        />
      ))}
      <p className="small px-1">
        Alles, was ich eintrage, ändere oder lösche, zeige ich dir vorher – gespeichert wird erst,
        wenn du bestätigst. Und du kannst es jederzeit rückgängig machen.
      </p>
    </>
  );
}

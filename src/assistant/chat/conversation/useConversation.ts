import { useCallback, useMemo, useRef, useState } from 'react';
import { newId } from '#/data/base/newId.ts';
import { backendFailureText } from '#/data/clients/connectionFailure.ts';
import { useAppStore } from '#/data/store/store.ts';
import { useAiConsent } from '#/shell/consent/useAiConsent.tsx';
import { readFriendDetails } from '#/social/presence/useFriendDetails.ts';
import { useHelpHint } from '../../help/useHelpHint.ts';
import { askForAiAccess } from './aiAccess.ts';
import type { ChatRequest } from './answerService.ts';
import type { ChatMessage, Conversation, ProposalEvent } from './messages.ts';
import { useChatStore } from './useChatStore.ts';

const FRIENDS_WAIT_MS = 1500;
const UNREACHABLE = 'pultino KI ist gerade nicht erreichbar.';

export type ShownMessage = ChatMessage & { id: string };

/** What the conversation can do with the capture bar and the page. */
export interface ChatFrame {
  /** Empties the line if it holds `sentText`. When a suggestion was sent, the typed text stays. */
  clearLine: (sentText: string) => void;
  fillLine: (text: string) => void;
  focusLine: () => void;
  close: () => void;
  /** Closes the chat and opens the page. */
  navigate: (path: string) => void;
}

export type ConversationDriver = ReturnType<typeof useConversation>['driver'];

/** Stores the messages and answers one request at a time. */
export function useConversation({ clearLine, navigate }: ChatFrame) {
  const { messages, log } = useLog();
  const { requestAiAccess, consentDialog } = useAiAccess();
  const readData = useChatStore();
  const [isThinking, setIsThinking] = useState(false);
  // A ref, because a second tap can come before the next render.
  const isBusy = useRef(false);

  /** Resolves to false if the request was not accepted or has failed. */
  const askAssistant = useCallback(
    async (request: ChatRequest): Promise<boolean> => {
      if (isBusy.current || request.text.trim() === '') return false;
      isBusy.current = true;
      setIsThinking(true);
      const conversation = log.read();
      if (!request.files) {
        log.add({ role: 'user', content: request.text });
        clearLine(request.text);
      }
      try {
        const [{ answerRequest }] = await Promise.all([
          import('./answerService.ts').catch(failToLoad),
          // The friends' timetables get a short time to load; the answer says if they are missing.
          Promise.race([readFriendDetails(), pause(FRIENDS_WAIT_MS)]),
        ]);
        const showHelpHint = useHelpHint.getState().show;
        const sources = { conversation, readData, requestAiAccess, showHelpHint };
        const answer = await answerRequest(request, sources);
        log.add(answer.message);
        if (answer.openPath) navigate(answer.openPath);
        return true;
      } catch (cause) {
        const content = backendFailureText(cause, UNREACHABLE);
        log.add({ role: 'assistant', content, failed: true });
        return false;
      } finally {
        isBusy.current = false;
        setIsThinking(false);
      }
    },
    [log, readData, requestAiAccess, clearLine, navigate],
  );

  const driver = useMemo(
    () => ({ log, askAssistant, readData, requestAiAccess, isBusy: () => isBusy.current }),
    [log, askAssistant, readData, requestAiAccess],
  );
  return { messages, isThinking, driver, consentDialog };
}

function pause(ms: number): Promise<void> {
  return new Promise((done) => setTimeout(done, ms));
}

function failToLoad(error: unknown): never {
  console.warn('askAssistant error:', error);
  throw new Error(UNREACHABLE);
}

function useLog() {
  const [messages, setMessages] = useState<ShownMessage[]>([]);
  const [log] = useState(() => createLog(setMessages));
  return { messages, log };
}

function createLog(onChange: (messages: ShownMessage[]) => void) {
  let messages: ShownMessage[] = [];
  let events: ProposalEvent[] = [];
  return {
    read: (): Conversation => ({ messages, events }),
    add(...added: ChatMessage[]) {
      messages = [...messages, ...added.map((message) => ({ ...message, id: newId() }))];
      onChange(messages);
    },
    addEvent(event: ProposalEvent) {
      events = [...events, event];
    },
    clear() {
      messages = [];
      events = [];
      onChange(messages);
    },
  };
}

function useAiAccess() {
  const { checkConsent, modal } = useAiConsent();
  const requestAiAccess = useCallback(
    (mayAsk?: boolean) => askForAiAccess(useAppStore.getState, checkConsent, mayAsk),
    [checkConsent],
  );
  return { requestAiAccess, consentDialog: modal };
}

import { type ReactNode, Suspense, useMemo, useRef, useState } from 'react';
import { useNavigate } from 'react-router';
import { isMotionReduced } from '#/shell/hooks/reducedMotion.ts';
import { useDelay } from '#/shell/hooks/useDelay.ts';
import { lazyPart } from '#/shell/kit/lazyPart.tsx';
import { useLayer } from '#/shell/layers/useLayer.ts';
import type { CaptureChat, ChatLine } from '../capture/bar/captureChat.tsx';
import { AttachButton, AttachmentPills } from './attachments/AttachButton.tsx';
import { addAttachments } from './attachments/attachmentFiles.ts';
import { attachmentMessages, GREETING } from './conversation/messages.ts';
import { type ChatFrame, useConversation } from './conversation/useConversation.ts';

/** How long the bar takes to narrow before the chat opens. */
const OPENING_MS = 260;

const ChatPanel = lazyPart(
  async () => (await import('./ChatPanel.tsx')).ChatPanel,
  () => null,
);

/** The chat of the capture bar on the page `path`. The caller must render `consentDialog`. */
export function useAssistantChat(path: string): { chat: CaptureChat; consentDialog: ReactNode } {
  const { state, lineRef, reveal, restoreLine, frame } = useChatFrame(path);
  const { messages, isThinking, driver, consentDialog } = useConversation(frame);
  const [files, setFiles] = useState<File[]>([]);
  const { log } = driver;

  function openAssistantChat() {
    lineRef.current?.blur();
    if (log.read().messages.length === 0) log.add(GREETING);
    restoreLine();
    reveal();
  }

  function send(line: string) {
    if (state === 'opening' || driver.isBusy()) return;
    const text = line.trim();
    if (state === 'open' && files.length > 0) {
      log.add(...attachmentMessages({ files, note: text }));
      setFiles([]);
      frame.clearLine(text);
      return;
    }
    if (state === 'closed') {
      log.clear();
      reveal();
    }
    void driver.askAssistant({ text });
  }

  function attach(picked: File[]) {
    setFiles(addAttachments(files, picked));
    lineRef.current?.focus();
  }

  const chat: CaptureChat = {
    state,
    isBusy: isThinking,
    hasAttachments: files.length > 0,
    open: openAssistantChat,
    send,
    lineRef,
    attachButton: <AttachButton count={files.length} onPick={attach} />,
    attachments: <AttachmentPills files={files} onChange={setFiles} />,
    // Stays mounted while the chat is closed, so that a confirmed proposal is not offered again.
    panel: messages.length > 0 && (
      <Suspense fallback={null}>
        <ChatPanel isOpen={state === 'open'} {...{ messages, isThinking, driver, frame }} />
      </Suspense>
    ),
  };
  return { chat, consentDialog };
}

/** Opens and closes the chat, and gives it access to the bar's line. */
function useChatFrame(path: string) {
  const navigateTo = useNavigate();
  const lineRef = useRef<ChatLine>(null);
  /** A question that was not sent before the chat closed; it is shown again with the chat. */
  const unsent = useRef('');
  /** An entry that was in the line when the chat opened; if unchanged, it is kept on closing. */
  const entry = useRef('');
  const [state, setState] = useState<CaptureChat['state']>('closed');
  useDelay(state === 'opening', OPENING_MS, () => setState('open'));

  const [seenPath, setSeenPath] = useState(path);
  if (path !== seenPath) {
    setSeenPath(path);
    setState('closed');
  }

  const frame = useMemo((): ChatFrame => {
    function close() {
      const text = lineRef.current?.text ?? '';
      setState('closed');
      if (text && text === entry.current) return;
      unsent.current = text;
      lineRef.current?.fill('');
    }
    return {
      clearLine(sentText) {
        if (lineRef.current?.text.trim() === sentText) lineRef.current.fill('');
      },
      close,
      focusLine: () => lineRef.current?.focus(),
      fillLine: (text: string) => lineRef.current?.fill(text),
      navigate(to: string) {
        close();
        void navigateTo(to);
      },
    };
  }, [navigateTo]);
  useLayer(state !== 'closed', frame.close);

  const reveal = () => setState(isMotionReduced() ? 'open' : 'opening');
  function restoreLine() {
    entry.current = lineRef.current?.text ?? '';
    if (!entry.current) lineRef.current?.fill(unsent.current);
  }
  return { state, lineRef, reveal, restoreLine, frame };
}

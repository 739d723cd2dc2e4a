import { NO_PROPOSAL_REPLY, type ProposalStatus } from '../../questions/conversation/tidyReply.ts';
import { withFullStop } from '../../questions/sentences.ts';
import { type Conversation, hasWaitingProposals, WAITING_REPLY } from './messages.ts';

/** What the chat can truly say about its proposals, whatever the AI claims. */
export function proposalStatus(conversation: Conversation): ProposalStatus {
  if (hasWaitingProposals(conversation)) return { isWaiting: true, text: WAITING_REPLY };
  const [accepted] = /^.*(?= → bestätigt)/.exec(conversation.events.at(-1)?.line ?? '') ?? [];
  const text = accepted
    ? `Zuletzt hast du das bestätigt: ${withFullStop(accepted)} Sonst liegt gerade kein Vorschlag von mir vor.`
    : NO_PROPOSAL_REPLY;
  return { isWaiting: false, text };
}

import { openBackend } from '../clients/backend.ts';

type SocialEvent =
  | { type: 'friend_request' | 'friend_accept'; friendshipId: string }
  | { type: 'post' | 'reaction'; postId: string }
  | { type: 'comment' | 'comment_reaction'; commentId: string }
  | { type: 'shared_task'; taskId: string }
  | { type: 'deck'; deckId: string }
  | { type: 'class_join_request'; requestId: string };

/** Makes the backend notify the pupils whom the event concerns. Does not wait for the response. */
export function notifySocial(event: SocialEvent): void {
  send(event).catch((error) => console.warn('notifySocial error:', error));
}

async function send(body: SocialEvent): Promise<void> {
  const backend = await openBackend();
  const answer = await backend?.functions.invoke('social-notify', { body });
  if (answer?.error) throw answer.error;
}

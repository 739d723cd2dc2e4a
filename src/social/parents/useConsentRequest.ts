import { useEffect, useEffectEvent, useState } from 'react';
import * as v from 'valibot';
import { now } from '#/data/base/clock.ts';
import { callParentConsentFunction } from '#/data/services/parentConsentService.ts';
import { useAction } from '#/shell/hooks/useAction.ts';

const STATUS = v.picklist(['pending', 'granted', 'revoked', 'confirmed', 'rejected']);

const CONSENT_INFO = v.object({
  childName: v.nullish(v.string()),
  kind: v.string(),
  status: STATUS,
  expired: v.boolean(),
  /** ISO time. */
  decidedAt: v.nullish(v.string()),
  /** YYYY-MM-DD, as is `newBirthDate`; both exist only for the kind "birthDate". */
  oldBirthDate: v.nullish(v.string()),
  newBirthDate: v.nullish(v.string()),
  /** The child is 16 by now, and needs no consent. */
  childDecides: v.optional(v.boolean()),
});

export type ParentConsentInfo = v.InferOutput<typeof CONSENT_INFO>;

export type Decision = 'grant' | 'revoke';

export interface Deciding {
  /** The decision that is being sent. */
  sending: Decision | null;
  error: string | null;
  decide: (decision: Decision) => void;
}

const NOT_FOUND = 404;

/** Loads the request behind the link in a parent's mail, and sends the parent's decision. */
export function useConsentRequest(token: string) {
  const [info, setInfo] = useState<ParentConsentInfo | null>(null);
  const [linkError, setLinkError] = useState(token ? null : 'Dieser Link ist unvollständig.');
  const [lastDecision, setLastDecision] = useState<Decision | null>(null);

  const loading = useAction(async () => {
    const reply = await callParentConsentFunction({ action: 'info', token }).catch((error) => {
      if (error.cause !== NOT_FOUND) throw error;
      setLinkError(error.message);
    });
    if (reply) setInfo(v.parse(CONSENT_INFO, reply));
  }, textForParents);
  const load = useEffectEvent(() => void loading.run());
  useEffect(() => {
    if (token) load();
  }, [token]);

  const action = useAction(async (decision: Decision) => {
    setLastDecision(decision);
    const reply = await callParentConsentFunction({ action: 'decide', token, decision });
    const { status } = v.parse(v.object({ status: STATUS }), reply);
    setInfo((last) => last && { ...last, status, decidedAt: new Date(now()).toISOString() });
  }, textForParents);

  const deciding: Deciding = {
    sending: action.busy ? lastDecision : null,
    error: action.error,
    decide: action.run,
  };
  return { info, linkError, loading, deciding };
}

/** Only what the function refuses is written for parents; all other texts are for pupils. */
function textForParents(error: unknown): string {
  const { message, cause } = error as Error;
  const isRefusal = typeof cause === 'number' && cause < 500;
  return isRefusal
    ? message
    : 'Das hat gerade nicht geklappt. Bitte prüfen Sie Ihre Internetverbindung und versuchen Sie es noch einmal.';
}

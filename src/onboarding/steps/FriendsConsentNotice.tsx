import { useAppStore } from '#/data/store/store.ts';
import { ParentalConsentScreen } from '#/shell/consent/ParentalConsentScreen.tsx';
import type { Person } from '#/shell/consent/useIntroduction.ts';
import { useParentConsent } from '#/shell/consent/useParentConsent.ts';
import { Marked, SetupFooter, SetupSecondaryButton } from '#/shell/setup/SetupScreen.tsx';

/** Replaces the friends step for a pupil under 16 without the consent of the parents. */
export function FriendsConsentNotice({ person, next }: { person: Person; next: () => void }) {
  const consent = useParentConsent(useAppStore((state) => state.authUser?.id));
  return (
    <ParentalConsentScreen
      person={person}
      title={
        <>
          <Marked>Freunde</Marked> kommen gleich
        </>
      }
      sub="Sobald deine Eltern zustimmen, kannst du Freunde hinzufügen. Geht auch später unter Socials."
      footer={
        consent?.status === 'pending' ? (
          <SetupFooter next={next} />
        ) : (
          <SetupSecondaryButton onClick={next}>Überspringen</SetupSecondaryButton>
        )
      }
    />
  );
}

import { Marked, SetupFooter, SetupScreen } from '#/shell/setup/SetupScreen.tsx';

/** Replaces the friends step for a pupil under 16 without the consent of the parents. */
export function FriendsConsentNotice({ next }: { next: () => void }) {
  return (
    <SetupScreen
      title={
        <>
          <Marked>Freunde</Marked> kommen gleich
        </>
      }
      sub="Freunde, Teilen und KI brauchen unter 16 die Zustimmung deiner Eltern. Nach dem Einrichten kannst du ihnen unter Socials mit einem Tipp eine kurze E-Mail schicken."
      footer={<SetupFooter next={next} />}
    />
  );
}

import { useState } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { type DialogProps, ModalDialog } from '#/shell/kit/ModalDialog.tsx';
import { SignInNotice } from '#/shell/kit/SignInNotice.tsx';
import { TabSwitch } from '#/shell/kit/TabSwitch.tsx';
import { ReceiveScheduleTab } from './ReceiveScheduleTab.tsx';
import { ShareScheduleTab } from './ShareScheduleTab.tsx';

type ShareTab = 'share' | 'import';

interface TimetableShareDialogProps extends DialogProps {
  initialTab?: ShareTab;
}

/** Shares the pupil's timetable, and imports somebody else's. */
export function TimetableShareDialog(props: TimetableShareDialogProps) {
  return (
    <ModalDialog open={props.open} onClose={props.onClose} title="Stundenplan teilen">
      <Tabs key={props.initialTab} {...props} />
    </ModalDialog>
  );
}

function Tabs({ initialTab = 'share', onClose }: TimetableShareDialogProps) {
  const userId = useAppStore((state) => state.authUser?.id);
  const [tab, setTab] = useState(initialTab);
  return (
    <>
      <TabSwitch
        layoutId="share"
        className="w-full *:flex-1"
        value={tab}
        onChange={setTab}
        options={[
          { value: 'share', label: 'Teilen' },
          { value: 'import', label: 'Empfangen' },
        ]}
      />
      {!userId && (
        <SignInNotice>
          Zum {tab === 'share' ? 'Teilen' : 'Empfangen'} brauchst du ein Konto.
        </SignInNotice>
      )}
      {userId && tab === 'share' && <ShareScheduleTab key={userId} />}
      {userId && tab === 'import' && <ReceiveScheduleTab key={userId} onDone={onClose} />}
    </>
  );
}

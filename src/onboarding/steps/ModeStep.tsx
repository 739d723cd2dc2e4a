import { Moon, Sun, SunMoon } from 'lucide-react';
import type { ReactNode } from 'react';
import type { AppSettings } from '#/data/model/settings.ts';
import { SetupOption } from '#/shell/setup/SetupOption.tsx';
import { Marked, SetupFooter, SetupScreen } from '#/shell/setup/SetupScreen.tsx';

type Mode = AppSettings['theme'];

const MODES: { mode: Mode; title: string; sub: string; icon: ReactNode }[] = [
  { mode: 'light', title: 'Hell', sub: 'Immer hell', icon: <Sun /> },
  { mode: 'dark', title: 'Dunkel', sub: 'Immer dunkel, schont nachts die Augen', icon: <Moon /> },
  {
    mode: 'auto',
    title: 'Automatisch',
    sub: 'Wie dein Gerät – tagsüber hell, abends dunkel',
    icon: <SunMoon />,
  },
];

interface ModeStepProps {
  value: Mode;
  onChange: (mode: Mode) => void;
  next: () => void;
}

export function ModeStep({ value, onChange, next }: ModeStepProps) {
  return (
    <SetupScreen
      title={
        <>
          Hell oder <Marked>dunkel</Marked>?
        </>
      }
      sub="Du siehst es sofort."
      footer={<SetupFooter next={next} />}
    >
      {MODES.map(({ mode, ...look }) => (
        <SetupOption
          key={mode}
          {...look}
          selected={mode === value}
          onClick={() => onChange(mode)}
        />
      ))}
    </SetupScreen>
  );
}

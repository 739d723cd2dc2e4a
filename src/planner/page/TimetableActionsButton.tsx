import './plannerPage.css';
import { Camera, Download, Ellipsis, Pencil, Share2 } from 'lucide-react';
import { type KeyboardEvent, type ReactNode, useState } from 'react';
import { createPortal } from 'react-dom';
import { useAiFeatures, useFeatureFlags } from '#/data/hooks/useFeatureFlags.ts';
import { Button } from '#/shell/kit/Button.tsx';
import { useFocusTrap } from '#/shell/layers/useFocusTrap.ts';
import { useLayer } from '#/shell/layers/useLayer.ts';
import type { PlannerCommands } from './usePlannerDialogs.ts';

const GAP_PX = 6;
const EDGE_PX = 12;

/** Opens the menu to edit, scan, share and receive the timetable. */
export function TimetableActionsButton({ commands }: { commands: PlannerCommands }) {
  const [anchor, setAnchor] = useState<DOMRect | null>(null);
  const { scheduleShare } = useFeatureFlags();
  const canScan = useAiFeatures().schedule;
  const close = () => setAnchor(null);

  const item = (icon: ReactNode, label: string, action: () => void) => (
    <button
      type="button"
      role="menuitem"
      onClick={() => {
        close();
        action();
      }}
    >
      {icon}
      {label}
    </button>
  );
  const share = (tab: 'share' | 'import') => () => commands.show({ kind: 'share', tab });
  const scan = () => commands.show({ kind: 'scan' });

  return (
    <>
      <Button
        size="sm"
        icon={<Ellipsis />}
        title="Stundenplan-Aktionen"
        aria-label="Stundenplan-Aktionen"
        aria-haspopup="menu"
        aria-expanded={anchor !== null}
        onClick={(event) => setAnchor(event.currentTarget.getBoundingClientRect())}
      />
      <Menu anchor={anchor} onClose={close}>
        {item(<Pencil />, 'Stundenplan bearbeiten', () => commands.leaveTo('/stundenplan'))}
        {canScan && item(<Camera />, 'Stundenplan scannen (KI)', scan)}
        {scheduleShare && (
          <>
            <hr />
            {item(<Share2 />, 'Stundenplan teilen', share('share'))}
            {item(<Download />, 'Stundenplan empfangen', share('import'))}
          </>
        )}
      </Menu>
    </>
  );
}

function Menu(props: { anchor: DOMRect | null; onClose: () => void; children: ReactNode }) {
  const { anchor, onClose, children } = props;
  const panel = useFocusTrap<HTMLDivElement>(anchor !== null);
  useLayer(anchor !== null, onClose);
  if (!anchor) return null;

  return createPortal(
    // In a sheet's header, a press would otherwise start to drag the sheet.
    <div className="plan-menu-layer" onPointerDown={(event) => event.stopPropagation()}>
      <button type="button" tabIndex={-1} aria-hidden="true" onClick={onClose} />
      <div
        ref={panel}
        className="plan-menu"
        role="menu"
        aria-label="Stundenplan"
        tabIndex={-1}
        style={{ top: anchor.bottom + GAP_PX, right: Math.max(EDGE_PX, innerWidth - anchor.right) }}
        onKeyDown={moveFocus}
      >
        <p className="caps" aria-hidden="true">
          Stundenplan
        </p>
        {children}
      </div>
    </div>,
    document.body,
  );
}

function moveFocus(event: KeyboardEvent<HTMLElement>) {
  if (event.key !== 'ArrowDown' && event.key !== 'ArrowUp') return;
  event.preventDefault();
  const items = [...event.currentTarget.querySelectorAll('button')];
  const index = items.indexOf(event.target as HTMLButtonElement);
  items
    .at(event.key === 'ArrowDown' ? (index + 1) % items.length : Math.max(index, 0) - 1)
    ?.focus();
}

import { Ellipsis } from 'lucide-react';
import { Badge } from '#/shell/kit/Badge.tsx';
import { useLayer } from '#/shell/layers/useLayer.ts';
import { type CaptureAction, NEUTRAL_ACTION_COLOR } from './useCaptureActions.ts';

interface PinnedActionsProps {
  actions: CaptureAction[];
  isMenuOpen: boolean;
  onRun: (action: CaptureAction) => void;
  onToggleMenu: () => void;
}

/** The buttons of the pinned actions. The style sheet hides those that do not fit. */
export function PinnedActions({ actions, isMenuOpen, onRun, onToggleMenu }: PinnedActionsProps) {
  return (
    <div className="capture-actions" data-swipe-row="">
      {actions.map((action) => {
        const isMain = action.id === 'grade' || action.id === 'task';
        return (
          <button
            key={action.id}
            type="button"
            className="capture-button tone"
            style={{ '--tone': action.color }}
            data-rank={isMain ? 'main' : 'other'}
            aria-label={action.label}
            title={action.label}
            onClick={() => onRun(action)}
          >
            <action.icon />
            {isMain && <span>{action.label}</span>}
          </button>
        );
      })}
      <button
        type="button"
        className="capture-button tone"
        style={{ '--tone': NEUTRAL_ACTION_COLOR }}
        data-rank="more"
        aria-label="Weitere Aktionen"
        aria-expanded={isMenuOpen}
        onClick={onToggleMenu}
      >
        <Ellipsis />
      </button>
    </div>
  );
}

interface MoreMenuProps {
  actions: CaptureAction[];
  onRun: (action: CaptureAction) => void;
  onClose: () => void;
}

export function MoreMenu({ actions, onRun, onClose }: MoreMenuProps) {
  useLayer(true, onClose);
  return (
    <>
      <div className="capture-menu-backdrop" aria-hidden="true" onClick={onClose} />
      <section className="capture-menu capture-panel" aria-label="Weitere Aktionen">
        <p className="caps">Weitere Aktionen</p>
        {actions.map((action) => (
          <button key={action.id} type="button" onClick={() => onRun(action)}>
            <span className="capture-button tone" style={{ '--tone': action.color }}>
              <action.icon />
            </span>
            <span className="flex-1">{action.id === 'photo' ? 'Foto' : action.label}</span>
            {(action.id === 'photo' || action.id === 'scribble') && <Badge>KI</Badge>}
          </button>
        ))}
      </section>
    </>
  );
}

import { useId } from 'react';
import type { StudyStatus } from '#/data/model/records.ts';
import { TRAFFIC_LIGHT_STATES } from './studyChecklist.ts';
import './entry.css';

interface StudyTrafficLightProps {
  status: StudyStatus;
  onChange: (status: StudyStatus) => void;
}

/** How well a topic is known. */
export function StudyTrafficLight({ status, onChange }: StudyTrafficLightProps) {
  const name = useId();
  const current =
    TRAFFIC_LIGHT_STATES.find((state) => state.status === status) ?? TRAFFIC_LIGHT_STATES[0];
  return (
    <div
      className={'traffic-light'}
      role="radiogroup"
      aria-label="Lernstatus wählen"
      title={`Aktueller Status: ${current.label}`}
    >
      {TRAFFIC_LIGHT_STATES.map((state) => (
        <input
          key={state.key}
          type="radio"
          name={name}
          data-status={state.status}
          aria-label={state.label}
          title={state.label}
          checked={state === current}
          onChange={() => onChange(state.status)}
        />
      ))}
    </div>
  );
}

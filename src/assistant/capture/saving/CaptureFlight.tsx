import './flight.css';
import { createPortal } from 'react-dom';
import { SearchChip } from '../chips/SearchChip.tsx';
import { collapseMs, FLIGHT_MS, type FlightRecord } from './flight.ts';

/** The chips collapse into a pill, which flies to the place that shows the saved entry. */
export function CaptureFlight({ flight }: { flight: FlightRecord }) {
  const { label, color = 'var(--theme-primary)', pills, from, to } = flight;
  const timing = {
    '--collapse-time': `${collapseMs(flight)}ms`,
    '--flight-time': `${FLIGHT_MS}ms`,
  };
  const way = (start: typeof from, end: typeof to) => ({
    left: start.x,
    top: start.y,
    '--way-x': `${end.x - start.x}px`,
    '--way-y': `${end.y - start.y}px`,
  });

  return createPortal(
    <div className="capture-flight" style={timing} aria-hidden="true">
      {pills.map(({ center, ...chip }) => (
        <div key={center.x} className="capture-flight-chip" style={way(center, from)}>
          <SearchChip {...chip} />
        </div>
      ))}
      <div className="capture-flight-way" style={way(from, to)}>
        <div className="capture-flight-pill tone" style={{ '--tone': color }}>
          {label}
        </div>
      </div>
    </div>,
    document.body,
  );
}

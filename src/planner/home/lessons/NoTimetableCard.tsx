import '../home.css';
import { CalendarPlus } from 'lucide-react';
import { Tile } from '#/shell/kit/Tile.tsx';
import { CreateTimetableLink } from '../../week/CreateTimetableLink.tsx';

/** Shown in place of the next lesson until the pupil has a timetable. */
export function NoTimetableCard() {
  return (
    <div className="card tint arrives home-hero">
      <div className="flex items-center gap-3">
        <Tile size="lg">
          <CalendarPlus />
        </Tile>
        <div className="grow">
          <h3 className="text-xl">Heute keine Stunden</h3>
          <p className="meta text-balance text-second">
            Mit deinem Stundenplan steht hier immer, was als Nächstes kommt.
          </p>
        </div>
      </div>
      <CreateTimetableLink className="btn primary wide" />
    </div>
  );
}

import { Tile } from '#/shell/kit/Tile.tsx';
import { SectionIntro } from '../frame/blocks.tsx';
import { FEATURE_TILES } from './featureTiles.ts';
import './featureGrid.css';

export function FeatureGrid() {
  return (
    <section className="landing-section landing-wrap" id="features-grid">
      <SectionIntro title="Alles drin für deinen Schulalltag">
        Spezialisiert auf alle 16 Bundesländer und voller Funktionen, vom Kalender-Abo bis zum
        KI-Tafelscan.
      </SectionIntro>
      <ul className="landing-grid">
        {FEATURE_TILES.map(({ icon: Icon, color, title, text }) => (
          <li key={title}>
            <Tile tone={color}>
              <Icon />
            </Tile>
            <div>
              <h3>{title}</h3>
              <p>{text}</p>
            </div>
          </li>
        ))}
      </ul>
    </section>
  );
}

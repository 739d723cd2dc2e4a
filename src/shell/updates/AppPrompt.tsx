import type { ReactNode } from 'react';
import type { PromptFeature } from './promptFeatures.ts';

interface AppPromptProps {
  /** In the corner of the app's icon. */
  mark?: ReactNode;
  badge?: ReactNode;
  title: string;
  titleId?: string;
  versions?: { installed: string; available: string };
  text: string;
  features: PromptFeature[];
  /** The buttons. */
  children: ReactNode;
}

/** What the prompts to update or install the app show. */
export function AppPrompt(props: AppPromptProps) {
  const { mark, badge, title, versions, text, features, children } = props;
  return (
    <div className="app-prompt">
      <span className="app-icon">
        <img src="/icon.png" alt="pultino App Icon" />
        {mark}
      </span>
      {badge}
      <h2 id={props.titleId}>{title}</h2>
      {versions && (
        <p className="well flex flex-wrap justify-center gap-x-2.5 px-4 py-2 text-sm tabular-nums">
          <span>Installiert: v{versions.installed}</span>
          <span aria-hidden="true">➔</span>
          <b>
            Verfügbar: {/^\d/.test(versions.available) && 'v'}
            {versions.available}
          </b>
        </p>
      )}
      <p>{text}</p>
      <ul>
        {features.map((feature) => (
          <li key={feature.title}>
            <span className="chipicon">
              <feature.icon aria-hidden="true" />
            </span>
            <span>
              <b className="title">{feature.title}</b>
              <span className="small block">{feature.text}</span>
            </span>
          </li>
        ))}
      </ul>
      {children}
    </div>
  );
}

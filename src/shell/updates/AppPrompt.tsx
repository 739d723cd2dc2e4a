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
    <div className="grid grid-cols-1 justify-items-center gap-[12px] pt-[8px] text-center">
      <span className="relative mb-[4px]">
        <img
          className="size-[76px] rounded-[19px] shadow-float"
          src="/icon.png"
          alt="pultino App Icon"
        />
        {mark && (
          <span className="absolute -right-[8px] -bottom-[8px] grid size-[30px] place-items-center rounded-full bg-sheet text-accent-text shadow-raised">
            {mark}
          </span>
        )}
      </span>
      {badge}
      <h2 className="font-bold text-xl" id={props.titleId}>
        {title}
      </h2>
      {versions && (
        <p className="well flex flex-wrap justify-center gap-x-[10px] p-[8px_16px] text-sm tabular-nums">
          <span>Installiert: v{versions.installed}</span>
          <span aria-hidden="true">➔</span>
          <b>
            Verfügbar: {/^\d/.test(versions.available) && 'v'}
            {versions.available}
          </b>
        </p>
      )}
      <p className="text-balance">{text}</p>
      <ul className="grid w-full gap-[14px] py-[8px] text-left">
        {features.map((feature) => (
          <li key={feature.title} className="flex gap-[12px]">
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

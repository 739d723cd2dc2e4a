// biome-ignore-all lint/suspicious/noArrayIndexKey: a text has no ids, and is only replaced whole
import { Card } from '#/shell/kit/Card.tsx';
import { PageLayout } from '#/shell/kit/PageLayout.tsx';
import type { LegalPage, LegalSection } from './legalDocument.ts';
import { parseLegalInline } from './legalInline.ts';

export function LegalPageView({ page }: { page: LegalPage }) {
  const { title, subtitle, sections, stand } = page;
  return (
    <PageLayout
      title={title}
      subtitle={subtitle}
      className="max-w-[calc(48rem+2*var(--page-x))] select-text [-webkit-touch-callout:default]"
    >
      <Card className="wrap-break-word grid grid-cols-1 gap-8 leading-relaxed md:p-8">
        {sections.map((section, index) => (
          <section key={index} className="grid grid-cols-1 gap-3">
            <h2 className="head text-lg">{section.title}</h2>
            <Blocks blocks={section.blocks} />
            {stand && index === sections.length - 1 && <p className="small mt-2">{stand}</p>}
          </section>
        ))}
      </Card>
    </PageLayout>
  );
}

function Blocks({ blocks }: Pick<LegalSection, 'blocks'>) {
  return blocks.map((block, index) =>
    typeof block === 'string' ? (
      <p key={index} className="whitespace-pre-line">
        <LegalInlineText text={block} />
      </p>
    ) : (
      <ul key={index} className="list-disc space-y-2 pl-5">
        {block.map((item, place) => (
          <li key={place}>
            <LegalInlineText text={item} />
          </li>
        ))}
      </ul>
    ),
  );
}

function LegalInlineText({ text }: { text: string }) {
  return parseLegalInline(text).map((token, index) => {
    if (token.kind === 'link') return <LegalLink key={index} {...token} />;
    if (token.kind === 'text') return token.text;
    return (
      <strong key={index} className="font-semibold text-strong">
        {token.text}
      </strong>
    );
  });
}

function LegalLink({ text, href }: { text: string; href: string }) {
  const elsewhere = href.startsWith('https://') && { target: '_blank', rel: 'noopener noreferrer' };
  return (
    <a className="text-accent-text underline underline-offset-2" href={href} {...elsewhere}>
      {text}
    </a>
  );
}

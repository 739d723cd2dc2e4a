import { Users } from 'lucide-react';
import { PageLayout, type PageLayoutProps } from '#/shell/kit/PageLayout.tsx';

export function FeedLayout(props: Pick<PageLayoutProps, 'actions' | 'className' | 'children'>) {
  const title = (
    <span className="flex items-center gap-2.5">
      <span className="marker">Socials</span>
      <Users className="size-6 text-accent-text" />
    </span>
  );
  return <PageLayout title={title} {...props} />;
}

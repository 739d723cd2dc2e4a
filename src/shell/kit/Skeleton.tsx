import type { CSSProperties } from 'react';

interface SkeletonProps {
  width?: CSSProperties['width'];
  height?: CSSProperties['height'];
  radius?: CSSProperties['borderRadius'];
}

/** A placeholder for something that loads. */
function Skeleton({ width, height, radius }: SkeletonProps) {
  return <span className="skel" style={{ width, height, borderRadius: radius }} />;
}

export function SkeletonRows({ count = 3 }: { count?: number }) {
  return (
    <div role="status" aria-label="Lädt">
      {Array.from({ length: count }, (_, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the rows are all alike
        <div className="row" key={index}>
          <Skeleton width={34} height={34} radius={11} />
          <span className="grow">
            <Skeleton width={index % 2 ? '44%' : '58%'} />
            <span className="block h-2" />
            <Skeleton width={index % 2 ? '62%' : '36%'} height={9} />
          </span>
        </div>
      ))}
    </div>
  );
}

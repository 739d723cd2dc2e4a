import { TriangleAlert } from 'lucide-react';
import { useEffect, useState } from 'react';
import { Toast } from '#/shell/kit/Toast.tsx';

const SHOWN_MS = 8000;

/** The account card goes on saying it. `record` is what the pupil knows the record by. */
export function LargeRecordToast({ record }: { record: string }) {
  const [isShown, setIsShown] = useState(true);

  useEffect(() => {
    const timer = setTimeout(setIsShown, SHOWN_MS, false);
    return () => clearTimeout(timer);
  }, []);

  if (!isShown) return null;
  return (
    <Toast icon={<TriangleAlert />}>
      {record} ist zu groß für dein Konto und bleibt nur auf diesem Gerät.
    </Toast>
  );
}

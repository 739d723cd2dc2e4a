import { TriangleAlert } from 'lucide-react';
import { useEffect } from 'react';
import { useAppStore } from '#/data/store/store.ts';
import { Toast } from '#/shell/kit/Toast.tsx';

const SHOWN_MS = 8000;

export function StorageFullToast() {
  useEffect(() => {
    const timer = setTimeout(() => useAppStore.setState({ isStorageFull: false }), SHOWN_MS);
    return () => clearTimeout(timer);
  }, []);

  return <Toast icon={<TriangleAlert />}>Nicht gespeichert: Der Gerätespeicher ist voll.</Toast>;
}

import { act, renderHook, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { pretendNativeShell } from '#/testing/nativeShell.ts';
import { db } from '../clients/database.ts';
import { useAppStore } from '../store/store.ts';
import { usePhotos, usePhotoUrl } from './usePhotos.ts';

vi.mock('../base/resizePicture.ts', () => ({ resizePicture: async (file: Blob) => file }));

afterEach(() => {
  pretendNativeShell('web');
});

test('photos on an iPhone need no account, are stored only there and appear in the list at once', async () => {
  const files = new Map<string, string>();
  const storage = {
    save: async ({ id, imageBase64 }: { id: string; imageBase64: string }) => {
      files.set(id, imageBase64);
      return { path: id };
    },
    read: async ({ path }: { path: string }) => ({ imageBase64: files.get(path) }),
    delete: async ({ path }: { path: string }) => void files.delete(path),
  };
  pretendNativeShell('ios', { LocalPhotoStorage: storage });
  const { result: photos } = renderHook(() => usePhotos('grade', 'grade'));

  const { addPhoto, deletePhoto } = useAppStore.getState();
  const photo = await act(() => addPhoto('grade', 'grade', new Blob(['abc'])));
  await waitFor(() => expect(photos.current).toEqual([photo]));

  const { result: shown } = renderHook(() => usePhotoUrl(photo));
  expect(shown.current).toEqual({ url: null, loading: true });
  const url = 'data:image/jpeg;base64,YWJj';
  await waitFor(() => expect(shown.current).toEqual({ url, loading: false }));

  await act(() => deletePhoto(photo.id));
  await waitFor(() => expect(photos.current).toEqual([]));
  expect(files.size).toBe(0);
});

test('a screen that changes to another record hides the photos of the previous one', async () => {
  await db.photos.add({
    id: 'a',
    refId: 'first',
    refType: 'task',
    dataUrl: 'data:,',
    createdAt: 1,
  });
  const { result, rerender } = renderHook((refId: string) => usePhotos(refId, 'task'), {
    initialProps: 'first',
  });
  await waitFor(() => expect(result.current).toHaveLength(1));
  rerender('second');
  expect(result.current).toEqual([]);
});

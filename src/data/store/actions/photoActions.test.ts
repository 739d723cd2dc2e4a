import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { buildGrade, buildSubject } from '#/testing/buildRecords.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { setClock } from '../../base/clock.ts';
import { db } from '../../clients/database.ts';
import type { Photo } from '../../model/records.ts';
import { photosOf, resolvePhotoUrl } from '../../services/photoService.ts';
import { isDevicePhoto } from '../../sync/cloudRows.ts';
import { useAppStore } from '../store.ts';

const MINUTE_MS = 60_000;
const picture = new Blob(['picture']);
const owner = { refId: 'grade', refType: 'grade' } as const;

const bucket = vi.hoisted(() => ({
  upload: vi.fn(),
  remove: vi.fn(async () => ({ error: null })),
  createSignedUrl: vi.fn(),
}));

vi.mock('../../base/dataUrl.ts', () => ({ readDataUrl: async () => 'data:picture' }));
vi.mock('../../base/resizePicture.ts', () => ({ resizePicture: async (file: Blob) => file }));
vi.mock('../../clients/backend.ts', () => ({
  isBackendConfigured: false,
  mayHaveSession: () => false,
  openBackend: async () => ({ storage: { from: () => bucket } }),
}));

const store = useAppStore.getState;

beforeEach(async () => {
  await startWithYear();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  bucket.upload.mockReset().mockResolvedValue({ error: null });
  bucket.createSignedUrl.mockReset();
});

afterEach(() => setClock(null));

function signIn() {
  useAppStore.setState({ authUser: { id: 'mia' } });
}

test('without an account, a photo is refused and leaves nothing behind', async () => {
  await expect(store().addPhoto('grade', 'grade', picture)).rejects.toThrow(
    'Foto-Upload braucht einen Cloud-Account. Logge dich in den Einstellungen ein.',
  );
  expect(bucket.upload).not.toHaveBeenCalled();
  expect(await db.photos.count()).toBe(0);
});

test('an upload that fails says why and stores no record', async () => {
  signIn();
  bucket.upload.mockResolvedValue({ error: new Error('Payload too large') });
  await expect(store().addPhoto('grade', 'grade', picture)).rejects.toThrow(
    'Upload fehlgeschlagen: Payload too large',
  );
  expect(await db.photos.count()).toBe(0);
});

test('a photo that the account has no room for stays on this device', async () => {
  signIn();
  // The backend's response to an upload that exceeds the account's limits.
  const error = new Error('new row violates row-level security policy');
  bucket.upload.mockResolvedValue({ error });
  const photo = await store().addPhoto('grade', 'grade', picture);
  expect(isDevicePhoto(photo)).toBe(true);
  expect(await resolvePhotoUrl(photo)).toBe('data:picture');
  expect(await photosOf(owner)).toEqual([photo]);
});

test('photos are stored in the pupil’s folder; those of one record are listed oldest first', async () => {
  signIn();
  setClock(2);
  const second = await store().addPhoto('grade', 'grade', picture);
  setClock(1);
  const first = await store().addPhoto('grade', 'grade', picture);
  await store().addPhoto('grade', 'task', picture);

  expect(first.storagePath).toBe(`mia/${first.id}.jpg`);
  expect(bucket.upload).toHaveBeenCalledWith(first.storagePath, picture, expect.anything());
  expect(await photosOf(owner)).toEqual([first, second]);
});

test('deleting a photo deletes its file; deleting it again does nothing', async () => {
  signIn();
  const photo = await store().addPhoto('grade', 'grade', picture);
  await store().deletePhoto(photo.id);
  await store().deletePhoto(photo.id);
  expect(bucket.remove).toHaveBeenCalledExactlyOnceWith([photo.storagePath]);
  expect(await photosOf(owner)).toEqual([]);
});

test('a deleted photo disappears at once, even while the network does not respond', async () => {
  signIn();
  const photo = await store().addPhoto('grade', 'grade', picture);
  bucket.remove.mockReturnValueOnce(new Promise(() => {}));
  await store().deletePhoto(photo.id);
  expect(await photosOf(owner)).toEqual([]);
});

test('the photo of a deleted grade is kept until the deletion can no longer be undone', async () => {
  const { id: subjectId } = await store().addSubject(buildSubject());
  const grade = await store().addGrade(buildGrade({ subjectId }));
  signIn();
  const photo = await store().addPhoto(grade.id, 'grade', picture);
  useAppStore.setState({ authUser: null });

  await store().deleteGrade(grade.id);
  await store().undoHistoryEntry(store().undoHistory[0].id);
  await store().deleteSubject(subjectId);
  expect(await db.photos.toArray()).toEqual([photo]);

  await store().clearUndoHistory();
  await vi.waitFor(() => expect(bucket.remove).toHaveBeenLastCalledWith([photo.storagePath]));
  expect(await db.photos.toArray()).toEqual([]);
});

test('undoing the creation of a subject also deletes the photos of its grades', async () => {
  signIn();
  const { id: subjectId } = await store().addSubject(buildSubject());
  const grade = await store().addGrade(buildGrade({ subjectId }));
  const photo = await store().addPhoto(grade.id, 'grade', picture);
  useAppStore.setState({ authUser: null });

  await store().undoHistoryEntry(store().undoHistory[1].id);
  await vi.waitFor(() => expect(bucket.remove).toHaveBeenLastCalledWith([photo.storagePath]));
  expect(await db.photos.toArray()).toEqual([]);
});

test('the signed URL of a photo is reused for 55 minutes', async () => {
  const photo: Photo = { ...owner, id: 'signed', storagePath: 'mia/signed.jpg', createdAt: 1 };
  const addressAfter = async (minutes: number) => {
    setClock(minutes * MINUTE_MS);
    bucket.createSignedUrl.mockResolvedValue({ data: { signedUrl: `after ${minutes}` } });
    return resolvePhotoUrl(photo);
  };
  expect(await addressAfter(0)).toBe('after 0');
  expect(await addressAfter(54)).toBe('after 0');
  expect(await addressAfter(56)).toBe('after 56');
});

test('a photo whose file is missing, on the device or in the cloud, has no URL', async () => {
  bucket.createSignedUrl.mockResolvedValue({ data: null, error: new Error('Object not found') });
  const photo = { ...owner, createdAt: 1 };
  expect(await resolvePhotoUrl({ ...photo, id: 'far', localPath: 'photos/far.jpg' })).toBeNull();
  expect(await resolvePhotoUrl({ ...photo, id: 'lost', storagePath: 'mia/lost.jpg' })).toBeNull();
});

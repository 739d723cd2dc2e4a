import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { buildGrade, buildSubject } from '#/testing/buildRecords.ts';
import { restart, startWithYear } from '#/testing/testStore.ts';
import {
  startTestBackend,
  type TestBackend,
  type TestUser,
} from '../../../../backend/testing/startTestBackend.ts';
import { setClock } from '../../base/clock.ts';
import { db } from '../../clients/database.ts';
import type { Photo } from '../../model/records.ts';
import { photosOf, resolvePhotoUrl } from '../../services/photoService.ts';
import { isDevicePhoto } from '../../sync/cloudRows.ts';
import { useAppStore } from '../store.ts';

const MINUTE_MS = 60_000;
const PICTURE = 'data:image/jpeg;base64,AAAA';
const picture = new Blob(['picture']);
const owner = { refId: 'grade', refType: 'grade' } as const;

const account = vi.hoisted(() => ({ client: null as unknown }));

vi.mock('../../base/dataUrl.ts', () => ({ readDataUrl: async () => PICTURE }));
vi.mock('../../base/resizePicture.ts', () => ({ resizePicture: async (file: Blob) => file }));
vi.mock('../../clients/backend.ts', async (original) => ({
  ...(await original()),
  isBackendConfigured: true,
  mayHaveSession: () => false,
  openBackend: async () => account.client,
}));

const store = useAppStore.getState;

let backend: TestBackend;
let mia: TestUser;

beforeAll(async () => {
  backend = await startTestBackend();
});
afterAll(() => backend.close());

beforeEach(async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  await backend.reset();
  mia = await backend.signUp('mia@schule.example');
  account.client = mia.client;
  await startWithYear();
});

afterEach(() => setClock(null));

function signIn() {
  useAppStore.setState({ authUser: { id: mia.id } });
}

const answer = (reply: object) =>
  backend.dev('answers', { target: 'files/photos', times: 9, ...reply });
const cloudFiles = async () =>
  (await backend.sql<{ path: string }>('select path from local.files')).map(({ path }) => path);
const cloudPhotos = async () =>
  (await backend.sql<{ data: Photo }>('select data from photos')).map(({ data }) => data);

/** Adds a photo, and waits until its picture is in the cloud. */
async function addUploaded(refId = 'grade', refType: Photo['refType'] = 'grade') {
  const { id } = await store().addPhoto(refId, refType, picture);
  await store().sendChanges();
  return (await db.photos.get(id)) as Photo;
}

test('without an account, a photo is refused and leaves nothing behind', async () => {
  await expect(store().addPhoto('grade', 'grade', picture)).rejects.toThrow(
    'Für Fotos brauchst du ein Konto. Melde dich in den Einstellungen an.',
  );
  expect(await db.photos.count()).toBe(0);
});

test('a photo taken without a network is shown at once, and sent after a restart', async () => {
  signIn();
  await answer({ drop: true });
  const photo = await store().addPhoto('grade', 'grade', picture);
  await store().sendChanges();
  expect(await resolvePhotoUrl(photo)).toBe(PICTURE);
  expect([await cloudFiles(), await cloudPhotos()]).toEqual([[], []]);

  await restart();
  await answer({ times: 0 });
  signIn();
  await vi.waitFor(async () => {
    await store().sendChanges();
    expect(await cloudFiles()).toEqual([`${mia.id}/${photo.id}.jpg`]);
  });
  const [sent] = await photosOf(owner);
  expect(sent).toEqual({
    ...owner,
    id: photo.id,
    createdAt: photo.createdAt,
    updatedAt: expect.any(Number),
    storagePath: `${mia.id}/${photo.id}.jpg`,
    userId: mia.id,
  });
  expect(await cloudPhotos()).toEqual([sent]);
  expect(await db.syncQueue.count()).toBe(0);
});

test('a photo that the account has no room for stays on this device', async () => {
  signIn();
  // The backend's response to an upload that exceeds the account's limits.
  await answer({ status: 400, json: { message: 'new row violates row-level security policy' } });
  const photo = await addUploaded();
  expect(isDevicePhoto(photo)).toBe(true);
  expect(await resolvePhotoUrl(photo)).toBe(PICTURE);
  expect(await photosOf(owner)).toEqual([photo]);
  expect([await cloudPhotos(), await db.syncQueue.count()]).toEqual([[], 0]);
});

test('the photos of one record are listed oldest first', async () => {
  signIn();
  setClock(2);
  const second = await addUploaded();
  setClock(1);
  const first = await addUploaded();
  await addUploaded('grade', 'task');
  expect(await photosOf(owner)).toEqual([first, second]);
});

test.each(['without a network', 'before it is sent'])(
  'a photo that is deleted %s disappears at once, and its file as soon as possible',
  async (moment) => {
    signIn();
    // The file arrives, but the device does not get to know it.
    if (moment === 'before it is sent') await answer({ drop: true, applied: true });
    const photo = await addUploaded();
    expect(await cloudFiles()).toHaveLength(1);

    await answer({ drop: true, times: 1 });
    await store().deletePhoto(photo.id);
    await store().deletePhoto(photo.id);
    expect(await photosOf(owner)).toEqual([]);
    await vi.waitFor(async () => {
      await store().sendChanges();
      expect(await db.syncQueue.count()).toBe(0);
    });
    expect([await cloudFiles(), await cloudPhotos()]).toEqual([[], []]);
  },
);

test('the photo of a deleted grade is kept until the deletion can no longer be undone', async () => {
  const { id: subjectId } = await store().addSubject(buildSubject());
  const grade = await store().addGrade(buildGrade({ subjectId }));
  signIn();
  const photo = await addUploaded(grade.id);

  await store().deleteGrade(grade.id);
  await store().undoHistoryEntry(store().undoHistory[0].id);
  await store().deleteSubject(subjectId);
  expect(await db.photos.toArray()).toEqual([photo]);

  await store().clearUndoHistory();
  await vi.waitFor(async () => expect(await cloudFiles()).toEqual([]));
  expect(await db.photos.toArray()).toEqual([]);
});

test('undoing the creation of a subject also deletes the photos of its grades', async () => {
  signIn();
  const { id: subjectId } = await store().addSubject(buildSubject());
  const grade = await store().addGrade(buildGrade({ subjectId }));
  await addUploaded(grade.id);

  await store().undoHistoryEntry(store().undoHistory[1].id);
  await vi.waitFor(async () => expect(await cloudFiles()).toEqual([]));
  expect(await db.photos.toArray()).toEqual([]);
});

test('the signed URL of a photo is reused for 55 minutes', async () => {
  const createSignedUrl = vi.fn();
  account.client = { storage: { from: () => ({ createSignedUrl }) } };
  const photo: Photo = { ...owner, id: 'signed', storagePath: 'mia/signed.jpg', createdAt: 1 };
  const addressAfter = async (minutes: number) => {
    setClock(minutes * MINUTE_MS);
    createSignedUrl.mockResolvedValue({ data: { signedUrl: `after ${minutes}` } });
    return resolvePhotoUrl(photo);
  };
  expect(await addressAfter(0)).toBe('after 0');
  expect(await addressAfter(54)).toBe('after 0');
  expect(await addressAfter(56)).toBe('after 56');
});

test('a photo whose file is missing, on the device or in the cloud, has no URL', async () => {
  const photo = { ...owner, createdAt: 1 };
  expect(await resolvePhotoUrl({ ...photo, id: 'far', localPath: 'photos/far.jpg' })).toBeNull();
  expect(await resolvePhotoUrl({ ...photo, id: 'lost', storagePath: 'mia/lost.jpg' })).toBeNull();
});

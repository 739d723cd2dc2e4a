import { db } from '../../clients/database.ts';
import type { Photo } from '../../model/records.ts';
import { deletePhotoFiles, type PhotoOwner, storePicture } from '../../services/photoService.ts';
import { changeRecords, removeRecord } from '../core/changeRecords.ts';
import type { GetState, SetState } from '../core/types.ts';

export type PhotoActions = ReturnType<typeof createPhotoActions>;

export function createPhotoActions(set: SetState, get: GetState) {
  return {
    /** On failure, throws a message for the pupil and stores nothing. */
    async addPhoto(
      refId: PhotoOwner['refId'],
      refType: PhotoOwner['refType'],
      file: Blob,
    ): Promise<Photo> {
      const photo = await storePicture({ refId, refType }, file, get().authUser?.id);
      const { photos } = await changeRecords(set, get, ['photos'], () => ({
        add: { photos: [photo] },
      }));
      return photos[0];
    },

    async deletePhoto(id: string): Promise<void> {
      const photo = await db.photos.get(id);
      if (!photo) return;
      await deletePhotoFiles(photo);
      await removeRecord(set, get, 'photos', id);
    },
  };
}

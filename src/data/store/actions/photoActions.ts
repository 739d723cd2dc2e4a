import { db } from '../../clients/database.ts';
import type { Photo } from '../../model/records.ts';
import { deletePhotoFiles, type PhotoOwner, storePicture } from '../../services/photoService.ts';
import { changeRecords, removeRecord } from '../core/changeRecords.ts';
import { getState } from '../core/state.ts';

export const photoActions = {
  /** On failure, throws a message for the pupil and stores nothing. */
  async addPhoto(
    refId: PhotoOwner['refId'],
    refType: PhotoOwner['refType'],
    file: Blob,
  ): Promise<Photo> {
    const photo = await storePicture({ refId, refType }, file, getState().authUser?.id);
    const { photos } = await changeRecords(['photos'], () => ({
      add: { photos: [photo] },
    }));
    return photos[0];
  },

  async deletePhoto(id: string): Promise<void> {
    const photo = await db.photos.get(id);
    if (!photo) return;
    await deletePhotoFiles(photo);
    await removeRecord('photos', id);
  },
};

/** Width and height of the round area that shows the part to keep, in pixels of the page. */
export const AVATAR_CROP_VIEWPORT = 260;
export const AVATAR_MAX_ZOOM = 4;

export interface PictureSize {
  width: number;
  height: number;
}

/** The size and the place of the picture under the area. */
export interface AvatarCrop {
  /** 1: the shorter side of the picture just fills the area. */
  zoom: number;
  /** The picture's top left corner, relative to that of the area; never positive. */
  x: number;
  y: number;
}

/** A square of the picture, in its own pixels. */
export interface PictureSquare {
  left: number;
  top: number;
  edge: number;
}

export const FIRST_CROP: AvatarCrop = { zoom: 1, x: 0, y: 0 };

/** Pixels of the page for each pixel of the picture. */
export function cropScale({ width, height }: PictureSize, zoom: number): number {
  return (AVATAR_CROP_VIEWPORT / Math.min(width, height)) * zoom;
}

/** Moves the picture, but only as far as it still fills the area. */
export function moveCrop(crop: AvatarCrop, x: number, y: number, picture: PictureSize): AvatarCrop {
  const scale = cropScale(picture, crop.zoom);
  return {
    zoom: crop.zoom,
    x: within(AVATAR_CROP_VIEWPORT - picture.width * scale, x, 0),
    y: within(AVATAR_CROP_VIEWPORT - picture.height * scale, y, 0),
  };
}

/** Zooms around the middle of the area. */
export function zoomCrop(crop: AvatarCrop, wanted: number, picture: PictureSize): AvatarCrop {
  const zoom = within(1, wanted, AVATAR_MAX_ZOOM);
  const growth = zoom / crop.zoom;
  const middle = AVATAR_CROP_VIEWPORT / 2;
  const x = middle - (middle - crop.x) * growth;
  const y = middle - (middle - crop.y) * growth;
  return moveCrop({ ...crop, zoom }, x, y, picture);
}

export function croppedSquare(crop: AvatarCrop, picture: PictureSize): PictureSquare {
  const scale = cropScale(picture, crop.zoom);
  const left = Math.abs(crop.x) / scale;
  return { left, top: Math.abs(crop.y) / scale, edge: AVATAR_CROP_VIEWPORT / scale };
}

function within(min: number, value: number, max: number): number {
  return Math.min(max, Math.max(min, value));
}

export const MAX_ATTACHMENTS = 4;

export function isTextAttachment({ type, name }: File): boolean {
  return type.startsWith('text/') || /\.(txt|csv|md)$/i.test(name);
}

export function isImage({ type }: File): boolean {
  return type.startsWith('image/');
}

/** The chat offers to make cards and homework only from photos and PDFs. */
export function isPageAttachment(file: File): boolean {
  return isImage(file) || file.type === 'application/pdf';
}

export function addAttachments(attached: File[], picked: File[]): File[] {
  const usable = picked.filter((file) => isPageAttachment(file) || isTextAttachment(file));
  return [...attached, ...usable].slice(0, MAX_ATTACHMENTS);
}

import { type AiUpload, filesToAiUploads } from '#/data/services/aiUploadService.ts';
import { isTextAttachment } from './attachmentFiles.ts';

/** Text files become one document, photos and PDFs uploads. */
export async function readAttachmentDocuments(
  files: File[],
): Promise<{ document: string; files: AiUpload[] }> {
  const texts = await Promise.all(files.filter(isTextAttachment).map((file) => file.text()));
  const uploads = await filesToAiUploads(files.filter((file) => !isTextAttachment(file)));
  return { document: texts.join('\n\n'), files: uploads };
}

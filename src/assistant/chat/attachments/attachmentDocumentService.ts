import { type AiUpload, filesToAiUploads } from '#/data/services/aiUploadService.ts';
import { isTextAttachment } from './attachmentFiles.ts';

/** Joins the text files into one document, and prepares photos and PDFs for the upload. */
export async function readAttachmentDocuments(
  files: File[],
): Promise<{ document: string; files: AiUpload[] }> {
  const texts = await Promise.all(files.filter(isTextAttachment).map((file) => file.text()));
  const uploads = await filesToAiUploads(files.filter((file) => !isTextAttachment(file)));
  return { document: texts.join('\n\n'), files: uploads };
}

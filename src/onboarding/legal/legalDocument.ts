import * as v from 'valibot';

/** Installed apps fetch the document, and ignore one whose format they don't know. */
export const LEGAL_TEXTS_FORMAT = 1;

const SectionSchema = v.object({
  /** In privacy statements, it begins with the section's number, which other sections mention. */
  title: v.string(),
  /** A string is a paragraph, a list of strings a bullet list; both may contain inline markup. */
  blocks: v.array(v.union([v.string(), v.array(v.string())])),
});

const PageSchema = v.object({
  title: v.string(),
  subtitle: v.string(),
  /** The complete line with the date of the text, such as "Stand: 23. September 2026". */
  stand: v.optional(v.string()),
  sections: v.pipe(v.array(SectionSchema), v.nonEmpty()),
});

const BundleSchema = v.object({
  format: v.literal(LEGAL_TEXTS_FORMAT),
  impressum: PageSchema,
  datenschutzWeb: PageSchema,
  datenschutzApp: PageSchema,
});

export type LegalSection = v.InferOutput<typeof SectionSchema>;
export type LegalPage = v.InferOutput<typeof PageSchema>;
export type LegalTextBundle = v.InferOutput<typeof BundleSchema>;

export function isLegalTextBundle(value: unknown): value is LegalTextBundle {
  return v.is(BundleSchema, value);
}

/** Offers the value as an indented JSON file. */
export function downloadJson(value: unknown, fileName: string): void {
  const text = JSON.stringify(value, null, 2);
  const url = URL.createObjectURL(new Blob([text], { type: 'application/json' }));
  const link = document.createElement('a');
  link.href = url;
  link.download = fileName;
  document.body.append(link);
  link.click();
  link.remove();
  // Browsers start to read the file only after the click.
  setTimeout(() => URL.revokeObjectURL(url), 1000);
}

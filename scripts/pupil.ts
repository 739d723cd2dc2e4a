import { createClient } from '@supabase/supabase-js';
import { deletePupil, exportPupil } from './pupilData.ts';

const USAGE = `npm run pupil export|delete EMAIL
Writes all that a deployment has stored about a pupil into the folder pupil-data/EMAIL, or deletes it.
OPERATING.md says where SUPABASE_URL and SUPABASE_SERVICE_ROLE_KEY come from.`;

const { SUPABASE_URL, SUPABASE_SERVICE_ROLE_KEY } = process.env;
const [action, email] = process.argv.slice(2);
const isKnown = action === 'export' || action === 'delete';

if (!isKnown || !email || !SUPABASE_URL || !SUPABASE_SERVICE_ROLE_KEY) {
  console.log(USAGE);
  process.exit(1);
}
const admin = createClient(SUPABASE_URL, SUPABASE_SERVICE_ROLE_KEY, {
  auth: { persistSession: false, autoRefreshToken: false },
});
if (action === 'export') {
  const folder = `pupil-data/${email}`;
  await exportPupil(admin, email, folder);
  console.log(`Everything about ${email} is in ${folder}.`);
} else {
  await deletePupil(admin, email);
  console.log(`Everything about ${email} is deleted.`);
}

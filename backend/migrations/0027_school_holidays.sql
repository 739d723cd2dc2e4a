-- The school holidays of a state or country in a calendar year, as the public service last told
-- them. Only functions read and write them.
create table school_holidays (
  region text not null,
  year int not null,
  list jsonb not null,
  renew_at timestamptz not null,
  primary key (region, year)
);
alter table school_holidays enable row level security;

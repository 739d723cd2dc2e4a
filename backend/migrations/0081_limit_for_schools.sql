-- Twenty-five accounts could use this limit up, and then no new pupil could enter a school that is not in the list. Each
-- account still has its own limit.
delete from daily_limits where what = 'schools';

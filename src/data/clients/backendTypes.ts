// Generated from backend/migrations by `npm run types`. Do not edit.
// Holds what a client may reach. JSON columns are `unknown`: check them where they come in.

type Table<Row, Required extends keyof Row = never> = {
  Row: Row;
  Insert: Pick<Row, Required> & Partial<Row>;
  Update: Partial<Row>;
  Relationships: [];
};

export type BackendSchema = {
  public: {
    Tables: {
      absences: Table<{ id: string; user_id: string; data: unknown; updated_at: string | null; server_updated_at: string }, 'id' | 'user_id' | 'data'>;
      announcements: Table<{ id: string; message: string; dismissible: boolean; active: boolean; created_at: string }, 'message'>;
      app_version_policy: Table<{ id: number; min_version: string | null; latest_version: string | null; title: string | null; message: string | null; ios_url: string | null; android_url: string | null }, 'id'>;
      app_versions: Table<{ version: string; is_supported: boolean; title: string | null; build_number: number | null }, 'version'>;
      calendar_tokens: Table<{ token: string; user_id: string; kind: string | null; label: string | null; created_at: string; last_accessed_at: string | null }, 'token' | 'user_id'>;
      card_topics: Table<{ id: string; user_id: string; data: unknown; updated_at: string | null; server_updated_at: string }, 'id' | 'user_id' | 'data'>;
      deck_folders: Table<{ id: string; user_id: string; data: unknown; updated_at: string | null; server_updated_at: string }, 'id' | 'user_id' | 'data'>;
      deck_shares: Table<{ id: string; sender_id: string; sender_name: string | null; recipient_id: string; deck_name: string | null; card_count: number | null; payload: unknown; created_at: number }, 'id' | 'sender_id' | 'recipient_id' | 'payload' | 'created_at'>;
      decks: Table<{ id: string; user_id: string; data: unknown; updated_at: string | null; server_updated_at: string }, 'id' | 'user_id' | 'data'>;
      feature_flags: Table<{ key: string; enabled: boolean }, 'key' | 'enabled'>;
      feedback: Table<{ id: string; type: string; title: string; description: string | null; email: string | null; name: string | null; school: string | null; created_at: string }, 'type' | 'title'>;
      flashcards: Table<{ id: string; user_id: string; data: unknown; updated_at: string | null; server_updated_at: string }, 'id' | 'user_id' | 'data'>;
      focus_sessions: Table<{ id: string; user_id: string; data: unknown; updated_at: string | null; server_updated_at: string }, 'id' | 'user_id' | 'data'>;
      friendships: Table<{ id: string; requester: string; addressee: string; status: string; created_at: string; responded_at: string | null }, 'requester' | 'addressee' | 'status'>;
      google_tasks_connections: Table<{ user_id: string; connected_at: string; last_synced_at: string | null; last_sync_error: string | null }, 'user_id'>;
      google_tasks_oauth_state: Table<{ token: string; user_id: string; origin: string }, 'token' | 'user_id' | 'origin'>;
      grades: Table<{ id: string; user_id: string; data: unknown; updated_at: string | null; server_updated_at: string }, 'id' | 'user_id' | 'data'>;
      group_bans: Table<{ user_id: string; group_id: string }, 'user_id' | 'group_id'>;
      group_members: Table<{ user_id: string; group_id: string }, 'user_id' | 'group_id'>;
      groups: Table<{ id: string; school_id: string; kind: string; name: string; grade_level: number | null; letter: string | null; subject_name: string | null; cohort: string | null; course_type: string | null; teacher_name: string | null; course_number: string | null; continued_from: string | null; pending_review: boolean; archived: boolean; approved: boolean }, 'school_id' | 'kind' | 'name'>;
      learning_presence: Table<{ user_id: string; subject: string | null; subject_color: string | null; mode: string | null; started_at: string | null; last_seen_at: string | null }, 'user_id'>;
      lesson_changes: Table<{ id: string; user_id: string; data: unknown; updated_at: string | null; server_updated_at: string }, 'id' | 'user_id' | 'data'>;
      lessons: Table<{ id: string; user_id: string; data: unknown; updated_at: string | null; server_updated_at: string }, 'id' | 'user_id' | 'data'>;
      photos: Table<{ id: string; user_id: string; data: unknown; updated_at: string | null; server_updated_at: string }, 'id' | 'user_id' | 'data'>;
      push_subscriptions: Table<{ endpoint: string; user_id: string; p256dh: string; auth: string; user_agent: string | null }, 'endpoint' | 'user_id' | 'p256dh' | 'auth'>;
      schedule_shares: Table<{ code: string; owner_user_id: string; payload: unknown; expires_at: string; created_at: string }, 'code' | 'owner_user_id' | 'payload' | 'expires_at'>;
      school_day_notices: Table<{ id: string; school_id: string; day: string; text: string; scope: string | null; source: string; grades: number[] | null; effect: unknown; raw_notices: unknown }, 'school_id' | 'day' | 'text' | 'source'>;
      school_period_memberships: Table<{ school_period_id: string; group_id: string; user_id: string; joined_at: string }, 'school_period_id' | 'group_id' | 'user_id'>;
      school_years: Table<{ id: string; user_id: string; data: unknown; updated_at: string | null; server_updated_at: string }, 'id' | 'user_id' | 'data'>;
      schools: Table<{ id: string; name: string; region_subdivision: string | null; city: string | null; postal_code: string | null; last_promoted_school_year: string | null; require_class_change_request: boolean; moderated: boolean; managed_course_grade_levels: number[] | null; approved: boolean }, 'name'>;
      shared_schedules: Table<{ user_id: string; payload: unknown; updated_at: string }, 'user_id' | 'payload' | 'updated_at'>;
      shared_tasks: Table<{ id: string; owner_user_id: string; group_id: string | null; school_period_id: string | null; title: string; description: string | null; subject_name: string | null; kind: string; due_date: number | null; created_at: number; blocked_for: string[] }, 'id' | 'owner_user_id' | 'title' | 'kind' | 'created_at'>;
      social_comment_reactions: Table<{ comment_id: string; user_id: string; emoji: string }, 'comment_id' | 'user_id' | 'emoji'>;
      social_comments: Table<{ id: string; post_id: string; user_id: string; parent_id: string | null; text: string; created_at: string }, 'post_id' | 'user_id' | 'text'>;
      social_post_audience: Table<{ post_id: string; user_id: string }, 'post_id' | 'user_id'>;
      social_post_likes: Table<{ post_id: string; user_id: string }, 'post_id' | 'user_id'>;
      social_posts: Table<{ id: string; user_id: string; subject: string | null; subject_color: string | null; caption: string; photo_url: string | null; study_min: number; streak: number; created_at: string }, 'user_id' | 'caption'>;
      social_reactions: Table<{ post_id: string; user_id: string; emoji: string }, 'post_id' | 'user_id' | 'emoji'>;
      study_daily: Table<{ user_id: string; day: string; display_name: string; total_ms: number; streak: number | null; updated_at: string | null }, 'user_id' | 'day' | 'display_name' | 'total_ms'>;
      study_weekly: Table<{ user_id: string; week_start: string; display_name: string; total_ms: number; streak: number | null; updated_at: string | null }, 'user_id' | 'week_start' | 'display_name' | 'total_ms'>;
      subject_notes: Table<{ id: string; user_id: string; data: unknown; updated_at: string | null; server_updated_at: string }, 'id' | 'user_id' | 'data'>;
      subjects: Table<{ id: string; user_id: string; data: unknown; updated_at: string | null; server_updated_at: string }, 'id' | 'user_id' | 'data'>;
      sync_tombstones: Table<{ user_id: string; table_name: string; row_id: string; deleted_at: number; server_updated_at: string }, 'user_id' | 'table_name' | 'row_id' | 'deleted_at'>;
      tasks: Table<{ id: string; user_id: string; data: unknown; updated_at: string | null; server_updated_at: string }, 'id' | 'user_id' | 'data'>;
      undo_history: Table<{ id: string; user_id: string; data: unknown; updated_at: string | null; server_updated_at: string }, 'id' | 'user_id' | 'data'>;
      user_blocks: Table<{ blocker_user_id: string; blocked_user_id: string; created_at: string }, 'blocker_user_id' | 'blocked_user_id'>;
      user_profiles: Table<{ user_id: string; display_name: string; friend_code: string; avatar_url: string | null; look: unknown }, 'user_id' | 'display_name' | 'friend_code'>;
      user_settings: Table<{ user_id: string; data: unknown; updated_at: string | null; server_updated_at: string }, 'user_id' | 'data'>;
    };
    Views: Record<never, never>;
    Functions: {
      change_school_for_period: { Args: { p_school_period_id: string | null; p_school_id: string | null }; Returns: { id: string | null; school_year_id: string | null; school_id: string | null; kind: string | null; grade_level: number | null; cohort: string | null; created_at: string | null; updated_at: string | null } };
      delete_personal_school_year: { Args: { p_school_year_id: string | null }; Returns: unknown };
      finish_birth_date_change: { Args: Record<never, never>; Returns: undefined };
      finish_general_onboarding: { Args: { p_request_id: string | null; p_year: unknown; p_periods: unknown; p_current_period_id: string | null; p_subjects: unknown; p_lessons: unknown; p_grades: unknown; p_settings: unknown; p_archive_previous: boolean | null; p_release_date: string | null; p_group_selection: unknown }; Returns: unknown };
      finish_school_year_onboarding: { Args: { p_request_id: string | null; p_year: unknown; p_periods: unknown; p_current_period_id: string | null; p_subjects: unknown; p_lessons: unknown; p_grades: unknown; p_settings: unknown; p_archive_previous: boolean | null; p_release_date: string | null }; Returns: undefined };
      get_my_ai_quota: { Args: Record<never, never>; Returns: { source: string; limit_count: number; used: number; remaining: number; resets_at: string; expires_at: string }[] };
      log_app_event: { Args: { p_level: string | null; p_source: string | null; p_message: string | null; p_meta: unknown }; Returns: undefined };
      my_ai_feature_stats: { Args: Record<never, never>; Returns: { feature: string; uses: number; last_used: string; counting_since: string }[] };
      my_parent_consent: { Args: Record<never, never>; Returns: unknown };
      record_user_login: { Args: { p_event_type: string | null; p_client_info: unknown }; Returns: undefined };
      set_selected_school_period: { Args: { p_school_year_id: string | null; p_school_period_id: string | null; p_school_finished: boolean | null; p_updated_at: string | null }; Returns: { selected_school_year_id: string; current_school_period_id: string; school_finished: boolean; updated_at: string }[] };
      sync_school_periods: { Args: { p_periods: unknown }; Returns: { id: string | null; school_year_id: string | null; school_id: string | null; kind: string | null; grade_level: number | null; cohort: string | null; created_at: string | null; updated_at: string | null }[] };
      touch_activity: { Args: Record<never, never>; Returns: undefined };
    };
  };
};

/**
 * The field names that travel as short keys: a name's place in this list is its key.
 *
 * THE LIST IS CLOSED. Every backup and every device of a club relies on it, so nothing is ever
 * added, removed or moved. A newer field travels under its full name, which therefore has to be
 * longer than two letters.
 */
export const LONG_KEYS: readonly string[] = `
  v kind cohort_id from_device created_at cohort students updated_at updated_by_device student_id
  status id week_number needs_catchup_card home_practised marks subtask item_index token outcome
  exempt_tags error_tags hesitation_3s start end at tombstones session_tombstones teams
  assessments class_sessions quiz_attempts bank_books book_loans vrnh_forms irr_runs diagnostics
  next_step_plans live_observations home_links home_sync_reports name start_date config
  queue_window_min min_per_student imbalance_a_ratio imbalance_a_count imbalance_c_max
  group_size_ref min max p1_bd_nm_min fluency_ref_cwpm comp_ref_ratio auto_lock_min
  storage_warn_mb qr_chunk_chars hesitation_bar phonics_plan ENYI start_week start_jolly_group
  ODUM bigscreen_template club_season_start_week club_lesson_jumps week season lesson_no
  club_track_lesson_jumps WHOLE rti_cutoffs beginner_max_cwpm next_level_min_comp_ratio
  wave_windows BASELINE from_week to_week ENDLINE MIDLINE club_cycles cycle_no theme_pack
  part2_pack started_on club_block_types builtin about phase place scope minutes who main label
  options value pack lesson src story_id app fields screen screen_text deleted_at removed_at
  custom club_game_types games board rules stars rounds club_schedule_templates template_id
  timeline_templates story_reviews content_sha256 transfer_secret home_ref_max learner_code
  display_name age_years guardian_consent_verified guardian_consent_ref active enrollment_status
  entry_cohort current_level current_group group_assigned_at active_flags is_table_captain
  last_form_used last_assessed_at consecutive_absences sync_status igbo_dialect_note team_id
  mentor_since follow_up_contacted_on mastery_watch jolly_group set_at wave_form_sequence
  assessment_id device_id class_session_id assessor_teacher_id assessor_seat form_id
  is_irr_practice verbal_assent_granted source assessed_on entered_at path started_at completed_at
  duration_sec section_timestamps ABORT_NO_PENALTY subtasks paragraph attempted true_errors
  fluent_sentence_reading halting early_stop_triggered outcome_before_skip story_orf
  elapsed_seconds last_word_read_index correct_words cwpm fluent comprehension responses q_id
  is_correct response_lang activated_question_count correct_count accuracy_ratio real_words
  nonwords letter_sounds letter_name_prompt_used tag_counts A-th A-vf A-vw E-bd E-cd E-ep E-nm
  has_marks computed_result assigned_level recommended_group diagnostic_persona diagnostic_flags
  promotion_eligible teacher_override_group teacher_override_reason machine_state state
  state_started_at flags work letter_name_prompts story_started_at story_elapsed_seconds
  story_bracket wave_machine_state wave gate letter skipped_by_rule early_stop elapsed_sec
  last_item_index incorrect_indices rate_per_min nonword orf orf_unlocked asked correct items
  timed last_index incorrect l1_flags l1_flags_noted note rti_profile form_override_reason
  paper_route_overrides expected entered session_date day_kind mode grouping_layout teacher_roles
  teacher_id core_group station_duty ssp_target_phonemes is_spiral_review_week ssp_targets_by_team
  ssp_review_by_team scheduled_assessment_queue spotlight_contrast_tags attendance_records
  returnee read_to_three details_at session_name ended_at ended_by huddle_summary
  promotion_decisions decision decided_at reason from_group to_group promoted_student_ids
  top_accent_tags top_error_tags new_rote_memorizer_ids parity_check_passed next_week_focus
  next_week_focus_at club_plan schema_version schedule_name start_clock target_total_min
  staff_mode preset_id blocks instance_id block_type enabled duration_min locked content cards_add
  cards_remove auto_flip left_group tools_off int_card adv_card a3_first story book qa_off qa_text
  INFERENCE LITERAL MORAL game word_pool card_title card_lines card_lead book_bank book_circle
  colouring fold_guide igbo_gloss qa_igbo quiet_corner red_card returnee_catchup review_cards
  role_play spare_book spiral chime on_start midpoint midpoint_banner staff_notes prompt_add
  mentor_note comment only values type_id type_name adapt undo tools_on qa_on prompt_line
  prompt_in adults class_blocks track after title where lessons block_types timeline_run template
  events by_seat block pacing blocks_done by undone_at buddy_plan groups buddy_id reader_ids
  with_a3 edited saved_at buddy_trial rating seat buddy_review baseline_waves student_ids
  assessment_day vrnh_form_id form_type assessor_name source_assessment_id answers observations
  prefill basis revisions revised_at revised_by irr_run_id room_code run_date started_by_seat
  script_id cards submitted_at result total_cells pairs rater_a rater_b total verdict_agree
  label_agree vs_key min_pair_ratio meets_target target disagreements labels key_label
  verdict_split off_key label_only attempt_id lesson_id quiz_item_id skill_id quiz_context
  days_since_last_taught is_transfer_item rater_seat answered_on book_id level_color copies
  retired loan_id borrowed_on returned_on voided session_id purpose trigger_observation_id
  planned_subtests subtests subtest1_letters score nonword_pct real_correct variant wcpm
  accuracy_pct self_corrections literal_correct inferential_correct used_igbo_bridge
  passage_read_to_child subtest2_sounds subtest3_blend subtest5_understand subtest6_grammar
  subtest4_read computed weakness_profile weak_letters weak_phonemes phoneme error_type weak_words
  decodable word read_as tricky weak_grammar category rule example_error memorisation_alert
  weakest_subtest run current works begun running_since banked_sec stopped misreads subtest part
  engine_version primary_focus_skill targeted_items phonemes_to_flash words_for_chain grammar_card
  classroom_next_step home_pack parent_tip_id parent_tip_en parent_tip_ig tier_suggestion
  decided_by override_note lesson_ref block_instance_id observer_teacher_id observer_role
  recorded_at signal_type skill_domains tags suspected_items letters phonemes words grammar
  trigger type prefill_subtests linked_assessment_id ref issued_at plan_id days_completed
  entered_by code level logo icon color`
  .trim()
  .split(/\s+/);

/**
 * Fields that hold a map: its keys are data and travel as they are. Story ids (`story_reviews`) and
 * block ids (`who`) come from files and may look like short keys. Closed like the list above.
 */
export const MAP_VALUED_FIELDS: ReadonlySet<string> = new Set([
  'blocks_done',
  'lessons',
  'values',
  'builtin',
  'story_reviews',
  'who',
]);

/** `a` to `z`, then `aa` to `zz`. */
export function shortKey(position: number): string {
  // Turns 0 to 25 into one small letter by adding to the character code of `a`, so 0 gives `a` and
  // 25 gives `z`. A number outside that range would give a character that is not a small letter,
  // such as `{` for 26, so the line below has to keep both its calls in range.
  const letter = (number: number) => String.fromCharCode('a'.charCodeAt(0) + number);
  // Two-letter keys start at 26, and the `- 1` makes their first letter `a` and not `b`. In the
  // list `at` has place 25 and gets `z`, `tombstones` has 26 and gets `aa`, and
  // `session_tombstones` has 27 and gets `ab`. Place 701 gives `zz`, the last key of two letters;
  // from 702 on the first character is no letter any more, so the scheme holds 702 names. Some
  // full names look like keys too: `v` has place 0 and gets `a`, while the key `v` belongs to
  // place 21, `error_tags`. Spelling alone therefore can't tell a key from a name.
  return (position < 26 ? '' : letter(Math.floor(position / 26) - 1)) + letter(position % 26);
}

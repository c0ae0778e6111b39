#pragma once

#include "shell/localisation/QuendaManager.h"

// clang-format off

/// Every numbered text of the program, in the language that is spoken now. Written by `veldrin-texts`: change the
/// texts, not this file.
class QuendaText
{
public:
	/// PLAYER_LABEL
	static QString PLAYER_LABEL()
		{ return QuendaManager::GetText(0); }
	/// OK_LABEL
	static QString OK_LABEL()
		{ return QuendaManager::GetText(1); }
	/// CANCEL_LABEL
	static QString CANCEL_LABEL()
		{ return QuendaManager::GetText(2); }
	/// STARTER_LABEL
	static QString STARTER_LABEL()
		{ return QuendaManager::GetText(3); }
	/// NAME_LABEL
	static QString NAME_LABEL()
		{ return QuendaManager::GetText(4); }
	/// NUM_LABEL
	static QString NUM_LABEL()
		{ return QuendaManager::GetText(5); }
	/// COLORS_LABEL
	static QString COLORS_LABEL()
		{ return QuendaManager::GetText(6); }
	/// VIDEOS_LABEL
	static QString VIDEOS_LABEL()
		{ return QuendaManager::GetText(7); }
	/// FORMATION_LABEL
	static QString FORMATION_LABEL()
		{ return QuendaManager::GetText(8); }
	/// BACK_LABEL
	static QString BACK_LABEL()
		{ return QuendaManager::GetText(9); }
	/// LOAD_LABEL
	static QString LOAD_LABEL()
		{ return QuendaManager::GetText(10); }
	/// TEAMS_LABEL
	static QString TEAMS_LABEL()
		{ return QuendaManager::GetText(11); }
	/// POSITION_LABEL
	static QString POSITION_LABEL()
		{ return QuendaManager::GetText(12); }
	/// THREED_SETTINGS_LABEL
	static QString THREED_SETTINGS_LABEL()
		{ return QuendaManager::GetText(13); }
	/// STORED_TEAMS_LABEL
	static QString STORED_TEAMS_LABEL()
		{ return QuendaManager::GetText(14); }
	/// PLAYER_ITEM_SIZE_LABEL
	static QString PLAYER_ITEM_SIZE_LABEL()
		{ return QuendaManager::GetText(15); }
	/// OPEN_FILE_LABEL
	static QString OPEN_FILE_LABEL()
		{ return QuendaManager::GetText(16); }
	/// RENAME_FILE_LABEL
	static QString RENAME_FILE_LABEL()
		{ return QuendaManager::GetText(17); }
	/// TAKE_PHOTO_LABEL
	static QString TAKE_PHOTO_LABEL()
		{ return QuendaManager::GetText(18); }
	/// CHOOSE_IMAGE_LABEL
	static QString CHOOSE_IMAGE_LABEL()
		{ return QuendaManager::GetText(19); }
	/// FRAME_LABEL
	static QString FRAME_LABEL()
		{ return QuendaManager::GetText(20); }
	/// UNUSED_21
	static QString UNUSED_21()
		{ return QuendaManager::GetText(21); }
	/// EMAIL_LABEL
	static QString EMAIL_LABEL()
		{ return QuendaManager::GetText(22); }
	/// PASSWORD_LABEL
	static QString PASSWORD_LABEL()
		{ return QuendaManager::GetText(23); }
	/// CONFIRM_LABEL
	static QString CONFIRM_LABEL()
		{ return QuendaManager::GetText(24); }
	/// ANIMATED_BOARDS_LABEL
	static QString ANIMATED_BOARDS_LABEL()
		{ return QuendaManager::GetText(25); }
	/// STATIC_BOARDS_LABEL
	static QString STATIC_BOARDS_LABEL()
		{ return QuendaManager::GetText(26); }
	/// RENAME_BOARD_LABEL
	static QString RENAME_BOARD_LABEL()
		{ return QuendaManager::GetText(27); }
	/// NOTES_LABEL
	static QString NOTES_LABEL()
		{ return QuendaManager::GetText(28); }
	/// NEW_PROJECT_LABEL
	static QString NEW_PROJECT_LABEL()
		{ return QuendaManager::GetText(29); }
	/// OPEN_PROJECT_LABEL
	static QString OPEN_PROJECT_LABEL()
		{ return QuendaManager::GetText(30); }
	/// SAVE_AS_LABEL
	static QString SAVE_AS_LABEL()
		{ return QuendaManager::GetText(31); }
	/// SETTINGS_LABEL
	static QString SETTINGS_LABEL()
		{ return QuendaManager::GetText(32); }
	/// HELP_LABEL
	static QString HELP_LABEL()
		{ return QuendaManager::GetText(33); }
	/// BOARDS_LABEL
	static QString BOARDS_LABEL()
		{ return QuendaManager::GetText(34); }
	/// FIELD_LABEL
	static QString FIELD_LABEL()
		{ return QuendaManager::GetText(35); }
	/// THREED_LABEL
	static QString THREED_LABEL()
		{ return QuendaManager::GetText(36); }
	/// MENU_LABEL
	static QString MENU_LABEL()
		{ return QuendaManager::GetText(37); }
	/// TOOLS_LABEL
	static QString TOOLS_LABEL()
		{ return QuendaManager::GetText(38); }
	/// EDIT_LABEL
	static QString EDIT_LABEL()
		{ return QuendaManager::GetText(39); }
	/// ANIMATION_LABEL
	static QString ANIMATION_LABEL()
		{ return QuendaManager::GetText(40); }
	/// CONTROLS_LABEL
	static QString CONTROLS_LABEL()
		{ return QuendaManager::GetText(41); }
	/// ITEMS_LABEL
	static QString ITEMS_LABEL()
		{ return QuendaManager::GetText(42); }
	/// DELETE_LABEL
	static QString DELETE_LABEL()
		{ return QuendaManager::GetText(43); }
	/// SPEED_LABEL
	static QString SPEED_LABEL()
		{ return QuendaManager::GetText(44); }
	/// CAMERA_LABEL
	static QString CAMERA_LABEL()
		{ return QuendaManager::GetText(45); }
	/// SCALE_LABEL
	static QString SCALE_LABEL()
		{ return QuendaManager::GetText(46); }
	/// EXIT_LABEL
	static QString EXIT_LABEL()
		{ return QuendaManager::GetText(47); }
	/// TEAM_SETTINGS_LABEL
	static QString TEAM_SETTINGS_LABEL()
		{ return QuendaManager::GetText(48); }
	/// ADD_PLAYER_LABEL
	static QString ADD_PLAYER_LABEL()
		{ return QuendaManager::GetText(49); }
	/// YES_LABEL
	static QString YES_LABEL()
		{ return QuendaManager::GetText(50); }
	/// NO_LABEL
	static QString NO_LABEL()
		{ return QuendaManager::GetText(51); }
	/// TEAM_SQUAD_LABEL
	static QString TEAM_SQUAD_LABEL()
		{ return QuendaManager::GetText(52); }
	/// TEXT_LABEL
	static QString TEXT_LABEL()
		{ return QuendaManager::GetText(53); }
	/// FOLLOW_LABEL
	static QString FOLLOW_LABEL()
		{ return QuendaManager::GetText(54); }
	/// ZOOM_LABEL
	static QString ZOOM_LABEL()
		{ return QuendaManager::GetText(55); }
	/// LINES_LABEL
	static QString LINES_LABEL()
		{ return QuendaManager::GetText(56); }
	/// BLACK_WHITE_FIELD_LABEL
	static QString BLACK_WHITE_FIELD_LABEL()
		{ return QuendaManager::GetText(57); }
	/// AGE_LABEL
	static QString AGE_LABEL()
		{ return QuendaManager::GetText(58); }
	/// WEIGHT_LABEL
	static QString WEIGHT_LABEL()
		{ return QuendaManager::GetText(59); }
	/// HEIGHT_LABEL
	static QString HEIGHT_LABEL()
		{ return QuendaManager::GetText(60); }
	/// PHOTO_LABEL
	static QString PHOTO_LABEL()
		{ return QuendaManager::GetText(61); }
	/// ADVANCED_MODE_LABEL
	static QString ADVANCED_MODE_LABEL()
		{ return QuendaManager::GetText(62); }
	/// SQUAD_LABEL
	static QString SQUAD_LABEL()
		{ return QuendaManager::GetText(63); }
	/// SHARE_LABEL
	static QString SHARE_LABEL()
		{ return QuendaManager::GetText(64); }
	/// SHARE_DOCUMENT_LABEL
	static QString SHARE_DOCUMENT_LABEL()
		{ return QuendaManager::GetText(65); }
	/// BIB_LABEL
	static QString BIB_LABEL()
		{ return QuendaManager::GetText(66); }
	/// DOWNLOADED_ONLY_LABEL
	static QString DOWNLOADED_ONLY_LABEL()
		{ return QuendaManager::GetText(67); }
	/// SEARCH_LABEL
	static QString SEARCH_LABEL()
		{ return QuendaManager::GetText(68); }
	/// DOWNLOAD_LABEL
	static QString DOWNLOAD_LABEL()
		{ return QuendaManager::GetText(69); }
	/// LAST_WEEK_LABEL
	static QString LAST_WEEK_LABEL()
		{ return QuendaManager::GetText(70); }
	/// LAST_MONTH_LABEL
	static QString LAST_MONTH_LABEL()
		{ return QuendaManager::GetText(71); }
	/// ALL_TIME_LABEL
	static QString ALL_TIME_LABEL()
		{ return QuendaManager::GetText(72); }
	/// DATE_LABEL
	static QString DATE_LABEL()
		{ return QuendaManager::GetText(73); }
	/// NUMBER_OF_BOARDS_LABEL
	static QString NUMBER_OF_BOARDS_LABEL()
		{ return QuendaManager::GetText(74); }
	/// PLAYERS_LABEL
	static QString PLAYERS_LABEL()
		{ return QuendaManager::GetText(75); }
	/// SPACE_LABEL
	static QString SPACE_LABEL()
		{ return QuendaManager::GetText(76); }
	/// INTENSITY_LABEL
	static QString INTENSITY_LABEL()
		{ return QuendaManager::GetText(77); }
	/// ACT_TIME_LABEL
	static QString ACT_TIME_LABEL()
		{ return QuendaManager::GetText(78); }
	/// REST_LABEL
	static QString REST_LABEL()
		{ return QuendaManager::GetText(79); }
	/// REPETITIONS_LABEL
	static QString REPETITIONS_LABEL()
		{ return QuendaManager::GetText(80); }
	/// ADVANCED_LABEL
	static QString ADVANCED_LABEL()
		{ return QuendaManager::GetText(81); }
	/// CATEGORY_LABEL
	static QString CATEGORY_LABEL()
		{ return QuendaManager::GetText(82); }
	/// LOGO_LABEL
	static QString LOGO_LABEL()
		{ return QuendaManager::GetText(83); }
	/// FAVORITE_LABEL
	static QString FAVORITE_LABEL()
		{ return QuendaManager::GetText(84); }
	/// TEAM_NAME_LABEL
	static QString TEAM_NAME_LABEL()
		{ return QuendaManager::GetText(85); }
	/// BOARD_SELECTION_LABEL
	static QString BOARD_SELECTION_LABEL()
		{ return QuendaManager::GetText(86); }
	/// CONNECTIONS_LABEL
	static QString CONNECTIONS_LABEL()
		{ return QuendaManager::GetText(87); }
	/// CONNECTORS_LABEL
	static QString CONNECTORS_LABEL()
		{ return QuendaManager::GetText(88); }
	/// COLOR_LABEL
	static QString COLOR_LABEL()
		{ return QuendaManager::GetText(89); }
	/// VISIBLE_LABEL
	static QString VISIBLE_LABEL()
		{ return QuendaManager::GetText(90); }
	/// EFFECTS_LABEL
	static QString EFFECTS_LABEL()
		{ return QuendaManager::GetText(91); }
	/// TRAIL_LABEL
	static QString TRAIL_LABEL()
		{ return QuendaManager::GetText(92); }
	/// ANIMATE_GOALKEEPER_LABEL
	static QString ANIMATE_GOALKEEPER_LABEL()
		{ return QuendaManager::GetText(93); }
	/// ADD_LABEL
	static QString ADD_LABEL()
		{ return QuendaManager::GetText(94); }
	/// HIGHLIGHTS_LABEL
	static QString HIGHLIGHTS_LABEL()
		{ return QuendaManager::GetText(95); }
	/// POSES_LABEL
	static QString POSES_LABEL()
		{ return QuendaManager::GetText(96); }
	/// SELECT_POSE_LABEL
	static QString SELECT_POSE_LABEL()
		{ return QuendaManager::GetText(97); }
	/// UNUSED_98
	static QString UNUSED_98()
		{ return QuendaManager::GetText(98); }
	/// UNUSED_99
	static QString UNUSED_99()
		{ return QuendaManager::GetText(99); }
	/// UNUSED_100
	static QString UNUSED_100()
		{ return QuendaManager::GetText(100); }
	/// ACTIONS_LABEL
	static QString ACTIONS_LABEL()
		{ return QuendaManager::GetText(101); }
	/// APPEARANCE_LABEL
	static QString APPEARANCE_LABEL()
		{ return QuendaManager::GetText(102); }
	/// SAVE_LABEL
	static QString SAVE_LABEL()
		{ return QuendaManager::GetText(103); }
	/// OPEN_LABEL
	static QString OPEN_LABEL()
		{ return QuendaManager::GetText(104); }
	/// EXPORT_LABEL
	static QString EXPORT_LABEL()
		{ return QuendaManager::GetText(105); }
	/// IMAGE_LABEL
	static QString IMAGE_LABEL()
		{ return QuendaManager::GetText(106); }
	/// VIDEO_LABEL
	static QString VIDEO_LABEL()
		{ return QuendaManager::GetText(107); }
	/// DOCUMENT_LABEL
	static QString DOCUMENT_LABEL()
		{ return QuendaManager::GetText(108); }
	/// PROJECT_LABEL
	static QString PROJECT_LABEL()
		{ return QuendaManager::GetText(109); }
	/// IMPORT_LABEL
	static QString IMPORT_LABEL()
		{ return QuendaManager::GetText(110); }
	/// LUMORA_PROJECTS_LABEL
	static QString LUMORA_PROJECTS_LABEL()
		{ return QuendaManager::GetText(111); }
	/// STYLE_LABEL
	static QString STYLE_LABEL()
		{ return QuendaManager::GetText(112); }
	/// LANGUAGE_LABEL
	static QString LANGUAGE_LABEL()
		{ return QuendaManager::GetText(113); }
	/// SAVED_VIDEOS_LABEL
	static QString SAVED_VIDEOS_LABEL()
		{ return QuendaManager::GetText(114); }
	/// MORE_VIDEOS_LABEL
	static QString MORE_VIDEOS_LABEL()
		{ return QuendaManager::GetText(115); }
	/// FULLSCREEN_LABEL
	static QString FULLSCREEN_LABEL()
		{ return QuendaManager::GetText(116); }
	/// LAST_LABEL
	static QString LAST_LABEL()
		{ return QuendaManager::GetText(117); }
	/// START_FRAME_LABEL
	static QString START_FRAME_LABEL()
		{ return QuendaManager::GetText(118); }
	/// END_FRAME_LABEL
	static QString END_FRAME_LABEL()
		{ return QuendaManager::GetText(119); }
	/// TEAM_LABEL
	static QString TEAM_LABEL()
		{ return QuendaManager::GetText(120); }
	/// SELECT_ALL_LABEL
	static QString SELECT_ALL_LABEL()
		{ return QuendaManager::GetText(121); }
	/// TEXT_INPUT_LABEL
	static QString TEXT_INPUT_LABEL()
		{ return QuendaManager::GetText(122); }
	/// SEARCH_UNLISTED_VIDEO_LABEL
	static QString SEARCH_UNLISTED_VIDEO_LABEL()
		{ return QuendaManager::GetText(123); }
	/// YOUTUBE_LINK_LABEL
	static QString YOUTUBE_LINK_LABEL()
		{ return QuendaManager::GetText(124); }
	/// YOUTUBE_SEARCH_LABEL
	static QString YOUTUBE_SEARCH_LABEL()
		{ return QuendaManager::GetText(125); }
	/// SETTINGS_WINDOW
	static QString SETTINGS_WINDOW()
		{ return QuendaManager::GetText(126); }
	/// TUTORIAL_LABEL
	static QString TUTORIAL_LABEL()
		{ return QuendaManager::GetText(127); }
	/// CONTACT_LABEL
	static QString CONTACT_LABEL()
		{ return QuendaManager::GetText(128); }
	/// TAXONOMIES_LABEL
	static QString TAXONOMIES_LABEL()
		{ return QuendaManager::GetText(129); }
	/// LOGIN_LABEL
	static QString LOGIN_LABEL()
		{ return QuendaManager::GetText(130); }
	/// REMIND_PWD
	static QString REMIND_PWD()
		{ return QuendaManager::GetText(131); }
	/// PWD_SENT
	static QString PWD_SENT()
		{ return QuendaManager::GetText(132); }
	/// UNUSED_133
	static QString UNUSED_133()
		{ return QuendaManager::GetText(133); }
	/// SKIP_LABEL
	static QString SKIP_LABEL()
		{ return QuendaManager::GetText(134); }
	/// UNUSED_135
	static QString UNUSED_135()
		{ return QuendaManager::GetText(135); }
	/// REMIND_INVALID_EMAIL
	static QString REMIND_INVALID_EMAIL()
		{ return QuendaManager::GetText(136); }
	/// LOGOUT_LABEL
	static QString LOGOUT_LABEL()
		{ return QuendaManager::GetText(137); }
	/// SYNC_LABEL
	static QString SYNC_LABEL()
		{ return QuendaManager::GetText(138); }
	/// DROPBOX_ENTER_CODE
	static QString DROPBOX_ENTER_CODE()
		{ return QuendaManager::GetText(139); }
	/// AUTHENTICATION_FAILED
	static QString AUTHENTICATION_FAILED()
		{ return QuendaManager::GetText(140); }
	/// BALLS
	static QString BALLS()
		{ return QuendaManager::GetText(141); }
	/// SUBSTITUTION_ALLBOARDS
	static QString SUBSTITUTION_ALLBOARDS()
		{ return QuendaManager::GetText(142); }
	/// SUBSTITUTION_TITLE
	static QString SUBSTITUTION_TITLE()
		{ return QuendaManager::GetText(143); }
	/// TAXONOMIES_REFRESH
	static QString TAXONOMIES_REFRESH()
		{ return QuendaManager::GetText(144); }
	/// EXPORT_ALL
	static QString EXPORT_ALL()
		{ return QuendaManager::GetText(145); }
	/// BLACK_BG
	static QString BLACK_BG()
		{ return QuendaManager::GetText(146); }
	/// SELECT_LABEL
	static QString SELECT_LABEL()
		{ return QuendaManager::GetText(147); }
	/// PLAYERS_SIZE_LABEL
	static QString PLAYERS_SIZE_LABEL()
		{ return QuendaManager::GetText(148); }
	/// ITEM_SIZE_LABEL
	static QString ITEM_SIZE_LABEL()
		{ return QuendaManager::GetText(149); }
	/// EXPORT_ALL_LABEL
	static QString EXPORT_ALL_LABEL()
		{ return QuendaManager::GetText(150); }
	/// APPLY_BW_CUSTOM_3D
	static QString APPLY_BW_CUSTOM_3D()
		{ return QuendaManager::GetText(151); }
	/// UNUSED_152
	static QString UNUSED_152()
		{ return QuendaManager::GetText(152); }
	/// UNUSED_153
	static QString UNUSED_153()
		{ return QuendaManager::GetText(153); }
	/// UNUSED_154
	static QString UNUSED_154()
		{ return QuendaManager::GetText(154); }
	/// ACTIVE_LABEL
	static QString ACTIVE_LABEL()
		{ return QuendaManager::GetText(155); }
	/// SETTINGS_3DNAME_SIZE
	static QString SETTINGS_3DNAME_SIZE()
		{ return QuendaManager::GetText(156); }

	/// SAVE_CHANGES_TEXT, SAVE_CHANGES_NEW_PROJECT_TEXT, SAVE_BEFORE_VIDEO_TEXT
	struct Confirmation
	{
		/// SAVE_CHANGES_TEXT
		static QString SAVE_CHANGES_TEXT()
			{ return QuendaManager::GetText(157); }
		/// SAVE_CHANGES_NEW_PROJECT_TEXT
		static QString SAVE_CHANGES_NEW_PROJECT_TEXT()
			{ return QuendaManager::GetText(158); }
		/// SAVE_BEFORE_VIDEO_TEXT
		static QString SAVE_BEFORE_VIDEO_TEXT()
			{ return QuendaManager::GetText(159); }
		/// SAVE_CHANGES_QUIT_TEXT
		static QString SAVE_CHANGES_QUIT_TEXT()
			{ return QuendaManager::GetText(160); }
		/// QUIT_TEXT
		static QString QUIT_TEXT()
			{ return QuendaManager::GetText(161); }
		/// OVERWRITE_FILE_TEXT
		static QString OVERWRITE_FILE_TEXT()
			{ return QuendaManager::GetText(162); }
		/// INVALID_FILENAME_TEXT
		static QString INVALID_FILENAME_TEXT()
			{ return QuendaManager::GetText(163); }
		/// INVALID_FOLDER_TEXT
		static QString INVALID_FOLDER_TEXT()
			{ return QuendaManager::GetText(164); }
		/// NAME_ALREADY_EXISTS_LABEL
		static QString NAME_ALREADY_EXISTS_LABEL()
			{ return QuendaManager::GetText(165); }
		/// CONVERT_STATIC_BOARD_ANIM_TEXT
		static QString CONVERT_STATIC_BOARD_ANIM_TEXT()
			{ return QuendaManager::GetText(166); }
		/// DELETE_BOARD_TEXT
		static QString DELETE_BOARD_TEXT()
			{ return QuendaManager::GetText(167); }
		/// UNUSED_168
		static QString UNUSED_168()
			{ return QuendaManager::GetText(168); }
		/// INVALID_EMAIL_MATCH_PWD_TEXT
		static QString INVALID_EMAIL_MATCH_PWD_TEXT()
			{ return QuendaManager::GetText(169); }
		/// NO_EMAIL_TEXT
		static QString NO_EMAIL_TEXT()
			{ return QuendaManager::GetText(170); }
		/// ERASE_FRAME_TEXT
		static QString ERASE_FRAME_TEXT()
			{ return QuendaManager::GetText(171); }
		/// RGB_VALUE_ERROR_TEXT
		static QString RGB_VALUE_ERROR_TEXT()
			{ return QuendaManager::GetText(172); }
		/// STORE_TEAM_SUCCESS_TEXT
		static QString STORE_TEAM_SUCCESS_TEXT()
			{ return QuendaManager::GetText(173); }
		/// OVERWRITE_TEAM_TEXT
		static QString OVERWRITE_TEAM_TEXT()
			{ return QuendaManager::GetText(174); }
		/// REPOSITION_TEAM_TEXT
		static QString REPOSITION_TEAM_TEXT()
			{ return QuendaManager::GetText(175); }
		/// ERASE_ALL_INK_TEXT
		static QString ERASE_ALL_INK_TEXT()
			{ return QuendaManager::GetText(176); }
		/// DELETE_SELECTED_ITEM_TEXT
		static QString DELETE_SELECTED_ITEM_TEXT()
			{ return QuendaManager::GetText(177); }
		/// NO_ITEM_SELECTED_TEXT
		static QString NO_ITEM_SELECTED_TEXT()
			{ return QuendaManager::GetText(178); }
		/// PROJECT_OPEN_FAIL_TEXT
		static QString PROJECT_OPEN_FAIL_TEXT()
			{ return QuendaManager::GetText(179); }
		/// ANIMATION_MORE_FRAMES_TEXT
		static QString ANIMATION_MORE_FRAMES_TEXT()
			{ return QuendaManager::GetText(180); }
		/// SAVE_FAILED_TEXT
		static QString SAVE_FAILED_TEXT()
			{ return QuendaManager::GetText(181); }
		/// UPLOAD_LABEL
		static QString UPLOAD_LABEL()
			{ return QuendaManager::GetText(182); }
		/// OPEN_FILE_FAIL_NEWER
		static QString OPEN_FILE_FAIL_NEWER()
			{ return QuendaManager::GetText(183); }
		/// UNUSED_184
		static QString UNUSED_184()
			{ return QuendaManager::GetText(184); }
		/// UNUSED_185
		static QString UNUSED_185()
			{ return QuendaManager::GetText(185); }
		/// UNUSED_186
		static QString UNUSED_186()
			{ return QuendaManager::GetText(186); }
		/// UNUSED_187
		static QString UNUSED_187()
			{ return QuendaManager::GetText(187); }
		/// UNUSED_188
		static QString UNUSED_188()
			{ return QuendaManager::GetText(188); }
		/// UNUSED_189
		static QString UNUSED_189()
			{ return QuendaManager::GetText(189); }
		/// UNUSED_190
		static QString UNUSED_190()
			{ return QuendaManager::GetText(190); }
		/// UNUSED_191
		static QString UNUSED_191()
			{ return QuendaManager::GetText(191); }
		/// UNUSED_192
		static QString UNUSED_192()
			{ return QuendaManager::GetText(192); }
		/// UNUSED_193
		static QString UNUSED_193()
			{ return QuendaManager::GetText(193); }
		/// UNUSED_194
		static QString UNUSED_194()
			{ return QuendaManager::GetText(194); }
		/// UNUSED_195
		static QString UNUSED_195()
			{ return QuendaManager::GetText(195); }
		/// UNUSED_196
		static QString UNUSED_196()
			{ return QuendaManager::GetText(196); }
		/// UNUSED_197
		static QString UNUSED_197()
			{ return QuendaManager::GetText(197); }
		/// UNUSED_198
		static QString UNUSED_198()
			{ return QuendaManager::GetText(198); }
		/// UNUSED_199
		static QString UNUSED_199()
			{ return QuendaManager::GetText(199); }
		/// UNUSED_200
		static QString UNUSED_200()
			{ return QuendaManager::GetText(200); }
		/// UNUSED_201
		static QString UNUSED_201()
			{ return QuendaManager::GetText(201); }
		/// UNUSED_202
		static QString UNUSED_202()
			{ return QuendaManager::GetText(202); }
		/// UNUSED_203
		static QString UNUSED_203()
			{ return QuendaManager::GetText(203); }
		/// UNUSED_204
		static QString UNUSED_204()
			{ return QuendaManager::GetText(204); }
		/// UNUSED_205
		static QString UNUSED_205()
			{ return QuendaManager::GetText(205); }
		/// UNUSED_206
		static QString UNUSED_206()
			{ return QuendaManager::GetText(206); }
		/// UNUSED_207
		static QString UNUSED_207()
			{ return QuendaManager::GetText(207); }
		/// UNUSED_208
		static QString UNUSED_208()
			{ return QuendaManager::GetText(208); }
		/// UNUSED_209
		static QString UNUSED_209()
			{ return QuendaManager::GetText(209); }
		/// UNUSED_210
		static QString UNUSED_210()
			{ return QuendaManager::GetText(210); }
		/// UNUSED_211
		static QString UNUSED_211()
			{ return QuendaManager::GetText(211); }
		/// UNUSED_212
		static QString UNUSED_212()
			{ return QuendaManager::GetText(212); }
		/// UNUSED_213
		static QString UNUSED_213()
			{ return QuendaManager::GetText(213); }
		/// UNUSED_214
		static QString UNUSED_214()
			{ return QuendaManager::GetText(214); }
		/// UNUSED_215
		static QString UNUSED_215()
			{ return QuendaManager::GetText(215); }
		/// UNUSED_216
		static QString UNUSED_216()
			{ return QuendaManager::GetText(216); }
		/// UNUSED_217
		static QString UNUSED_217()
			{ return QuendaManager::GetText(217); }
	};

	/// OVERWRITE_PROJECT_TEXT, ADD_FOLDER_LABEL, DELETE_FOLDER_TEXT
	struct FileDialog
	{
		/// OVERWRITE_PROJECT_TEXT
		static QString OVERWRITE_PROJECT_TEXT()
			{ return QuendaManager::GetText(218); }
		/// ADD_FOLDER_LABEL
		static QString ADD_FOLDER_LABEL()
			{ return QuendaManager::GetText(219); }
		/// DELETE_FOLDER_TEXT
		static QString DELETE_FOLDER_TEXT()
			{ return QuendaManager::GetText(220); }
		/// CANNOT_DELETE_FOLDER_TEXT
		static QString CANNOT_DELETE_FOLDER_TEXT()
			{ return QuendaManager::GetText(221); }
		/// NO_FOLDER_SELECTED_TEXT
		static QString NO_FOLDER_SELECTED_TEXT()
			{ return QuendaManager::GetText(222); }
		/// NO_FILE_SELECTED_TEXT
		static QString NO_FILE_SELECTED_TEXT()
			{ return QuendaManager::GetText(223); }
		/// CANNOT_EDIT_FOLDER_TEXT
		static QString CANNOT_EDIT_FOLDER_TEXT()
			{ return QuendaManager::GetText(224); }
		/// FOLDERS_LABEL
		static QString FOLDERS_LABEL()
			{ return QuendaManager::GetText(225); }
		/// PROJECTS_LABEL
		static QString PROJECTS_LABEL()
			{ return QuendaManager::GetText(226); }
		/// ALL_PROJECTS_LABEL
		static QString ALL_PROJECTS_LABEL()
			{ return QuendaManager::GetText(227); }
		/// RENAME_FOLDER_LABEL
		static QString RENAME_FOLDER_LABEL()
			{ return QuendaManager::GetText(228); }
		/// INVALID_FOLDER_NAME_TEXT
		static QString INVALID_FOLDER_NAME_TEXT()
			{ return QuendaManager::GetText(229); }
		/// NEW_FOLDER_LABEL
		static QString NEW_FOLDER_LABEL()
			{ return QuendaManager::GetText(230); }
	};

	/// TUTORIAL_3D_TITLE, ZOOM_OUT_LABEL, ZOOM_IN_LABEL
	struct Tutorial3D
	{
		/// TUTORIAL_3D_TITLE
		static QString TUTORIAL_3D_TITLE()
			{ return QuendaManager::GetText(231); }
		/// ZOOM_OUT_LABEL
		static QString ZOOM_OUT_LABEL()
			{ return QuendaManager::GetText(232); }
		/// ZOOM_IN_LABEL
		static QString ZOOM_IN_LABEL()
			{ return QuendaManager::GetText(233); }
		/// ROTATE_LABEL
		static QString ROTATE_LABEL()
			{ return QuendaManager::GetText(234); }
		/// NAVIGATE_LABEL
		static QString NAVIGATE_LABEL()
			{ return QuendaManager::GetText(235); }
	};

	/// SHOW_BALL_INK_TEXT, SHOW_HOME_TEAM_INK_TEXT, SHOW_AWAY_TEAM_INK_TEXT
	struct ShowInk
	{
		/// SHOW_BALL_INK_TEXT
		static QString SHOW_BALL_INK_TEXT()
			{ return QuendaManager::GetText(236); }
		/// SHOW_HOME_TEAM_INK_TEXT
		static QString SHOW_HOME_TEAM_INK_TEXT()
			{ return QuendaManager::GetText(237); }
		/// SHOW_AWAY_TEAM_INK_TEXT
		static QString SHOW_AWAY_TEAM_INK_TEXT()
			{ return QuendaManager::GetText(238); }
		/// USE_DIFFERENT_GK_APPEARENCE
		static QString USE_DIFFERENT_GK_APPEARENCE()
			{ return QuendaManager::GetText(239); }
		/// DEFINE_BALL_POSSESSION_LABEL
		static QString DEFINE_BALL_POSSESSION_LABEL()
			{ return QuendaManager::GetText(240); }
		/// REMOVE_WATERMARK
		static QString REMOVE_WATERMARK()
			{ return QuendaManager::GetText(241); }
		/// STAND_3D
		static QString STAND_3D()
			{ return QuendaManager::GetText(242); }
		/// REALISTIC_3D_EYE
		static QString REALISTIC_3D_EYE()
			{ return QuendaManager::GetText(243); }
		/// NAME_TAG_ON_TOP
		static QString NAME_TAG_ON_TOP()
			{ return QuendaManager::GetText(244); }
		/// UNUSED_245
		static QString UNUSED_245()
			{ return QuendaManager::GetText(245); }
		/// UNUSED_246
		static QString UNUSED_246()
			{ return QuendaManager::GetText(246); }
		/// UNUSED_247
		static QString UNUSED_247()
			{ return QuendaManager::GetText(247); }
		/// UNUSED_248
		static QString UNUSED_248()
			{ return QuendaManager::GetText(248); }
		/// UNUSED_249
		static QString UNUSED_249()
			{ return QuendaManager::GetText(249); }
		/// UNUSED_250
		static QString UNUSED_250()
			{ return QuendaManager::GetText(250); }
		/// UNUSED_251
		static QString UNUSED_251()
			{ return QuendaManager::GetText(251); }
		/// UNUSED_252
		static QString UNUSED_252()
			{ return QuendaManager::GetText(252); }
		/// UNUSED_253
		static QString UNUSED_253()
			{ return QuendaManager::GetText(253); }
		/// UNUSED_254
		static QString UNUSED_254()
			{ return QuendaManager::GetText(254); }
		/// UNUSED_255
		static QString UNUSED_255()
			{ return QuendaManager::GetText(255); }
		/// UNUSED_256
		static QString UNUSED_256()
			{ return QuendaManager::GetText(256); }
		/// UNUSED_257
		static QString UNUSED_257()
			{ return QuendaManager::GetText(257); }
		/// UNUSED_258
		static QString UNUSED_258()
			{ return QuendaManager::GetText(258); }
		/// UNUSED_259
		static QString UNUSED_259()
			{ return QuendaManager::GetText(259); }
	};

	/// IMAGE_FORMATS, VIDEO_FORMATS, JPG_FORMATS
	struct FileManagerSettings
	{
		/// IMAGE_FORMATS
		static QString IMAGE_FORMATS()
			{ return QuendaManager::GetText(260); }
		/// VIDEO_FORMATS
		static QString VIDEO_FORMATS()
			{ return QuendaManager::GetText(261); }
		/// JPG_FORMATS
		static QString JPG_FORMATS()
			{ return QuendaManager::GetText(262); }
		/// PDF_FORMATS
		static QString PDF_FORMATS()
			{ return QuendaManager::GetText(263); }
		/// JPG_PGN_SAVE_FORMATS
		static QString JPG_PGN_SAVE_FORMATS()
			{ return QuendaManager::GetText(264); }
	};

	/// LOADING, SAVING, CREATING_PROJECT
	struct Activities
	{
		/// LOADING
		static QString LOADING()
			{ return QuendaManager::GetText(265); }
		/// SAVING
		static QString SAVING()
			{ return QuendaManager::GetText(266); }
		/// CREATING_PROJECT
		static QString CREATING_PROJECT()
			{ return QuendaManager::GetText(267); }
		/// WAIT
		static QString WAIT()
			{ return QuendaManager::GetText(268); }
		/// IMPORTING_TEAMS
		static QString IMPORTING_TEAMS()
			{ return QuendaManager::GetText(269); }
		/// EXPORTING
		static QString EXPORTING()
			{ return QuendaManager::GetText(270); }
		/// PERMISSION_CAMERA
		static QString PERMISSION_CAMERA()
			{ return QuendaManager::GetText(271); }
	};

	/// VIDEO_FAILED_TEXT, VIDEO_SUCCESS_TEXT, IMAGE_SUCCESS_TEXT
	struct Export
	{
		/// VIDEO_FAILED_TEXT
		static QString VIDEO_FAILED_TEXT()
			{ return QuendaManager::GetText(272); }
		/// VIDEO_SUCCESS_TEXT
		static QString VIDEO_SUCCESS_TEXT()
			{ return QuendaManager::GetText(273); }
		/// IMAGE_SUCCESS_TEXT
		static QString IMAGE_SUCCESS_TEXT()
			{ return QuendaManager::GetText(274); }
		/// IMAGE_SUCCESS_CAMERA_TEXT
		static QString IMAGE_SUCCESS_CAMERA_TEXT()
			{ return QuendaManager::GetText(275); }
		/// TEAM_SUCCESS_TEXT
		static QString TEAM_SUCCESS_TEXT()
			{ return QuendaManager::GetText(276); }
		/// TEAM_FAILED_TEXT
		static QString TEAM_FAILED_TEXT()
			{ return QuendaManager::GetText(277); }
		/// DOCUMENT_SUCCESS_TEXT
		static QString DOCUMENT_SUCCESS_TEXT()
			{ return QuendaManager::GetText(278); }
		/// DOCUMENT_ONEPERPAGE
		static QString DOCUMENT_ONEPERPAGE()
			{ return QuendaManager::GetText(279); }
	};

	/// BOARD_SUCCESS_TEXT, TEAM_SUCCESS_TEXT, TEAM_FAILED_TEXT
	struct Import
	{
		/// BOARD_SUCCESS_TEXT
		static QString BOARD_SUCCESS_TEXT()
			{ return QuendaManager::GetText(280); }
		/// TEAM_SUCCESS_TEXT
		static QString TEAM_SUCCESS_TEXT()
			{ return QuendaManager::GetText(281); }
		/// TEAM_FAILED_TEXT
		static QString TEAM_FAILED_TEXT()
			{ return QuendaManager::GetText(282); }
	};

	/// ENJOYING_VD_TEXT, RATE_TEXT, UNUSED_285
	struct VDMessenges
	{
		/// ENJOYING_VD_TEXT
		static QString ENJOYING_VD_TEXT()
			{ return QuendaManager::GetText(283); }
		/// RATE_TEXT
		static QString RATE_TEXT()
			{ return QuendaManager::GetText(284); }
		/// UNUSED_285
		static QString UNUSED_285()
			{ return QuendaManager::GetText(285); }
		/// DEFAULT_VERSION_MESSAGE
		static QString DEFAULT_VERSION_MESSAGE()
			{ return QuendaManager::GetText(286); }
		/// EXPORT_3D_TIP
		static QString EXPORT_3D_TIP()
			{ return QuendaManager::GetText(287); }
	};

	/// POSITIONS_SOCCER_GK, POSITIONS_SOCCER_CB, POSITIONS_SOCCER_SB
	struct SportsPositions
	{
		/// POSITIONS_SOCCER_GK
		static QString POSITIONS_SOCCER_GK()
			{ return QuendaManager::GetText(288); }
		/// POSITIONS_SOCCER_CB
		static QString POSITIONS_SOCCER_CB()
			{ return QuendaManager::GetText(289); }
		/// POSITIONS_SOCCER_SB
		static QString POSITIONS_SOCCER_SB()
			{ return QuendaManager::GetText(290); }
		/// POSITIONS_SOCCER_DM
		static QString POSITIONS_SOCCER_DM()
			{ return QuendaManager::GetText(291); }
		/// POSITIONS_SOCCER_OM
		static QString POSITIONS_SOCCER_OM()
			{ return QuendaManager::GetText(292); }
		/// POSITIONS_SOCCER_F
		static QString POSITIONS_SOCCER_F()
			{ return QuendaManager::GetText(293); }
		/// POSITIONS_HANDBALL_Goalkeeper
		static QString POSITIONS_HANDBALL_Goalkeeper()
			{ return QuendaManager::GetText(294); }
		/// POSITIONS_HANDBALL_Far
		static QString POSITIONS_HANDBALL_Far()
			{ return QuendaManager::GetText(295); }
		/// POSITIONS_HANDBALL_Half
		static QString POSITIONS_HANDBALL_Half()
			{ return QuendaManager::GetText(296); }
		/// POSITIONS_HANDBALL_Center
		static QString POSITIONS_HANDBALL_Center()
			{ return QuendaManager::GetText(297); }
		/// POSITIONS_HANDBALL_Pivot
		static QString POSITIONS_HANDBALL_Pivot()
			{ return QuendaManager::GetText(298); }
		/// POSITIONS_BASKETBALL_Point_Guard
		static QString POSITIONS_BASKETBALL_Point_Guard()
			{ return QuendaManager::GetText(299); }
		/// POSITIONS_BASKETBALL_Small_Forward
		static QString POSITIONS_BASKETBALL_Small_Forward()
			{ return QuendaManager::GetText(300); }
		/// POSITIONS_BASKETBALL_Center
		static QString POSITIONS_BASKETBALL_Center()
			{ return QuendaManager::GetText(301); }
		/// POSITIONS_FUTSAL_Goalkeeper
		static QString POSITIONS_FUTSAL_Goalkeeper()
			{ return QuendaManager::GetText(302); }
		/// POSITIONS_FUTSAL_Defender
		static QString POSITIONS_FUTSAL_Defender()
			{ return QuendaManager::GetText(303); }
		/// POSITIONS_FUTSAL_Midfielder
		static QString POSITIONS_FUTSAL_Midfielder()
			{ return QuendaManager::GetText(304); }
		/// POSITIONS_FUTSAL_Striker
		static QString POSITIONS_FUTSAL_Striker()
			{ return QuendaManager::GetText(305); }
		/// POSITIONS_HOCKEY_Goalie
		static QString POSITIONS_HOCKEY_Goalie()
			{ return QuendaManager::GetText(306); }
		/// POSITIONS_HOCKEY_Defender
		static QString POSITIONS_HOCKEY_Defender()
			{ return QuendaManager::GetText(307); }
		/// POSITIONS_HOCKEY_Forward
		static QString POSITIONS_HOCKEY_Forward()
			{ return QuendaManager::GetText(308); }
		/// RUGBY_POSITION1
		static QString RUGBY_POSITION1()
			{ return QuendaManager::GetText(309); }
		/// RUGBY_POSITION2
		static QString RUGBY_POSITION2()
			{ return QuendaManager::GetText(310); }
		/// RUGBY_POSITION34
		static QString RUGBY_POSITION34()
			{ return QuendaManager::GetText(311); }
		/// RUGBY_POSITION56
		static QString RUGBY_POSITION56()
			{ return QuendaManager::GetText(312); }
		/// RUGBY_POSITION7
		static QString RUGBY_POSITION7()
			{ return QuendaManager::GetText(313); }
		/// RUGBY_POSITION8
		static QString RUGBY_POSITION8()
			{ return QuendaManager::GetText(314); }
		/// RUGBY_POSITION9
		static QString RUGBY_POSITION9()
			{ return QuendaManager::GetText(315); }
		/// RUGBY_POSITION10
		static QString RUGBY_POSITION10()
			{ return QuendaManager::GetText(316); }
		/// RUGBY_POSITION11
		static QString RUGBY_POSITION11()
			{ return QuendaManager::GetText(317); }
		/// RUGBY_POSITION12
		static QString RUGBY_POSITION12()
			{ return QuendaManager::GetText(318); }
		/// RUGBY_POSITION13
		static QString RUGBY_POSITION13()
			{ return QuendaManager::GetText(319); }
		/// RUGBY_POSITION14
		static QString RUGBY_POSITION14()
			{ return QuendaManager::GetText(320); }
		/// RUGBY_POSITION15
		static QString RUGBY_POSITION15()
			{ return QuendaManager::GetText(321); }
		/// VOLLEY_POSITION1
		static QString VOLLEY_POSITION1()
			{ return QuendaManager::GetText(322); }
		/// VOLLEY_POSITION25
		static QString VOLLEY_POSITION25()
			{ return QuendaManager::GetText(323); }
		/// VOLLEY_POSITION3
		static QString VOLLEY_POSITION3()
			{ return QuendaManager::GetText(324); }
		/// VOLLEY_POSITION4
		static QString VOLLEY_POSITION4()
			{ return QuendaManager::GetText(325); }
		/// VOLLEY_POSITION6
		static QString VOLLEY_POSITION6()
			{ return QuendaManager::GetText(326); }
		/// POSITIONS_BASKETBALL_Shoot_Guard
		static QString POSITIONS_BASKETBALL_Shoot_Guard()
			{ return QuendaManager::GetText(327); }
		/// POSITIONS_BASKETBALL_Power_Forward
		static QString POSITIONS_BASKETBALL_Power_Forward()
			{ return QuendaManager::GetText(328); }
		/// POSITIONS_SOCCER_RB
		static QString POSITIONS_SOCCER_RB()
			{ return QuendaManager::GetText(329); }
		/// POSITIONS_SOCCER_LB
		static QString POSITIONS_SOCCER_LB()
			{ return QuendaManager::GetText(330); }
		/// POSITIONS_SOCCER_LCB
		static QString POSITIONS_SOCCER_LCB()
			{ return QuendaManager::GetText(331); }
		/// POSITIONS_SOCCER_RCB
		static QString POSITIONS_SOCCER_RCB()
			{ return QuendaManager::GetText(332); }
		/// POSITIONS_SOCCER_WINGER
		static QString POSITIONS_SOCCER_WINGER()
			{ return QuendaManager::GetText(333); }
		/// POSITIONS_SOCCER_CM
		static QString POSITIONS_SOCCER_CM()
			{ return QuendaManager::GetText(334); }
		/// POSITIONS_COACH
		static QString POSITIONS_COACH()
			{ return QuendaManager::GetText(335); }
	};

	/// SOCCER_GOALKEEPER, SOCCER_CENTER_BACK, SOCCER_SIDE_BACK
	struct SportsPositionsAbbrev
	{
		/// SOCCER_GOALKEEPER
		static QString SOCCER_GOALKEEPER()
			{ return QuendaManager::GetText(336); }
		/// SOCCER_CENTER_BACK
		static QString SOCCER_CENTER_BACK()
			{ return QuendaManager::GetText(337); }
		/// SOCCER_SIDE_BACK
		static QString SOCCER_SIDE_BACK()
			{ return QuendaManager::GetText(338); }
		/// SOCCER_DEF_MID
		static QString SOCCER_DEF_MID()
			{ return QuendaManager::GetText(339); }
		/// SOCCER_OFF_MID
		static QString SOCCER_OFF_MID()
			{ return QuendaManager::GetText(340); }
		/// SOCCER_FORWARD
		static QString SOCCER_FORWARD()
			{ return QuendaManager::GetText(341); }
		/// FUTSAL_GOALKEEPER
		static QString FUTSAL_GOALKEEPER()
			{ return QuendaManager::GetText(342); }
		/// FUTSAL_DEFENDER
		static QString FUTSAL_DEFENDER()
			{ return QuendaManager::GetText(343); }
		/// FUTSAL_WING
		static QString FUTSAL_WING()
			{ return QuendaManager::GetText(344); }
		/// FUTSAL_PIVOT
		static QString FUTSAL_PIVOT()
			{ return QuendaManager::GetText(345); }
		/// BASKET_POINT_GUARD
		static QString BASKET_POINT_GUARD()
			{ return QuendaManager::GetText(346); }
		/// BASKET_SHOOT_GUARD
		static QString BASKET_SHOOT_GUARD()
			{ return QuendaManager::GetText(347); }
		/// BASKET_SMALL_FORWARD
		static QString BASKET_SMALL_FORWARD()
			{ return QuendaManager::GetText(348); }
		/// BASKET_POWER_FORWARD
		static QString BASKET_POWER_FORWARD()
			{ return QuendaManager::GetText(349); }
		/// BASKET_CENTER
		static QString BASKET_CENTER()
			{ return QuendaManager::GetText(350); }
		/// SOCCER_LB
		static QString SOCCER_LB()
			{ return QuendaManager::GetText(351); }
		/// SOCCER_RB
		static QString SOCCER_RB()
			{ return QuendaManager::GetText(352); }
		/// SOCCER_W
		static QString SOCCER_W()
			{ return QuendaManager::GetText(353); }
		/// SOCCER_CM
		static QString SOCCER_CM()
			{ return QuendaManager::GetText(354); }
		/// COACH_C
		static QString COACH_C()
			{ return QuendaManager::GetText(355); }
		/// HANDBALL_PIVOR
		static QString HANDBALL_PIVOR()
			{ return QuendaManager::GetText(356); }
		/// HANDBALL_HALF
		static QString HANDBALL_HALF()
			{ return QuendaManager::GetText(357); }
		/// HANDBALL_FAR
		static QString HANDBALL_FAR()
			{ return QuendaManager::GetText(358); }
		/// HANDBALL_CENTER
		static QString HANDBALL_CENTER()
			{ return QuendaManager::GetText(359); }
	};

	/// TAXONOMY_LIST_FILE, TAXONOMY_LIST_FUTSAL_FILE, TAXONOMY_LIST_BKT_FILE
	struct FILE_DEFINES
	{
		/// TAXONOMY_LIST_FILE
		static QString TAXONOMY_LIST_FILE()
			{ return QuendaManager::GetText(360); }
		/// TAXONOMY_LIST_FUTSAL_FILE
		static QString TAXONOMY_LIST_FUTSAL_FILE()
			{ return QuendaManager::GetText(361); }
		/// TAXONOMY_LIST_BKT_FILE
		static QString TAXONOMY_LIST_BKT_FILE()
			{ return QuendaManager::GetText(362); }
	};

	/// SERVER_ADDRESS, RESET, SIGNAL_ADDRESS
	struct Lumo
	{
		/// SERVER_ADDRESS
		static QString SERVER_ADDRESS()
			{ return QuendaManager::GetText(363); }
		/// RESET
		static QString RESET()
			{ return QuendaManager::GetText(364); }
		/// SIGNAL_ADDRESS
		static QString SIGNAL_ADDRESS()
			{ return QuendaManager::GetText(365); }
		/// PROJECTS_DATABASE
		static QString PROJECTS_DATABASE()
			{ return QuendaManager::GetText(366); }
		/// FTP_ACCOUNT
		static QString FTP_ACCOUNT()
			{ return QuendaManager::GetText(367); }
		/// FTP_PASSWORD
		static QString FTP_PASSWORD()
			{ return QuendaManager::GetText(368); }
		/// LUMO_ACCOUNT
		static QString LUMO_ACCOUNT()
			{ return QuendaManager::GetText(369); }
		/// LUMO_UPLOADING
		static QString LUMO_UPLOADING()
			{ return QuendaManager::GetText(370); }
		/// LUMO_COMPLETING
		static QString LUMO_COMPLETING()
			{ return QuendaManager::GetText(371); }
		/// LUMO_FAILED
		static QString LUMO_FAILED()
			{ return QuendaManager::GetText(372); }
		/// LUMO_SUCCESS
		static QString LUMO_SUCCESS()
			{ return QuendaManager::GetText(373); }
	};

	/// FOUR_CORNERS, TECHNICAL, PHYSICAL
	struct NotesDialog
	{
		/// FOUR_CORNERS
		static QString FOUR_CORNERS()
			{ return QuendaManager::GetText(374); }
		/// TECHNICAL
		static QString TECHNICAL()
			{ return QuendaManager::GetText(375); }
		/// PHYSICAL
		static QString PHYSICAL()
			{ return QuendaManager::GetText(376); }
		/// SOCIAL
		static QString SOCIAL()
			{ return QuendaManager::GetText(377); }
		/// PSYCHOLOGICAL
		static QString PSYCHOLOGICAL()
			{ return QuendaManager::GetText(378); }
	};

	/// REPOSITORIES_LABEL, ADD_FROM_FILE, ADD_MANUALLY
	struct Repositories
	{
		/// REPOSITORIES_LABEL
		static QString REPOSITORIES_LABEL()
			{ return QuendaManager::GetText(379); }
		/// ADD_FROM_FILE
		static QString ADD_FROM_FILE()
			{ return QuendaManager::GetText(380); }
		/// ADD_MANUALLY
		static QString ADD_MANUALLY()
			{ return QuendaManager::GetText(381); }
		/// SHARE_POST
		static QString SHARE_POST()
			{ return QuendaManager::GetText(382); }
		/// GET_POSTS
		static QString GET_POSTS()
			{ return QuendaManager::GetText(383); }
		/// FILE_SYNC
		static QString FILE_SYNC()
			{ return QuendaManager::GetText(384); }
		/// GO_TO_SITE
		static QString GO_TO_SITE()
			{ return QuendaManager::GetText(385); }
		/// REMOVE
		static QString REMOVE()
			{ return QuendaManager::GetText(386); }
		/// REPOSITORY_LABEL
		static QString REPOSITORY_LABEL()
			{ return QuendaManager::GetText(387); }
		/// HOST_LABEL
		static QString HOST_LABEL()
			{ return QuendaManager::GetText(388); }
		/// BASE_PATH
		static QString BASE_PATH()
			{ return QuendaManager::GetText(389); }
		/// SUPPORT_SITE
		static QString SUPPORT_SITE()
			{ return QuendaManager::GetText(390); }
		/// SUPPORTS_LABEL
		static QString SUPPORTS_LABEL()
			{ return QuendaManager::GetText(391); }
		/// AUTH_METHOD
		static QString AUTH_METHOD()
			{ return QuendaManager::GetText(392); }
		/// SECRET_KEY
		static QString SECRET_KEY()
			{ return QuendaManager::GetText(393); }
		/// AUTH_URL
		static QString AUTH_URL()
			{ return QuendaManager::GetText(394); }
		/// TOKEN_URL
		static QString TOKEN_URL()
			{ return QuendaManager::GetText(395); }
		/// ADD_NAME_SHORT
		static QString ADD_NAME_SHORT()
			{ return QuendaManager::GetText(396); }
		/// AUTH_LABEL
		static QString AUTH_LABEL()
			{ return QuendaManager::GetText(397); }
		/// OPTIONAL_LABEL
		static QString OPTIONAL_LABEL()
			{ return QuendaManager::GetText(398); }
		/// SUPPORT_CONTENT_SHARE
		static QString SUPPORT_CONTENT_SHARE()
			{ return QuendaManager::GetText(399); }
		/// SUPPORT_FILE_HOST
		static QString SUPPORT_FILE_HOST()
			{ return QuendaManager::GetText(400); }
		/// SUPPORT_BOTH
		static QString SUPPORT_BOTH()
			{ return QuendaManager::GetText(401); }
		/// AUTH_BASIC
		static QString AUTH_BASIC()
			{ return QuendaManager::GetText(402); }
		/// AUTH_OAUTH2
		static QString AUTH_OAUTH2()
			{ return QuendaManager::GetText(403); }
		/// SUB_REPOSITORY_ID
		static QString SUB_REPOSITORY_ID()
			{ return QuendaManager::GetText(404); }
		/// ADD_FROM_URL
		static QString ADD_FROM_URL()
			{ return QuendaManager::GetText(405); }
		/// ENTER_URL
		static QString ENTER_URL()
			{ return QuendaManager::GetText(406); }
		/// INVALID_PROFILE
		static QString INVALID_PROFILE()
			{ return QuendaManager::GetText(407); }
		/// ERROR_400
		static QString ERROR_400()
			{ return QuendaManager::GetText(408); }
		/// ERROR_401
		static QString ERROR_401()
			{ return QuendaManager::GetText(409); }
		/// ERROR_403
		static QString ERROR_403()
			{ return QuendaManager::GetText(410); }
		/// ERROR_500
		static QString ERROR_500()
			{ return QuendaManager::GetText(411); }
		/// ERROR_503
		static QString ERROR_503()
			{ return QuendaManager::GetText(412); }
		/// ERROR_UNKNOWN
		static QString ERROR_UNKNOWN()
			{ return QuendaManager::GetText(413); }
		/// PROJECT_NAME
		static QString PROJECT_NAME()
			{ return QuendaManager::GetText(414); }
		/// DATE_FORMAT
		static QString DATE_FORMAT()
			{ return QuendaManager::GetText(415); }
		/// DATE_FORMAT_EN
		static QString DATE_FORMAT_EN()
			{ return QuendaManager::GetText(416); }
		/// POST_TYPE
		static QString POST_TYPE()
			{ return QuendaManager::GetText(417); }
		/// ATTAH_PROJECT
		static QString ATTAH_PROJECT()
			{ return QuendaManager::GetText(418); }
		/// TYPE_POST
		static QString TYPE_POST()
			{ return QuendaManager::GetText(419); }
		/// TYPE_SESSION
		static QString TYPE_SESSION()
			{ return QuendaManager::GetText(420); }
		/// SET_LOCAL_FOLDER
		static QString SET_LOCAL_FOLDER()
			{ return QuendaManager::GetText(421); }
		/// LIST_MINE
		static QString LIST_MINE()
			{ return QuendaManager::GetText(422); }
		/// LIST_PUBLIC
		static QString LIST_PUBLIC()
			{ return QuendaManager::GetText(423); }
		/// LIST_SHARED_WITH_ME
		static QString LIST_SHARED_WITH_ME()
			{ return QuendaManager::GetText(424); }
		/// ACTION_PUBLISH
		static QString ACTION_PUBLISH()
			{ return QuendaManager::GetText(425); }
		/// PROJECT_DETAILS
		static QString PROJECT_DETAILS()
			{ return QuendaManager::GetText(426); }
		/// ACTION_SUGGESTED
		static QString ACTION_SUGGESTED()
			{ return QuendaManager::GetText(427); }
		/// ACTION_OTHER
		static QString ACTION_OTHER()
			{ return QuendaManager::GetText(428); }
		/// SUCCESS_UPLOAD
		static QString SUCCESS_UPLOAD()
			{ return QuendaManager::GetText(429); }
		/// SUCCESS_DOWNLOAD
		static QString SUCCESS_DOWNLOAD()
			{ return QuendaManager::GetText(430); }
		/// SUCESS_PUBLISHED
		static QString SUCESS_PUBLISHED()
			{ return QuendaManager::GetText(431); }
		/// OPERATION_FAILED
		static QString OPERATION_FAILED()
			{ return QuendaManager::GetText(432); }
		/// ENTER_EMAIL
		static QString ENTER_EMAIL()
			{ return QuendaManager::GetText(433); }
		/// ERROR_LABEL
		static QString ERROR_LABEL()
			{ return QuendaManager::GetText(434); }
		/// SYNC_LABEL
		static QString SYNC_LABEL()
			{ return QuendaManager::GetText(435); }
		/// GROUP_LABEL
		static QString GROUP_LABEL()
			{ return QuendaManager::GetText(436); }
		/// DEFAULT_LABEL
		static QString DEFAULT_LABEL()
			{ return QuendaManager::GetText(437); }
		/// CHANGE_SYNC_FOLDER
		static QString CHANGE_SYNC_FOLDER()
			{ return QuendaManager::GetText(438); }
		/// VALIDATION_ERROR
		static QString VALIDATION_ERROR()
			{ return QuendaManager::GetText(439); }
		/// ADVANCED_TITLE
		static QString ADVANCED_TITLE()
			{ return QuendaManager::GetText(440); }
		/// ADVANCED_REL_PATH
		static QString ADVANCED_REL_PATH()
			{ return QuendaManager::GetText(441); }
		/// ADVANCED_STATUS
		static QString ADVANCED_STATUS()
			{ return QuendaManager::GetText(442); }
		/// ADVANCED_ACTIONS
		static QString ADVANCED_ACTIONS()
			{ return QuendaManager::GetText(443); }
		/// ADVANCED_ACTION_PUBLISH
		static QString ADVANCED_ACTION_PUBLISH()
			{ return QuendaManager::GetText(444); }
		/// ADVANCED_REMOTE_SIZE
		static QString ADVANCED_REMOTE_SIZE()
			{ return QuendaManager::GetText(445); }
		/// ADVANCED_REMOTE_DATE
		static QString ADVANCED_REMOTE_DATE()
			{ return QuendaManager::GetText(446); }
		/// ADVANCED_LOCAL_SIZE
		static QString ADVANCED_LOCAL_SIZE()
			{ return QuendaManager::GetText(447); }
		/// ADVANCED_LOCAL_DATE
		static QString ADVANCED_LOCAL_DATE()
			{ return QuendaManager::GetText(448); }
		/// ADVANCED_LOCAL_PATH
		static QString ADVANCED_LOCAL_PATH()
			{ return QuendaManager::GetText(449); }
		/// ADVANCED_PUBLISHING_STATUS
		static QString ADVANCED_PUBLISHING_STATUS()
			{ return QuendaManager::GetText(450); }
		/// ADVANCED_PUBLISHING_PROJECT_SIZE
		static QString ADVANCED_PUBLISHING_PROJECT_SIZE()
			{ return QuendaManager::GetText(451); }
		/// ADVANCED_PUBLISHING_PROJECT_DATE
		static QString ADVANCED_PUBLISHING_PROJECT_DATE()
			{ return QuendaManager::GetText(452); }
		/// ADVANCED_ACTIONS_SUGGESTED
		static QString ADVANCED_ACTIONS_SUGGESTED()
			{ return QuendaManager::GetText(453); }
		/// ADVANCED_ACTIONS_OTHER
		static QString ADVANCED_ACTIONS_OTHER()
			{ return QuendaManager::GetText(454); }
		/// TAXONOMIES_GENERAL
		static QString TAXONOMIES_GENERAL()
			{ return QuendaManager::GetText(455); }
		/// PERMISSION_READ
		static QString PERMISSION_READ()
			{ return QuendaManager::GetText(456); }
		/// PERMISSION_WRITE
		static QString PERMISSION_WRITE()
			{ return QuendaManager::GetText(457); }
		/// EMAIL_LABEL
		static QString EMAIL_LABEL()
			{ return QuendaManager::GetText(458); }
		/// SHARE_LINK_NO
		static QString SHARE_LINK_NO()
			{ return QuendaManager::GetText(459); }
		/// PUBLIC_ACCESS
		static QString PUBLIC_ACCESS()
			{ return QuendaManager::GetText(460); }
		/// PUBLIC_INTERNAL
		static QString PUBLIC_INTERNAL()
			{ return QuendaManager::GetText(461); }
		/// PUBLIC_EXTERNAL
		static QString PUBLIC_EXTERNAL()
			{ return QuendaManager::GetText(462); }
		/// SHARE_ALREADY
		static QString SHARE_ALREADY()
			{ return QuendaManager::GetText(463); }
		/// SHARE_NOT_FOUND
		static QString SHARE_NOT_FOUND()
			{ return QuendaManager::GetText(464); }
		/// SHARE_LINK_COPIED
		static QString SHARE_LINK_COPIED()
			{ return QuendaManager::GetText(465); }
		/// TITLE_LABEL
		static QString TITLE_LABEL()
			{ return QuendaManager::GetText(466); }
		/// MINE_LABEL
		static QString MINE_LABEL()
			{ return QuendaManager::GetText(467); }
		/// SORT_BY_DATE
		static QString SORT_BY_DATE()
			{ return QuendaManager::GetText(468); }
		/// SORT_BY_NAME
		static QString SORT_BY_NAME()
			{ return QuendaManager::GetText(469); }
		/// SORT_LABEL
		static QString SORT_LABEL()
			{ return QuendaManager::GetText(470); }
		/// SORT_BY_AUTHOR
		static QString SORT_BY_AUTHOR()
			{ return QuendaManager::GetText(471); }
		/// TERMS_VD
		static QString TERMS_VD()
			{ return QuendaManager::GetText(472); }
		/// TERMS_PROVIDER
		static QString TERMS_PROVIDER()
			{ return QuendaManager::GetText(473); }
		/// ACCEPT_TERMS_DIALOG
		static QString ACCEPT_TERMS_DIALOG()
			{ return QuendaManager::GetText(474); }
		/// PUBLISH_STEP_UPLOADING_PDF
		static QString PUBLISH_STEP_UPLOADING_PDF()
			{ return QuendaManager::GetText(475); }
		/// PUBLISH_STEP_UPLOADING_PROJECT
		static QString PUBLISH_STEP_UPLOADING_PROJECT()
			{ return QuendaManager::GetText(476); }
		/// PUBLISH_STEP_UPLOADING_IMAGE
		static QString PUBLISH_STEP_UPLOADING_IMAGE()
			{ return QuendaManager::GetText(477); }
		/// PUBLISH_STEP_UPLOADING_VIDEO
		static QString PUBLISH_STEP_UPLOADING_VIDEO()
			{ return QuendaManager::GetText(478); }
		/// PUBLISH_STEP_UPLOADING_THUMBNAIL
		static QString PUBLISH_STEP_UPLOADING_THUMBNAIL()
			{ return QuendaManager::GetText(479); }
		/// UPLOADING_LABEL
		static QString UPLOADING_LABEL()
			{ return QuendaManager::GetText(480); }
		/// DOWNLOADING_LABEL
		static QString DOWNLOADING_LABEL()
			{ return QuendaManager::GetText(481); }
		/// SYNC_ALL_BUTTON
		static QString SYNC_ALL_BUTTON()
			{ return QuendaManager::GetText(482); }
		/// FILES_SYNCED
		static QString FILES_SYNCED()
			{ return QuendaManager::GetText(483); }
		/// DELETE_CONFIRMATION
		static QString DELETE_CONFIRMATION()
			{ return QuendaManager::GetText(484); }
		/// FILE_DELETED
		static QString FILE_DELETED()
			{ return QuendaManager::GetText(485); }
		/// PUBLIC_LINK
		static QString PUBLIC_LINK()
			{ return QuendaManager::GetText(486); }
		/// PUBLIC_LIBRARY_NO
		static QString PUBLIC_LIBRARY_NO()
			{ return QuendaManager::GetText(487); }
		/// MORE_ACTION
		static QString MORE_ACTION()
			{ return QuendaManager::GetText(488); }
		/// IMPORT_ACTION
		static QString IMPORT_ACTION()
			{ return QuendaManager::GetText(489); }
		/// OVERWRITE_NEWER_ALERT
		static QString OVERWRITE_NEWER_ALERT()
			{ return QuendaManager::GetText(490); }
		/// OVERWRITE_REMOTE_ALERT
		static QString OVERWRITE_REMOTE_ALERT()
			{ return QuendaManager::GetText(491); }
		/// PUBLISH_STEP_FINISHING
		static QString PUBLISH_STEP_FINISHING()
			{ return QuendaManager::GetText(492); }
		/// IN_THIS_DEVICE
		static QString IN_THIS_DEVICE()
			{ return QuendaManager::GetText(493); }
		/// ONE_DRIVE_LANG
		static QString ONE_DRIVE_LANG()
			{ return QuendaManager::GetText(494); }
		/// OPEN_PAGE
		static QString OPEN_PAGE()
			{ return QuendaManager::GetText(495); }
		/// COPY_CODE
		static QString COPY_CODE()
			{ return QuendaManager::GetText(496); }
		/// READ_ONLY_SHARE
		static QString READ_ONLY_SHARE()
			{ return QuendaManager::GetText(497); }
		/// DELETE_FILE_ALSO_LOCAL
		static QString DELETE_FILE_ALSO_LOCAL()
			{ return QuendaManager::GetText(498); }
		/// TEAM_DOWNLOAD_SUCCESS
		static QString TEAM_DOWNLOAD_SUCCESS()
			{ return QuendaManager::GetText(499); }
		/// TEAM_UPLOAD_SUCCESS
		static QString TEAM_UPLOAD_SUCCESS()
			{ return QuendaManager::GetText(500); }
		/// INCLUDE_STORED_TEAMS
		static QString INCLUDE_STORED_TEAMS()
			{ return QuendaManager::GetText(501); }
		/// GDRIVE_ADD_SHARED_FILES
		static QString GDRIVE_ADD_SHARED_FILES()
			{ return QuendaManager::GetText(502); }
	};

	/// SKIN_TONE, DARK_TONE, LIGHT_TONE
	struct DialogLabels
	{
		/// SKIN_TONE
		static QString SKIN_TONE()
			{ return QuendaManager::GetText(503); }
		/// DARK_TONE
		static QString DARK_TONE()
			{ return QuendaManager::GetText(504); }
		/// LIGHT_TONE
		static QString LIGHT_TONE()
			{ return QuendaManager::GetText(505); }
		/// SETTINGS_HIDE_GOALS
		static QString SETTINGS_HIDE_GOALS()
			{ return QuendaManager::GetText(506); }
		/// EIGHT_BIT_MODE
		static QString EIGHT_BIT_MODE()
			{ return QuendaManager::GetText(507); }
		/// EIGHT_BIT_PERMISSION
		static QString EIGHT_BIT_PERMISSION()
			{ return QuendaManager::GetText(508); }
		/// MAC_REDUCE_CONSUMPTION
		static QString MAC_REDUCE_CONSUMPTION()
			{ return QuendaManager::GetText(509); }
		/// SETTINGS_ANTIALIASING
		static QString SETTINGS_ANTIALIASING()
			{ return QuendaManager::GetText(510); }
		/// SETTINGS_MAX_FPS
		static QString SETTINGS_MAX_FPS()
			{ return QuendaManager::GetText(511); }
		/// SETTINGS_VSYNC
		static QString SETTINGS_VSYNC()
			{ return QuendaManager::GetText(512); }
		/// SETTINGS_SHADOW
		static QString SETTINGS_SHADOW()
			{ return QuendaManager::GetText(513); }
		/// SETTINGS_QUALITY_SETTINGS
		static QString SETTINGS_QUALITY_SETTINGS()
			{ return QuendaManager::GetText(514); }
		/// EXPORT_QUALITY_VIDEO2D
		static QString EXPORT_QUALITY_VIDEO2D()
			{ return QuendaManager::GetText(515); }
		/// EXPORT_QUALITY_VIDEO3D
		static QString EXPORT_QUALITY_VIDEO3D()
			{ return QuendaManager::GetText(516); }
		/// EXPORT_QUALITY_VERTICALVIDEO
		static QString EXPORT_QUALITY_VERTICALVIDEO()
			{ return QuendaManager::GetText(517); }
		/// EXPORT_QUALITY_IMAGE
		static QString EXPORT_QUALITY_IMAGE()
			{ return QuendaManager::GetText(518); }
		/// EXPORT_QUALITY_DOCUMENT
		static QString EXPORT_QUALITY_DOCUMENT()
			{ return QuendaManager::GetText(519); }
		/// EXPORT_QUALITY_DESC
		static QString EXPORT_QUALITY_DESC()
			{ return QuendaManager::GetText(520); }
		/// EXPORT_JPEG_QUALITY
		static QString EXPORT_JPEG_QUALITY()
			{ return QuendaManager::GetText(521); }
		/// SETTINGS_3D_MAX_PLAYER_SPEED
		static QString SETTINGS_3D_MAX_PLAYER_SPEED()
			{ return QuendaManager::GetText(522); }
		/// SETTINGS_3D_MAX_BALL_SPEED
		static QString SETTINGS_3D_MAX_BALL_SPEED()
			{ return QuendaManager::GetText(523); }
		/// SETTINGS_3D_MIN_FRAME_TIME
		static QString SETTINGS_3D_MIN_FRAME_TIME()
			{ return QuendaManager::GetText(524); }
		/// SETTINGS_3D_GRAVITY
		static QString SETTINGS_3D_GRAVITY()
			{ return QuendaManager::GetText(525); }
		/// SETTINGS_3D_BALL_MAX_HEIGHT
		static QString SETTINGS_3D_BALL_MAX_HEIGHT()
			{ return QuendaManager::GetText(526); }
		/// RETURN_VELDRIN
		static QString RETURN_VELDRIN()
			{ return QuendaManager::GetText(527); }
		/// NEWFEATURE_TITLE
		static QString NEWFEATURE_TITLE()
			{ return QuendaManager::GetText(528); }
		/// NEWFEATURE_8B
		static QString NEWFEATURE_8B()
			{ return QuendaManager::GetText(529); }
		/// SETTINGS_BALL_PATH_DASHED
		static QString SETTINGS_BALL_PATH_DASHED()
			{ return QuendaManager::GetText(530); }
		/// SETTINS_DISABLE_INK_DPI
		static QString SETTINS_DISABLE_INK_DPI()
			{ return QuendaManager::GetText(531); }
		/// SETTINGS_POSITIONS
		static QString SETTINGS_POSITIONS()
			{ return QuendaManager::GetText(532); }
		/// SETTINGS_POSITIONS_ABB
		static QString SETTINGS_POSITIONS_ABB()
			{ return QuendaManager::GetText(533); }
		/// SETTINGS_3D_SENSITIVITY
		static QString SETTINGS_3D_SENSITIVITY()
			{ return QuendaManager::GetText(534); }
		/// FIELD_INCLUDE_GOALS
		static QString FIELD_INCLUDE_GOALS()
			{ return QuendaManager::GetText(535); }
		/// SETTINGS_3D_STADIUM
		static QString SETTINGS_3D_STADIUM()
			{ return QuendaManager::GetText(536); }
		/// MEDIUM_TONE
		static QString MEDIUM_TONE()
			{ return QuendaManager::GetText(537); }
		/// TEAM_SETTINGS_CHANGE_CUSTOM
		static QString TEAM_SETTINGS_CHANGE_CUSTOM()
			{ return QuendaManager::GetText(538); }
		/// SETTINGS_RESOLUTION
		static QString SETTINGS_RESOLUTION()
			{ return QuendaManager::GetText(539); }
		/// EXPORT_PRESETS_LABEL
		static QString EXPORT_PRESETS_LABEL()
			{ return QuendaManager::GetText(540); }
		/// EXPORT_DEFAULT_PRESET
		static QString EXPORT_DEFAULT_PRESET()
			{ return QuendaManager::GetText(541); }
		/// EXPORT_INSTAGRAM
		static QString EXPORT_INSTAGRAM()
			{ return QuendaManager::GetText(542); }
		/// EXPORT_IG_SQUARE
		static QString EXPORT_IG_SQUARE()
			{ return QuendaManager::GetText(543); }
		/// EXPORT_TWITTER
		static QString EXPORT_TWITTER()
			{ return QuendaManager::GetText(544); }
		/// EXPORT_FACEBOOK
		static QString EXPORT_FACEBOOK()
			{ return QuendaManager::GetText(545); }
		/// SETTINGS_DEFAULT
		static QString SETTINGS_DEFAULT()
			{ return QuendaManager::GetText(546); }
		/// SETTINGS_MODEL
		static QString SETTINGS_MODEL()
			{ return QuendaManager::GetText(547); }
		/// SETTINGS_ADULT_MALE
		static QString SETTINGS_ADULT_MALE()
			{ return QuendaManager::GetText(548); }
		/// SETTINGS_ADULT_FEMALE
		static QString SETTINGS_ADULT_FEMALE()
			{ return QuendaManager::GetText(549); }
		/// SETTINGS_KID_BOY
		static QString SETTINGS_KID_BOY()
			{ return QuendaManager::GetText(550); }
		/// SETTINGS_KID_GIRL
		static QString SETTINGS_KID_GIRL()
			{ return QuendaManager::GetText(551); }
		/// SETTINGS_ANIMATION_CURVE
		static QString SETTINGS_ANIMATION_CURVE()
			{ return QuendaManager::GetText(552); }
		/// SETTINGS_ANIMATION_CURVE_SMOOTH
		static QString SETTINGS_ANIMATION_CURVE_SMOOTH()
			{ return QuendaManager::GetText(553); }
		/// SETTINGS_ANIMATION_CURVE_UNIFORM
		static QString SETTINGS_ANIMATION_CURVE_UNIFORM()
			{ return QuendaManager::GetText(554); }
		/// SETTINGS_THEME
		static QString SETTINGS_THEME()
			{ return QuendaManager::GetText(555); }
		/// FIELD_COLORS_PRESET_DEFAULT
		static QString FIELD_COLORS_PRESET_DEFAULT()
			{ return QuendaManager::GetText(556); }
		/// FIELD_COLORS_PRESET_3COLORS
		static QString FIELD_COLORS_PRESET_3COLORS()
			{ return QuendaManager::GetText(557); }
		/// FIELD_COLORS_PRESET_2COLORS
		static QString FIELD_COLORS_PRESET_2COLORS()
			{ return QuendaManager::GetText(558); }
		/// FIELD_COLORS_PRESET_BW
		static QString FIELD_COLORS_PRESET_BW()
			{ return QuendaManager::GetText(559); }
		/// FIELD_COLORS_PRESET_FLAT
		static QString FIELD_COLORS_PRESET_FLAT()
			{ return QuendaManager::GetText(560); }
		/// FIELD_COLORS_SET_AS_DEFAULT
		static QString FIELD_COLORS_SET_AS_DEFAULT()
			{ return QuendaManager::GetText(561); }
		/// FIELD_COLORS_LABEL
		static QString FIELD_COLORS_LABEL()
			{ return QuendaManager::GetText(562); }
		/// FIELD_COLORS_PRESETS_LABEL
		static QString FIELD_COLORS_PRESETS_LABEL()
			{ return QuendaManager::GetText(563); }
		/// FIELD_COLORS_COLOR_PRIMARY
		static QString FIELD_COLORS_COLOR_PRIMARY()
			{ return QuendaManager::GetText(564); }
		/// FIELD_COLORS_COLOR_SECONDARY
		static QString FIELD_COLORS_COLOR_SECONDARY()
			{ return QuendaManager::GetText(565); }
		/// FIELD_COLORS_COLOR_COURT_PRIMARY
		static QString FIELD_COLORS_COLOR_COURT_PRIMARY()
			{ return QuendaManager::GetText(566); }
		/// FIELD_COLORS_COLOR_COURT_SECONDARY
		static QString FIELD_COLORS_COLOR_COURT_SECONDARY()
			{ return QuendaManager::GetText(567); }
		/// EXPORT_QUALITY_BESTFIT
		static QString EXPORT_QUALITY_BESTFIT()
			{ return QuendaManager::GetText(568); }
		/// TRASH_TITLE
		static QString TRASH_TITLE()
			{ return QuendaManager::GetText(569); }
		/// TRASH_ITEMS
		static QString TRASH_ITEMS()
			{ return QuendaManager::GetText(570); }
		/// TRASH_RESTORE
		static QString TRASH_RESTORE()
			{ return QuendaManager::GetText(571); }
		/// TRASH_RESTORED
		static QString TRASH_RESTORED()
			{ return QuendaManager::GetText(572); }
	};

	/// ERROR, PROJECT_SYNCED, PROJECT_LOCAL_ONLY
	struct RepSyncStatuses
	{
		/// ERROR
		static QString ERROR()
			{ return QuendaManager::GetText(573); }
		/// PROJECT_SYNCED
		static QString PROJECT_SYNCED()
			{ return QuendaManager::GetText(574); }
		/// PROJECT_LOCAL_ONLY
		static QString PROJECT_LOCAL_ONLY()
			{ return QuendaManager::GetText(575); }
		/// PROJECT_REMOTE_ONLY
		static QString PROJECT_REMOTE_ONLY()
			{ return QuendaManager::GetText(576); }
		/// PROJECT_NOT_LOCAL_NEWER
		static QString PROJECT_NOT_LOCAL_NEWER()
			{ return QuendaManager::GetText(577); }
		/// PROJECT_NOT_REMOTE_NEWER
		static QString PROJECT_NOT_REMOTE_NEWER()
			{ return QuendaManager::GetText(578); }
		/// PROJECT_PROBABLY_SYNC
		static QString PROJECT_PROBABLY_SYNC()
			{ return QuendaManager::GetText(579); }
		/// UNKNOWN
		static QString UNKNOWN()
			{ return QuendaManager::GetText(580); }
		/// NOT_PUBLISHED
		static QString NOT_PUBLISHED()
			{ return QuendaManager::GetText(581); }
		/// PUBLISHED_NO_LOCAL_FILE
		static QString PUBLISHED_NO_LOCAL_FILE()
			{ return QuendaManager::GetText(582); }
		/// PUBLISHED_REMOTE_NEWER
		static QString PUBLISHED_REMOTE_NEWER()
			{ return QuendaManager::GetText(583); }
		/// PUBLISHED_REMOTE_OLDER
		static QString PUBLISHED_REMOTE_OLDER()
			{ return QuendaManager::GetText(584); }
		/// PUBLISHED_PROBABLY_SYNC
		static QString PUBLISHED_PROBABLY_SYNC()
			{ return QuendaManager::GetText(585); }
		/// PUBLISHED_SYNC
		static QString PUBLISHED_SYNC()
			{ return QuendaManager::GetText(586); }
		/// READ_ONLY
		static QString READ_ONLY()
			{ return QuendaManager::GetText(587); }
	};

	/// LOGIN_RESULT_FAILED, REMOTE_ERROR, NETWORK_ERROR
	struct RepositoryErrors
	{
		/// LOGIN_RESULT_FAILED
		static QString LOGIN_RESULT_FAILED()
			{ return QuendaManager::GetText(588); }
		/// REMOTE_ERROR
		static QString REMOTE_ERROR()
			{ return QuendaManager::GetText(589); }
		/// NETWORK_ERROR
		static QString NETWORK_ERROR()
			{ return QuendaManager::GetText(590); }
		/// INTERNAL_ERROR
		static QString INTERNAL_ERROR()
			{ return QuendaManager::GetText(591); }
		/// PERMISSION_ERROR
		static QString PERMISSION_ERROR()
			{ return QuendaManager::GetText(592); }
		/// UNKNOWN_ERROR
		static QString UNKNOWN_ERROR()
			{ return QuendaManager::GetText(593); }
		/// REMOTE_FILE_NOT_FOUND
		static QString REMOTE_FILE_NOT_FOUND()
			{ return QuendaManager::GetText(594); }
		/// FAILED_TO_READ_LOCAL
		static QString FAILED_TO_READ_LOCAL()
			{ return QuendaManager::GetText(595); }
		/// FAILED_TO_WRITE_LOCAL
		static QString FAILED_TO_WRITE_LOCAL()
			{ return QuendaManager::GetText(596); }
		/// NOT_AUTH_EXPIRED
		static QString NOT_AUTH_EXPIRED()
			{ return QuendaManager::GetText(597); }
		/// USER_NOT_FOUND
		static QString USER_NOT_FOUND()
			{ return QuendaManager::GetText(598); }
		/// FAILED_EXPORT_OR_WRITE_LOCAL
		static QString FAILED_EXPORT_OR_WRITE_LOCAL()
			{ return QuendaManager::GetText(599); }
		/// NOT_SUPPORTED
		static QString NOT_SUPPORTED()
			{ return QuendaManager::GetText(600); }
		/// FAILED_TO_DELETE_LOCAL
		static QString FAILED_TO_DELETE_LOCAL()
			{ return QuendaManager::GetText(601); }
		/// REPOSITORY_NOT_FOUND
		static QString REPOSITORY_NOT_FOUND()
			{ return QuendaManager::GetText(602); }
	};

	/// LINK_VIDEO_TUTORIALS, CONTACT_LINK
	struct Additional
	{
		/// LINK_VIDEO_TUTORIALS
		static QString LINK_VIDEO_TUTORIALS()
			{ return QuendaManager::GetText(603); }
		/// CONTACT_LINK
		static QString CONTACT_LINK()
			{ return QuendaManager::GetText(604); }
	};
};
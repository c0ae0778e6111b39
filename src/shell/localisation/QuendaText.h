#pragma once

#include "shell/localisation/QuendaManager.h"

// clang-format off

/// Every numbered text of the program, in the language that is spoken now. Written by `veldrin-texts`: change the
/// texts, not this file.
class QuendaText
{
public:
	/// Player
	static QString PLAYER_LABEL()
		{ return QuendaManager::GetText(0); }
	/// OK
	static QString OK_LABEL()
		{ return QuendaManager::GetText(1); }
	/// Cancel
	static QString CANCEL_LABEL()
		{ return QuendaManager::GetText(2); }
	/// Starter
	static QString STARTER_LABEL()
		{ return QuendaManager::GetText(3); }
	/// Name
	static QString NAME_LABEL()
		{ return QuendaManager::GetText(4); }
	/// No.
	static QString NUM_LABEL()
		{ return QuendaManager::GetText(5); }
	/// Colors
	static QString COLORS_LABEL()
		{ return QuendaManager::GetText(6); }
	/// Videos
	static QString VIDEOS_LABEL()
		{ return QuendaManager::GetText(7); }
	/// Board
	static QString FORMATION_LABEL()
		{ return QuendaManager::GetText(8); }
	/// Back
	static QString BACK_LABEL()
		{ return QuendaManager::GetText(9); }
	/// Load
	static QString LOAD_LABEL()
		{ return QuendaManager::GetText(10); }
	/// Teams
	static QString TEAMS_LABEL()
		{ return QuendaManager::GetText(11); }
	/// Position
	static QString POSITION_LABEL()
		{ return QuendaManager::GetText(12); }
	/// 3D settings
	static QString THREED_SETTINGS_LABEL()
		{ return QuendaManager::GetText(13); }
	/// Saved teams
	static QString STORED_TEAMS_LABEL()
		{ return QuendaManager::GetText(14); }
	/// Size of players and items
	static QString PLAYER_ITEM_SIZE_LABEL()
		{ return QuendaManager::GetText(15); }
	/// Open file
	static QString OPEN_FILE_LABEL()
		{ return QuendaManager::GetText(16); }
	/// Rename project
	static QString RENAME_FILE_LABEL()
		{ return QuendaManager::GetText(17); }
	/// Take a photo
	static QString TAKE_PHOTO_LABEL()
		{ return QuendaManager::GetText(18); }
	/// Choose an image
	static QString CHOOSE_IMAGE_LABEL()
		{ return QuendaManager::GetText(19); }
	/// Frame
	static QString FRAME_LABEL()
		{ return QuendaManager::GetText(20); }
	/// Not in use.
	static QString UNUSED_21()
		{ return QuendaManager::GetText(21); }
	/// Email
	static QString EMAIL_LABEL()
		{ return QuendaManager::GetText(22); }
	/// Password
	static QString PASSWORD_LABEL()
		{ return QuendaManager::GetText(23); }
	/// Confirm
	static QString CONFIRM_LABEL()
		{ return QuendaManager::GetText(24); }
	/// Animated boards
	static QString ANIMATED_BOARDS_LABEL()
		{ return QuendaManager::GetText(25); }
	/// Static boards
	static QString STATIC_BOARDS_LABEL()
		{ return QuendaManager::GetText(26); }
	/// Rename board
	static QString RENAME_BOARD_LABEL()
		{ return QuendaManager::GetText(27); }
	/// Notes
	static QString NOTES_LABEL()
		{ return QuendaManager::GetText(28); }
	/// New project
	static QString NEW_PROJECT_LABEL()
		{ return QuendaManager::GetText(29); }
	/// Open project
	static QString OPEN_PROJECT_LABEL()
		{ return QuendaManager::GetText(30); }
	/// Save as
	static QString SAVE_AS_LABEL()
		{ return QuendaManager::GetText(31); }
	/// Settings
	static QString SETTINGS_LABEL()
		{ return QuendaManager::GetText(32); }
	/// Help
	static QString HELP_LABEL()
		{ return QuendaManager::GetText(33); }
	/// Boards
	static QString BOARDS_LABEL()
		{ return QuendaManager::GetText(34); }
	/// Field
	static QString FIELD_LABEL()
		{ return QuendaManager::GetText(35); }
	/// 3D
	static QString THREED_LABEL()
		{ return QuendaManager::GetText(36); }
	/// Menu
	static QString MENU_LABEL()
		{ return QuendaManager::GetText(37); }
	/// Tools
	static QString TOOLS_LABEL()
		{ return QuendaManager::GetText(38); }
	/// Edit
	static QString EDIT_LABEL()
		{ return QuendaManager::GetText(39); }
	/// Animation
	static QString ANIMATION_LABEL()
		{ return QuendaManager::GetText(40); }
	/// Controls
	static QString CONTROLS_LABEL()
		{ return QuendaManager::GetText(41); }
	/// Items
	static QString ITEMS_LABEL()
		{ return QuendaManager::GetText(42); }
	/// Delete
	static QString DELETE_LABEL()
		{ return QuendaManager::GetText(43); }
	/// Speed
	static QString SPEED_LABEL()
		{ return QuendaManager::GetText(44); }
	/// Camera
	static QString CAMERA_LABEL()
		{ return QuendaManager::GetText(45); }
	/// Size
	static QString SCALE_LABEL()
		{ return QuendaManager::GetText(46); }
	/// Exit
	static QString EXIT_LABEL()
		{ return QuendaManager::GetText(47); }
	/// Team settings
	static QString TEAM_SETTINGS_LABEL()
		{ return QuendaManager::GetText(48); }
	/// Add player
	static QString ADD_PLAYER_LABEL()
		{ return QuendaManager::GetText(49); }
	/// Yes
	static QString YES_LABEL()
		{ return QuendaManager::GetText(50); }
	/// No
	static QString NO_LABEL()
		{ return QuendaManager::GetText(51); }
	/// Team squad
	static QString TEAM_SQUAD_LABEL()
		{ return QuendaManager::GetText(52); }
	/// Text
	static QString TEXT_LABEL()
		{ return QuendaManager::GetText(53); }
	/// Follow
	static QString FOLLOW_LABEL()
		{ return QuendaManager::GetText(54); }
	/// Zoom
	static QString ZOOM_LABEL()
		{ return QuendaManager::GetText(55); }
	/// Lines
	static QString LINES_LABEL()
		{ return QuendaManager::GetText(56); }
	/// Black and white field
	static QString BLACK_WHITE_FIELD_LABEL()
		{ return QuendaManager::GetText(57); }
	/// Age
	static QString AGE_LABEL()
		{ return QuendaManager::GetText(58); }
	/// Weight
	static QString WEIGHT_LABEL()
		{ return QuendaManager::GetText(59); }
	/// Height
	static QString HEIGHT_LABEL()
		{ return QuendaManager::GetText(60); }
	/// Photo
	static QString PHOTO_LABEL()
		{ return QuendaManager::GetText(61); }
	/// Advanced mode
	static QString ADVANCED_MODE_LABEL()
		{ return QuendaManager::GetText(62); }
	/// Squad
	static QString SQUAD_LABEL()
		{ return QuendaManager::GetText(63); }
	/// Share
	static QString SHARE_LABEL()
		{ return QuendaManager::GetText(64); }
	/// Share document
	static QString SHARE_DOCUMENT_LABEL()
		{ return QuendaManager::GetText(65); }
	/// Bib
	static QString BIB_LABEL()
		{ return QuendaManager::GetText(66); }
	/// Downloaded only
	static QString DOWNLOADED_ONLY_LABEL()
		{ return QuendaManager::GetText(67); }
	/// Search
	static QString SEARCH_LABEL()
		{ return QuendaManager::GetText(68); }
	/// Download
	static QString DOWNLOAD_LABEL()
		{ return QuendaManager::GetText(69); }
	/// Last week
	static QString LAST_WEEK_LABEL()
		{ return QuendaManager::GetText(70); }
	/// Last month
	static QString LAST_MONTH_LABEL()
		{ return QuendaManager::GetText(71); }
	/// All time
	static QString ALL_TIME_LABEL()
		{ return QuendaManager::GetText(72); }
	/// Date
	static QString DATE_LABEL()
		{ return QuendaManager::GetText(73); }
	/// Boards
	static QString NUMBER_OF_BOARDS_LABEL()
		{ return QuendaManager::GetText(74); }
	/// Players
	static QString PLAYERS_LABEL()
		{ return QuendaManager::GetText(75); }
	/// Space
	static QString SPACE_LABEL()
		{ return QuendaManager::GetText(76); }
	/// Intensity
	static QString INTENSITY_LABEL()
		{ return QuendaManager::GetText(77); }
	/// Work time
	static QString ACT_TIME_LABEL()
		{ return QuendaManager::GetText(78); }
	/// Rest
	static QString REST_LABEL()
		{ return QuendaManager::GetText(79); }
	/// Repetitions
	static QString REPETITIONS_LABEL()
		{ return QuendaManager::GetText(80); }
	/// Advanced
	static QString ADVANCED_LABEL()
		{ return QuendaManager::GetText(81); }
	/// Category
	static QString CATEGORY_LABEL()
		{ return QuendaManager::GetText(82); }
	/// Logo
	static QString LOGO_LABEL()
		{ return QuendaManager::GetText(83); }
	/// Favorite
	static QString FAVORITE_LABEL()
		{ return QuendaManager::GetText(84); }
	/// Team name
	static QString TEAM_NAME_LABEL()
		{ return QuendaManager::GetText(85); }
	/// Choose boards
	static QString BOARD_SELECTION_LABEL()
		{ return QuendaManager::GetText(86); }
	/// Connections
	static QString CONNECTIONS_LABEL()
		{ return QuendaManager::GetText(87); }
	/// Connectors
	static QString CONNECTORS_LABEL()
		{ return QuendaManager::GetText(88); }
	/// Color
	static QString COLOR_LABEL()
		{ return QuendaManager::GetText(89); }
	/// Visible
	static QString VISIBLE_LABEL()
		{ return QuendaManager::GetText(90); }
	/// Effects
	static QString EFFECTS_LABEL()
		{ return QuendaManager::GetText(91); }
	/// Trail
	static QString TRAIL_LABEL()
		{ return QuendaManager::GetText(92); }
	/// Animate goalkeeper
	static QString ANIMATE_GOALKEEPER_LABEL()
		{ return QuendaManager::GetText(93); }
	/// Add
	static QString ADD_LABEL()
		{ return QuendaManager::GetText(94); }
	/// Highlights
	static QString HIGHLIGHTS_LABEL()
		{ return QuendaManager::GetText(95); }
	/// Poses
	static QString POSES_LABEL()
		{ return QuendaManager::GetText(96); }
	/// Choose a pose
	static QString SELECT_POSE_LABEL()
		{ return QuendaManager::GetText(97); }
	/// Not in use.
	static QString UNUSED_98()
		{ return QuendaManager::GetText(98); }
	/// Not in use.
	static QString UNUSED_99()
		{ return QuendaManager::GetText(99); }
	/// Not in use.
	static QString UNUSED_100()
		{ return QuendaManager::GetText(100); }
	/// Actions
	static QString ACTIONS_LABEL()
		{ return QuendaManager::GetText(101); }
	/// Appearance
	static QString APPEARANCE_LABEL()
		{ return QuendaManager::GetText(102); }
	/// Save
	static QString SAVE_LABEL()
		{ return QuendaManager::GetText(103); }
	/// Open
	static QString OPEN_LABEL()
		{ return QuendaManager::GetText(104); }
	/// Export
	static QString EXPORT_LABEL()
		{ return QuendaManager::GetText(105); }
	/// Image
	static QString IMAGE_LABEL()
		{ return QuendaManager::GetText(106); }
	/// Video
	static QString VIDEO_LABEL()
		{ return QuendaManager::GetText(107); }
	/// Document
	static QString DOCUMENT_LABEL()
		{ return QuendaManager::GetText(108); }
	/// Project
	static QString PROJECT_LABEL()
		{ return QuendaManager::GetText(109); }
	/// Import
	static QString IMPORT_LABEL()
		{ return QuendaManager::GetText(110); }
	/// Lumora projects
	static QString LUMORA_PROJECTS_LABEL()
		{ return QuendaManager::GetText(111); }
	/// Style
	static QString STYLE_LABEL()
		{ return QuendaManager::GetText(112); }
	/// Language
	static QString LANGUAGE_LABEL()
		{ return QuendaManager::GetText(113); }
	/// Saved videos
	static QString SAVED_VIDEOS_LABEL()
		{ return QuendaManager::GetText(114); }
	/// More videos
	static QString MORE_VIDEOS_LABEL()
		{ return QuendaManager::GetText(115); }
	/// Full screen
	static QString FULLSCREEN_LABEL()
		{ return QuendaManager::GetText(116); }
	/// Last
	static QString LAST_LABEL()
		{ return QuendaManager::GetText(117); }
	/// First frame
	static QString START_FRAME_LABEL()
		{ return QuendaManager::GetText(118); }
	/// Last frame
	static QString END_FRAME_LABEL()
		{ return QuendaManager::GetText(119); }
	/// Team
	static QString TEAM_LABEL()
		{ return QuendaManager::GetText(120); }
	/// Select all
	static QString SELECT_ALL_LABEL()
		{ return QuendaManager::GetText(121); }
	/// Enter text
	static QString TEXT_INPUT_LABEL()
		{ return QuendaManager::GetText(122); }
	/// Add an unlisted video
	static QString SEARCH_UNLISTED_VIDEO_LABEL()
		{ return QuendaManager::GetText(123); }
	/// YouTube link
	static QString YOUTUBE_LINK_LABEL()
		{ return QuendaManager::GetText(124); }
	/// Search YouTube
	static QString YOUTUBE_SEARCH_LABEL()
		{ return QuendaManager::GetText(125); }
	/// Settings
	static QString SETTINGS_WINDOW()
		{ return QuendaManager::GetText(126); }
	/// Tutorial
	static QString TUTORIAL_LABEL()
		{ return QuendaManager::GetText(127); }
	/// Contact
	static QString CONTACT_LABEL()
		{ return QuendaManager::GetText(128); }
	/// Tags
	static QString TAXONOMIES_LABEL()
		{ return QuendaManager::GetText(129); }
	/// Sign in
	static QString LOGIN_LABEL()
		{ return QuendaManager::GetText(130); }
	/// Forgot your password?
	static QString REMIND_PWD()
		{ return QuendaManager::GetText(131); }
	/// We have sent you an email. Follow its link to set a new password.
	static QString PWD_SENT()
		{ return QuendaManager::GetText(132); }
	/// Not in use.
	static QString UNUSED_133()
		{ return QuendaManager::GetText(133); }
	/// Skip
	static QString SKIP_LABEL()
		{ return QuendaManager::GetText(134); }
	/// Not in use.
	static QString UNUSED_135()
		{ return QuendaManager::GetText(135); }
	/// No account uses this email address. Check it and try again.
	static QString REMIND_INVALID_EMAIL()
		{ return QuendaManager::GetText(136); }
	/// Sign out
	static QString LOGOUT_LABEL()
		{ return QuendaManager::GetText(137); }
	/// Sync
	static QString SYNC_LABEL()
		{ return QuendaManager::GetText(138); }
	/// Enter the code that Dropbox shows you
	static QString DROPBOX_ENTER_CODE()
		{ return QuendaManager::GetText(139); }
	/// Signing in failed. Please try again.
	static QString AUTHENTICATION_FAILED()
		{ return QuendaManager::GetText(140); }
	/// Balls
	static QString BALLS()
		{ return QuendaManager::GetText(141); }
	/// Apply to all boards
	static QString SUBSTITUTION_ALLBOARDS()
		{ return QuendaManager::GetText(142); }
	/// Substitution
	static QString SUBSTITUTION_TITLE()
		{ return QuendaManager::GetText(143); }
	/// Refresh tags
	static QString TAXONOMIES_REFRESH()
		{ return QuendaManager::GetText(144); }
	/// Export all
	static QString EXPORT_ALL()
		{ return QuendaManager::GetText(145); }
	/// Black background
	static QString BLACK_BG()
		{ return QuendaManager::GetText(146); }
	/// Edit
	static QString SELECT_LABEL()
		{ return QuendaManager::GetText(147); }
	/// Player size
	static QString PLAYERS_SIZE_LABEL()
		{ return QuendaManager::GetText(148); }
	/// Item size
	static QString ITEM_SIZE_LABEL()
		{ return QuendaManager::GetText(149); }
	/// Export all boards
	static QString EXPORT_ALL_LABEL()
		{ return QuendaManager::GetText(150); }
	/// Field colors in 3D too
	static QString APPLY_BW_CUSTOM_3D()
		{ return QuendaManager::GetText(151); }
	/// Not in use.
	static QString UNUSED_152()
		{ return QuendaManager::GetText(152); }
	/// Not in use.
	static QString UNUSED_153()
		{ return QuendaManager::GetText(153); }
	/// Not in use.
	static QString UNUSED_154()
		{ return QuendaManager::GetText(154); }
	/// Active
	static QString ACTIVE_LABEL()
		{ return QuendaManager::GetText(155); }
	/// Size of names in 3D
	static QString SETTINGS_3DNAME_SIZE()
		{ return QuendaManager::GetText(156); }

	/// SAVE_CHANGES_TEXT, SAVE_CHANGES_NEW_PROJECT_TEXT, SAVE_BEFORE_VIDEO_TEXT
	struct Confirmation
	{
		/// Save the changes to this project?
		static QString SAVE_CHANGES_TEXT()
			{ return QuendaManager::GetText(157); }
		/// This project has unsaved changes. Save them first?
		static QString SAVE_CHANGES_NEW_PROJECT_TEXT()
			{ return QuendaManager::GetText(158); }
		/// Save the project before you record the video?
		static QString SAVE_BEFORE_VIDEO_TEXT()
			{ return QuendaManager::GetText(159); }
		/// Save the changes before you quit?
		static QString SAVE_CHANGES_QUIT_TEXT()
			{ return QuendaManager::GetText(160); }
		/// Quit Veldrin?
		static QString QUIT_TEXT()
			{ return QuendaManager::GetText(161); }
		/// A file with this name already exists. Replace it?
		static QString OVERWRITE_FILE_TEXT()
			{ return QuendaManager::GetText(162); }
		/// This name cannot be used. Choose another one.
		static QString INVALID_FILENAME_TEXT()
			{ return QuendaManager::GetText(163); }
		/// This folder does not exist. Choose another one.
		static QString INVALID_FOLDER_TEXT()
			{ return QuendaManager::GetText(164); }
		/// This name already exists. Choose another one.
		static QString NAME_ALREADY_EXISTS_LABEL()
			{ return QuendaManager::GetText(165); }
		/// Turn this board into an animated board?
		static QString CONVERT_STATIC_BOARD_ANIM_TEXT()
			{ return QuendaManager::GetText(166); }
		/// Delete this board?
		static QString DELETE_BOARD_TEXT()
			{ return QuendaManager::GetText(167); }
		/// Not in use.
		static QString UNUSED_168()
			{ return QuendaManager::GetText(168); }
		/// Enter a valid email address and your password.
		static QString INVALID_EMAIL_MATCH_PWD_TEXT()
			{ return QuendaManager::GetText(169); }
		/// No email account is set up on this device.
		static QString NO_EMAIL_TEXT()
			{ return QuendaManager::GetText(170); }
		/// Delete this frame?
		static QString ERASE_FRAME_TEXT()
			{ return QuendaManager::GetText(171); }
		/// Color values go from 0 to 255.
		static QString RGB_VALUE_ERROR_TEXT()
			{ return QuendaManager::GetText(172); }
		/// The team has been saved.
		static QString STORE_TEAM_SUCCESS_TEXT()
			{ return QuendaManager::GetText(173); }
		/// The team %1 is already saved. Replace it?
		static QString OVERWRITE_TEAM_TEXT()
			{ return QuendaManager::GetText(174); }
		/// The players on the field will move to this formation. Continue?
		static QString REPOSITION_TEAM_TEXT()
			{ return QuendaManager::GetText(175); }
		/// Erase all drawings on this board?
		static QString ERASE_ALL_INK_TEXT()
			{ return QuendaManager::GetText(176); }
		/// Delete what you have selected?
		static QString DELETE_SELECTED_ITEM_TEXT()
			{ return QuendaManager::GetText(177); }
		/// Nothing is selected. Select an item first.
		static QString NO_ITEM_SELECTED_TEXT()
			{ return QuendaManager::GetText(178); }
		/// The project could not be opened.
		static QString PROJECT_OPEN_FAIL_TEXT()
			{ return QuendaManager::GetText(179); }
		/// A video needs at least two frames. Add a frame first.
		static QString ANIMATION_MORE_FRAMES_TEXT()
			{ return QuendaManager::GetText(180); }
		/// The project could not be saved. Check the free space and the folder, then try again.
		static QString SAVE_FAILED_TEXT()
			{ return QuendaManager::GetText(181); }
		/// Upload
		static QString UPLOAD_LABEL()
			{ return QuendaManager::GetText(182); }
		/// It was made with a newer version. Update Veldrin to open it.
		static QString OPEN_FILE_FAIL_NEWER()
			{ return QuendaManager::GetText(183); }
		/// Not in use.
		static QString UNUSED_184()
			{ return QuendaManager::GetText(184); }
		/// Not in use.
		static QString UNUSED_185()
			{ return QuendaManager::GetText(185); }
		/// Not in use.
		static QString UNUSED_186()
			{ return QuendaManager::GetText(186); }
		/// Not in use.
		static QString UNUSED_187()
			{ return QuendaManager::GetText(187); }
		/// Not in use.
		static QString UNUSED_188()
			{ return QuendaManager::GetText(188); }
		/// Not in use.
		static QString UNUSED_189()
			{ return QuendaManager::GetText(189); }
		/// Not in use.
		static QString UNUSED_190()
			{ return QuendaManager::GetText(190); }
		/// Not in use.
		static QString UNUSED_191()
			{ return QuendaManager::GetText(191); }
		/// Not in use.
		static QString UNUSED_192()
			{ return QuendaManager::GetText(192); }
		/// Not in use.
		static QString UNUSED_193()
			{ return QuendaManager::GetText(193); }
		/// Not in use.
		static QString UNUSED_194()
			{ return QuendaManager::GetText(194); }
		/// Not in use.
		static QString UNUSED_195()
			{ return QuendaManager::GetText(195); }
		/// Not in use.
		static QString UNUSED_196()
			{ return QuendaManager::GetText(196); }
		/// Not in use.
		static QString UNUSED_197()
			{ return QuendaManager::GetText(197); }
		/// Not in use.
		static QString UNUSED_198()
			{ return QuendaManager::GetText(198); }
		/// Not in use.
		static QString UNUSED_199()
			{ return QuendaManager::GetText(199); }
		/// Not in use.
		static QString UNUSED_200()
			{ return QuendaManager::GetText(200); }
		/// Not in use.
		static QString UNUSED_201()
			{ return QuendaManager::GetText(201); }
		/// Not in use.
		static QString UNUSED_202()
			{ return QuendaManager::GetText(202); }
		/// Not in use.
		static QString UNUSED_203()
			{ return QuendaManager::GetText(203); }
		/// Not in use.
		static QString UNUSED_204()
			{ return QuendaManager::GetText(204); }
		/// Not in use.
		static QString UNUSED_205()
			{ return QuendaManager::GetText(205); }
		/// Not in use.
		static QString UNUSED_206()
			{ return QuendaManager::GetText(206); }
		/// Not in use.
		static QString UNUSED_207()
			{ return QuendaManager::GetText(207); }
		/// Not in use.
		static QString UNUSED_208()
			{ return QuendaManager::GetText(208); }
		/// Not in use.
		static QString UNUSED_209()
			{ return QuendaManager::GetText(209); }
		/// Not in use.
		static QString UNUSED_210()
			{ return QuendaManager::GetText(210); }
		/// Not in use.
		static QString UNUSED_211()
			{ return QuendaManager::GetText(211); }
		/// Not in use.
		static QString UNUSED_212()
			{ return QuendaManager::GetText(212); }
		/// Not in use.
		static QString UNUSED_213()
			{ return QuendaManager::GetText(213); }
		/// Not in use.
		static QString UNUSED_214()
			{ return QuendaManager::GetText(214); }
		/// Not in use.
		static QString UNUSED_215()
			{ return QuendaManager::GetText(215); }
		/// Not in use.
		static QString UNUSED_216()
			{ return QuendaManager::GetText(216); }
		/// Not in use.
		static QString UNUSED_217()
			{ return QuendaManager::GetText(217); }
	};

	/// OVERWRITE_PROJECT_TEXT, ADD_FOLDER_LABEL, DELETE_FOLDER_TEXT
	struct FileDialog
	{
		/// A project with this name already exists here. Replace it?
		static QString OVERWRITE_PROJECT_TEXT()
			{ return QuendaManager::GetText(218); }
		/// Add folder
		static QString ADD_FOLDER_LABEL()
			{ return QuendaManager::GetText(219); }
		/// Delete this folder and the projects in it?
		static QString DELETE_FOLDER_TEXT()
			{ return QuendaManager::GetText(220); }
		/// This folder cannot be deleted.
		static QString CANNOT_DELETE_FOLDER_TEXT()
			{ return QuendaManager::GetText(221); }
		/// No folder is selected. Select one first.
		static QString NO_FOLDER_SELECTED_TEXT()
			{ return QuendaManager::GetText(222); }
		/// No project is selected. Select one first.
		static QString NO_FILE_SELECTED_TEXT()
			{ return QuendaManager::GetText(223); }
		/// This folder cannot be changed.
		static QString CANNOT_EDIT_FOLDER_TEXT()
			{ return QuendaManager::GetText(224); }
		/// Folders
		static QString FOLDERS_LABEL()
			{ return QuendaManager::GetText(225); }
		/// Projects
		static QString PROJECTS_LABEL()
			{ return QuendaManager::GetText(226); }
		/// All projects
		static QString ALL_PROJECTS_LABEL()
			{ return QuendaManager::GetText(227); }
		/// Rename folder
		static QString RENAME_FOLDER_LABEL()
			{ return QuendaManager::GetText(228); }
		/// This folder name cannot be used. Choose another one.
		static QString INVALID_FOLDER_NAME_TEXT()
			{ return QuendaManager::GetText(229); }
		/// New folder
		static QString NEW_FOLDER_LABEL()
			{ return QuendaManager::GetText(230); }
	};

	/// TUTORIAL_3D_TITLE, ZOOM_OUT_LABEL, ZOOM_IN_LABEL
	struct Tutorial3D
	{
		/// Moving around in 3D
		static QString TUTORIAL_3D_TITLE()
			{ return QuendaManager::GetText(231); }
		/// Zoom out
		static QString ZOOM_OUT_LABEL()
			{ return QuendaManager::GetText(232); }
		/// Zoom in
		static QString ZOOM_IN_LABEL()
			{ return QuendaManager::GetText(233); }
		/// Rotate
		static QString ROTATE_LABEL()
			{ return QuendaManager::GetText(234); }
		/// Move
		static QString NAVIGATE_LABEL()
			{ return QuendaManager::GetText(235); }
	};

	/// SHOW_BALL_INK_TEXT, SHOW_HOME_TEAM_INK_TEXT, SHOW_AWAY_TEAM_INK_TEXT
	struct ShowInk
	{
		/// Show ball paths
		static QString SHOW_BALL_INK_TEXT()
			{ return QuendaManager::GetText(236); }
		/// Show home team paths
		static QString SHOW_HOME_TEAM_INK_TEXT()
			{ return QuendaManager::GetText(237); }
		/// Show away team paths
		static QString SHOW_AWAY_TEAM_INK_TEXT()
			{ return QuendaManager::GetText(238); }
		/// Different look for the goalkeeper
		static QString USE_DIFFERENT_GK_APPEARENCE()
			{ return QuendaManager::GetText(239); }
		/// The ball stays with the player who has it
		static QString DEFINE_BALL_POSSESSION_LABEL()
			{ return QuendaManager::GetText(240); }
		/// Remove watermark
		static QString REMOVE_WATERMARK()
			{ return QuendaManager::GetText(241); }
		/// Stands in 3D
		static QString STAND_3D()
			{ return QuendaManager::GetText(242); }
		/// Realistic eyes in 3D
		static QString REALISTIC_3D_EYE()
			{ return QuendaManager::GetText(243); }
		/// Name tags always on top
		static QString NAME_TAG_ON_TOP()
			{ return QuendaManager::GetText(244); }
		/// Not in use.
		static QString UNUSED_245()
			{ return QuendaManager::GetText(245); }
		/// Not in use.
		static QString UNUSED_246()
			{ return QuendaManager::GetText(246); }
		/// Not in use.
		static QString UNUSED_247()
			{ return QuendaManager::GetText(247); }
		/// Not in use.
		static QString UNUSED_248()
			{ return QuendaManager::GetText(248); }
		/// Not in use.
		static QString UNUSED_249()
			{ return QuendaManager::GetText(249); }
		/// Not in use.
		static QString UNUSED_250()
			{ return QuendaManager::GetText(250); }
		/// Not in use.
		static QString UNUSED_251()
			{ return QuendaManager::GetText(251); }
		/// Not in use.
		static QString UNUSED_252()
			{ return QuendaManager::GetText(252); }
		/// Not in use.
		static QString UNUSED_253()
			{ return QuendaManager::GetText(253); }
		/// Not in use.
		static QString UNUSED_254()
			{ return QuendaManager::GetText(254); }
		/// Not in use.
		static QString UNUSED_255()
			{ return QuendaManager::GetText(255); }
		/// Not in use.
		static QString UNUSED_256()
			{ return QuendaManager::GetText(256); }
		/// Not in use.
		static QString UNUSED_257()
			{ return QuendaManager::GetText(257); }
		/// Not in use.
		static QString UNUSED_258()
			{ return QuendaManager::GetText(258); }
		/// Not in use.
		static QString UNUSED_259()
			{ return QuendaManager::GetText(259); }
	};

	/// IMAGE_FORMATS, VIDEO_FORMATS, JPG_FORMATS
	struct FileManagerSettings
	{
		/// Images | *.png;*.jpg;*.jpeg
		static QString IMAGE_FORMATS()
			{ return QuendaManager::GetText(260); }
		/// MP4 video | *.mp4
		static QString VIDEO_FORMATS()
			{ return QuendaManager::GetText(261); }
		/// JPEG image | *.jpg
		static QString JPG_FORMATS()
			{ return QuendaManager::GetText(262); }
		/// PDF document | *.pdf
		static QString PDF_FORMATS()
			{ return QuendaManager::GetText(263); }
		/// JPEG or PNG image | *.jpg;*.png
		static QString JPG_PGN_SAVE_FORMATS()
			{ return QuendaManager::GetText(264); }
	};

	/// LOADING, SAVING, CREATING_PROJECT
	struct Activities
	{
		/// Loading
		static QString LOADING()
			{ return QuendaManager::GetText(265); }
		/// Saving
		static QString SAVING()
			{ return QuendaManager::GetText(266); }
		/// Creating project
		static QString CREATING_PROJECT()
			{ return QuendaManager::GetText(267); }
		/// Please wait
		static QString WAIT()
			{ return QuendaManager::GetText(268); }
		/// Importing teams
		static QString IMPORTING_TEAMS()
			{ return QuendaManager::GetText(269); }
		/// Exporting
		static QString EXPORTING()
			{ return QuendaManager::GetText(270); }
		/// Veldrin needs access to the camera to take photos. You can allow it in the device settings.
		static QString PERMISSION_CAMERA()
			{ return QuendaManager::GetText(271); }
	};

	/// VIDEO_FAILED_TEXT, VIDEO_SUCCESS_TEXT, IMAGE_SUCCESS_TEXT
	struct Export
	{
		/// The video could not be made. Check the free space, then try again.
		static QString VIDEO_FAILED_TEXT()
			{ return QuendaManager::GetText(272); }
		/// The video has been saved.
		static QString VIDEO_SUCCESS_TEXT()
			{ return QuendaManager::GetText(273); }
		/// The image has been saved.
		static QString IMAGE_SUCCESS_TEXT()
			{ return QuendaManager::GetText(274); }
		/// The image has been saved to your pictures.
		static QString IMAGE_SUCCESS_CAMERA_TEXT()
			{ return QuendaManager::GetText(275); }
		/// The team has been exported.
		static QString TEAM_SUCCESS_TEXT()
			{ return QuendaManager::GetText(276); }
		/// The team could not be exported. Please try again.
		static QString TEAM_FAILED_TEXT()
			{ return QuendaManager::GetText(277); }
		/// The document has been saved.
		static QString DOCUMENT_SUCCESS_TEXT()
			{ return QuendaManager::GetText(278); }
		/// One board per page
		static QString DOCUMENT_ONEPERPAGE()
			{ return QuendaManager::GetText(279); }
	};

	/// BOARD_SUCCESS_TEXT, TEAM_SUCCESS_TEXT, TEAM_FAILED_TEXT
	struct Import
	{
		/// The boards have been imported.
		static QString BOARD_SUCCESS_TEXT()
			{ return QuendaManager::GetText(280); }
		/// The teams have been imported.
		static QString TEAM_SUCCESS_TEXT()
			{ return QuendaManager::GetText(281); }
		/// The teams could not be imported. Check that the file is a team file.
		static QString TEAM_FAILED_TEXT()
			{ return QuendaManager::GetText(282); }
	};

	/// ENJOYING_VD_TEXT, RATE_TEXT, UNUSED_285
	struct VDMessenges
	{
		/// Are you enjoying Veldrin?
		static QString ENJOYING_VD_TEXT()
			{ return QuendaManager::GetText(283); }
		/// Would you like to rate it?
		static QString RATE_TEXT()
			{ return QuendaManager::GetText(284); }
		/// Not in use.
		static QString UNUSED_285()
			{ return QuendaManager::GetText(285); }
		/// A new version of Veldrin is available.
		static QString DEFAULT_VERSION_MESSAGE()
			{ return QuendaManager::GetText(286); }
		/// The video shows what the 3D camera sees. Choose the view you want before you record.
		static QString EXPORT_3D_TIP()
			{ return QuendaManager::GetText(287); }
	};

	/// POSITIONS_SOCCER_GK, POSITIONS_SOCCER_CB, POSITIONS_SOCCER_SB
	struct SportsPositions
	{
		/// Goalkeeper
		static QString POSITIONS_SOCCER_GK()
			{ return QuendaManager::GetText(288); }
		/// Center back
		static QString POSITIONS_SOCCER_CB()
			{ return QuendaManager::GetText(289); }
		/// Fullback
		static QString POSITIONS_SOCCER_SB()
			{ return QuendaManager::GetText(290); }
		/// Defensive midfielder
		static QString POSITIONS_SOCCER_DM()
			{ return QuendaManager::GetText(291); }
		/// Attacking midfielder
		static QString POSITIONS_SOCCER_OM()
			{ return QuendaManager::GetText(292); }
		/// Forward
		static QString POSITIONS_SOCCER_F()
			{ return QuendaManager::GetText(293); }
		/// Goalkeeper
		static QString POSITIONS_HANDBALL_Goalkeeper()
			{ return QuendaManager::GetText(294); }
		/// Wing
		static QString POSITIONS_HANDBALL_Far()
			{ return QuendaManager::GetText(295); }
		/// Back
		static QString POSITIONS_HANDBALL_Half()
			{ return QuendaManager::GetText(296); }
		/// Center back
		static QString POSITIONS_HANDBALL_Center()
			{ return QuendaManager::GetText(297); }
		/// Pivot
		static QString POSITIONS_HANDBALL_Pivot()
			{ return QuendaManager::GetText(298); }
		/// Point guard
		static QString POSITIONS_BASKETBALL_Point_Guard()
			{ return QuendaManager::GetText(299); }
		/// Small forward
		static QString POSITIONS_BASKETBALL_Small_Forward()
			{ return QuendaManager::GetText(300); }
		/// Center
		static QString POSITIONS_BASKETBALL_Center()
			{ return QuendaManager::GetText(301); }
		/// Goalkeeper
		static QString POSITIONS_FUTSAL_Goalkeeper()
			{ return QuendaManager::GetText(302); }
		/// Defender
		static QString POSITIONS_FUTSAL_Defender()
			{ return QuendaManager::GetText(303); }
		/// Winger
		static QString POSITIONS_FUTSAL_Midfielder()
			{ return QuendaManager::GetText(304); }
		/// Pivot
		static QString POSITIONS_FUTSAL_Striker()
			{ return QuendaManager::GetText(305); }
		/// Goalie
		static QString POSITIONS_HOCKEY_Goalie()
			{ return QuendaManager::GetText(306); }
		/// Defenseman
		static QString POSITIONS_HOCKEY_Defender()
			{ return QuendaManager::GetText(307); }
		/// Forward
		static QString POSITIONS_HOCKEY_Forward()
			{ return QuendaManager::GetText(308); }
		/// Loosehead prop
		static QString RUGBY_POSITION1()
			{ return QuendaManager::GetText(309); }
		/// Hooker
		static QString RUGBY_POSITION2()
			{ return QuendaManager::GetText(310); }
		/// Tighthead prop
		static QString RUGBY_POSITION34()
			{ return QuendaManager::GetText(311); }
		/// Lock
		static QString RUGBY_POSITION56()
			{ return QuendaManager::GetText(312); }
		/// Flanker
		static QString RUGBY_POSITION7()
			{ return QuendaManager::GetText(313); }
		/// Number eight
		static QString RUGBY_POSITION8()
			{ return QuendaManager::GetText(314); }
		/// Scrum-half
		static QString RUGBY_POSITION9()
			{ return QuendaManager::GetText(315); }
		/// Fly-half
		static QString RUGBY_POSITION10()
			{ return QuendaManager::GetText(316); }
		/// Left wing
		static QString RUGBY_POSITION11()
			{ return QuendaManager::GetText(317); }
		/// Inside center
		static QString RUGBY_POSITION12()
			{ return QuendaManager::GetText(318); }
		/// Outside center
		static QString RUGBY_POSITION13()
			{ return QuendaManager::GetText(319); }
		/// Right wing
		static QString RUGBY_POSITION14()
			{ return QuendaManager::GetText(320); }
		/// Fullback
		static QString RUGBY_POSITION15()
			{ return QuendaManager::GetText(321); }
		/// Setter
		static QString VOLLEY_POSITION1()
			{ return QuendaManager::GetText(322); }
		/// Outside hitter
		static QString VOLLEY_POSITION25()
			{ return QuendaManager::GetText(323); }
		/// Middle blocker
		static QString VOLLEY_POSITION3()
			{ return QuendaManager::GetText(324); }
		/// Opposite
		static QString VOLLEY_POSITION4()
			{ return QuendaManager::GetText(325); }
		/// Libero
		static QString VOLLEY_POSITION6()
			{ return QuendaManager::GetText(326); }
		/// Shooting guard
		static QString POSITIONS_BASKETBALL_Shoot_Guard()
			{ return QuendaManager::GetText(327); }
		/// Power forward
		static QString POSITIONS_BASKETBALL_Power_Forward()
			{ return QuendaManager::GetText(328); }
		/// Right back
		static QString POSITIONS_SOCCER_RB()
			{ return QuendaManager::GetText(329); }
		/// Left back
		static QString POSITIONS_SOCCER_LB()
			{ return QuendaManager::GetText(330); }
		/// Left center back
		static QString POSITIONS_SOCCER_LCB()
			{ return QuendaManager::GetText(331); }
		/// Right center back
		static QString POSITIONS_SOCCER_RCB()
			{ return QuendaManager::GetText(332); }
		/// Winger
		static QString POSITIONS_SOCCER_WINGER()
			{ return QuendaManager::GetText(333); }
		/// Central midfielder
		static QString POSITIONS_SOCCER_CM()
			{ return QuendaManager::GetText(334); }
		/// Coach
		static QString POSITIONS_COACH()
			{ return QuendaManager::GetText(335); }
	};

	/// SOCCER_GOALKEEPER, SOCCER_CENTER_BACK, SOCCER_SIDE_BACK
	struct SportsPositionsAbbrev
	{
		/// GK
		static QString SOCCER_GOALKEEPER()
			{ return QuendaManager::GetText(336); }
		/// CB
		static QString SOCCER_CENTER_BACK()
			{ return QuendaManager::GetText(337); }
		/// FB
		static QString SOCCER_SIDE_BACK()
			{ return QuendaManager::GetText(338); }
		/// DM
		static QString SOCCER_DEF_MID()
			{ return QuendaManager::GetText(339); }
		/// AM
		static QString SOCCER_OFF_MID()
			{ return QuendaManager::GetText(340); }
		/// FW
		static QString SOCCER_FORWARD()
			{ return QuendaManager::GetText(341); }
		/// GK
		static QString FUTSAL_GOALKEEPER()
			{ return QuendaManager::GetText(342); }
		/// DF
		static QString FUTSAL_DEFENDER()
			{ return QuendaManager::GetText(343); }
		/// W
		static QString FUTSAL_WING()
			{ return QuendaManager::GetText(344); }
		/// P
		static QString FUTSAL_PIVOT()
			{ return QuendaManager::GetText(345); }
		/// PG
		static QString BASKET_POINT_GUARD()
			{ return QuendaManager::GetText(346); }
		/// SG
		static QString BASKET_SHOOT_GUARD()
			{ return QuendaManager::GetText(347); }
		/// SF
		static QString BASKET_SMALL_FORWARD()
			{ return QuendaManager::GetText(348); }
		/// PF
		static QString BASKET_POWER_FORWARD()
			{ return QuendaManager::GetText(349); }
		/// C
		static QString BASKET_CENTER()
			{ return QuendaManager::GetText(350); }
		/// LB
		static QString SOCCER_LB()
			{ return QuendaManager::GetText(351); }
		/// RB
		static QString SOCCER_RB()
			{ return QuendaManager::GetText(352); }
		/// W
		static QString SOCCER_W()
			{ return QuendaManager::GetText(353); }
		/// CM
		static QString SOCCER_CM()
			{ return QuendaManager::GetText(354); }
		/// C
		static QString COACH_C()
			{ return QuendaManager::GetText(355); }
		/// P
		static QString HANDBALL_PIVOR()
			{ return QuendaManager::GetText(356); }
		/// B
		static QString HANDBALL_HALF()
			{ return QuendaManager::GetText(357); }
		/// W
		static QString HANDBALL_FAR()
			{ return QuendaManager::GetText(358); }
		/// CB
		static QString HANDBALL_CENTER()
			{ return QuendaManager::GetText(359); }
	};

	/// TAXONOMY_LIST_FILE, TAXONOMY_LIST_FUTSAL_FILE, TAXONOMY_LIST_BKT_FILE
	struct FILE_DEFINES
	{
		/// Taxonomies/filters_en
		static QString TAXONOMY_LIST_FILE()
			{ return QuendaManager::GetText(360); }
		/// Taxonomies/filters_futsal_en
		static QString TAXONOMY_LIST_FUTSAL_FILE()
			{ return QuendaManager::GetText(361); }
		/// Taxonomies/filters_basketball_en
		static QString TAXONOMY_LIST_BKT_FILE()
			{ return QuendaManager::GetText(362); }
	};

	/// SERVER_ADDRESS, RESET, SIGNAL_ADDRESS
	struct Lumo
	{
		/// Server address
		static QString SERVER_ADDRESS()
			{ return QuendaManager::GetText(363); }
		/// Reset
		static QString RESET()
			{ return QuendaManager::GetText(364); }
		/// Notification address
		static QString SIGNAL_ADDRESS()
			{ return QuendaManager::GetText(365); }
		/// Project database
		static QString PROJECTS_DATABASE()
			{ return QuendaManager::GetText(366); }
		/// FTP account
		static QString FTP_ACCOUNT()
			{ return QuendaManager::GetText(367); }
		/// FTP password
		static QString FTP_PASSWORD()
			{ return QuendaManager::GetText(368); }
		/// Lumora account
		static QString LUMO_ACCOUNT()
			{ return QuendaManager::GetText(369); }
		/// Uploading
		static QString LUMO_UPLOADING()
			{ return QuendaManager::GetText(370); }
		/// Finishing
		static QString LUMO_COMPLETING()
			{ return QuendaManager::GetText(371); }
		/// Publishing failed
		static QString LUMO_FAILED()
			{ return QuendaManager::GetText(372); }
		/// Your boards have been published. The link has been copied.
		static QString LUMO_SUCCESS()
			{ return QuendaManager::GetText(373); }
	};

	/// FOUR_CORNERS, TECHNICAL, PHYSICAL
	struct NotesDialog
	{
		/// Four corners
		static QString FOUR_CORNERS()
			{ return QuendaManager::GetText(374); }
		/// Technical
		static QString TECHNICAL()
			{ return QuendaManager::GetText(375); }
		/// Physical
		static QString PHYSICAL()
			{ return QuendaManager::GetText(376); }
		/// Social
		static QString SOCIAL()
			{ return QuendaManager::GetText(377); }
		/// Psychological
		static QString PSYCHOLOGICAL()
			{ return QuendaManager::GetText(378); }
	};

	/// REPOSITORIES_LABEL, ADD_FROM_FILE, ADD_MANUALLY
	struct Repositories
	{
		/// Repositories
		static QString REPOSITORIES_LABEL()
			{ return QuendaManager::GetText(379); }
		/// Add from a file
		static QString ADD_FROM_FILE()
			{ return QuendaManager::GetText(380); }
		/// Add by hand
		static QString ADD_MANUALLY()
			{ return QuendaManager::GetText(381); }
		/// Publish a post
		static QString SHARE_POST()
			{ return QuendaManager::GetText(382); }
		/// Get posts
		static QString GET_POSTS()
			{ return QuendaManager::GetText(383); }
		/// Sync files
		static QString FILE_SYNC()
			{ return QuendaManager::GetText(384); }
		/// Open website
		static QString GO_TO_SITE()
			{ return QuendaManager::GetText(385); }
		/// Remove
		static QString REMOVE()
			{ return QuendaManager::GetText(386); }
		/// Repository
		static QString REPOSITORY_LABEL()
			{ return QuendaManager::GetText(387); }
		/// Server
		static QString HOST_LABEL()
			{ return QuendaManager::GetText(388); }
		/// Base path
		static QString BASE_PATH()
			{ return QuendaManager::GetText(389); }
		/// Support website
		static QString SUPPORT_SITE()
			{ return QuendaManager::GetText(390); }
		/// Supports
		static QString SUPPORTS_LABEL()
			{ return QuendaManager::GetText(391); }
		/// Sign-in method
		static QString AUTH_METHOD()
			{ return QuendaManager::GetText(392); }
		/// Secret key
		static QString SECRET_KEY()
			{ return QuendaManager::GetText(393); }
		/// Sign-in address
		static QString AUTH_URL()
			{ return QuendaManager::GetText(394); }
		/// Token address
		static QString TOKEN_URL()
			{ return QuendaManager::GetText(395); }
		/// Short name
		static QString ADD_NAME_SHORT()
			{ return QuendaManager::GetText(396); }
		/// Sign-in
		static QString AUTH_LABEL()
			{ return QuendaManager::GetText(397); }
		/// Optional
		static QString OPTIONAL_LABEL()
			{ return QuendaManager::GetText(398); }
		/// Sharing content
		static QString SUPPORT_CONTENT_SHARE()
			{ return QuendaManager::GetText(399); }
		/// Storing files
		static QString SUPPORT_FILE_HOST()
			{ return QuendaManager::GetText(400); }
		/// Both
		static QString SUPPORT_BOTH()
			{ return QuendaManager::GetText(401); }
		/// User name and password
		static QString AUTH_BASIC()
			{ return QuendaManager::GetText(402); }
		/// OAuth 2
		static QString AUTH_OAUTH2()
			{ return QuendaManager::GetText(403); }
		/// Sub-repository ID
		static QString SUB_REPOSITORY_ID()
			{ return QuendaManager::GetText(404); }
		/// Add from a link
		static QString ADD_FROM_URL()
			{ return QuendaManager::GetText(405); }
		/// Enter the server's link
		static QString ENTER_URL()
			{ return QuendaManager::GetText(406); }
		/// This is not a server's link or file. Ask your club for the right one.
		static QString INVALID_PROFILE()
			{ return QuendaManager::GetText(407); }
		/// The repository did not understand the request.
		static QString ERROR_400()
			{ return QuendaManager::GetText(408); }
		/// You are signed out. Sign in again.
		static QString ERROR_401()
			{ return QuendaManager::GetText(409); }
		/// You are not allowed to do this.
		static QString ERROR_403()
			{ return QuendaManager::GetText(410); }
		/// The repository has a problem. Try again later.
		static QString ERROR_500()
			{ return QuendaManager::GetText(411); }
		/// The repository is not available now. Try again later.
		static QString ERROR_503()
			{ return QuendaManager::GetText(412); }
		/// Unknown
		static QString ERROR_UNKNOWN()
			{ return QuendaManager::GetText(413); }
		/// Project name
		static QString PROJECT_NAME()
			{ return QuendaManager::GetText(414); }
		/// mm/dd/yyyy
		static QString DATE_FORMAT()
			{ return QuendaManager::GetText(415); }
		/// mm/dd/yyyy
		static QString DATE_FORMAT_EN()
			{ return QuendaManager::GetText(416); }
		/// Type
		static QString POST_TYPE()
			{ return QuendaManager::GetText(417); }
		/// Attach the project
		static QString ATTAH_PROJECT()
			{ return QuendaManager::GetText(418); }
		/// Post
		static QString TYPE_POST()
			{ return QuendaManager::GetText(419); }
		/// Training session
		static QString TYPE_SESSION()
			{ return QuendaManager::GetText(420); }
		/// Choose the folder on this device where your projects will be kept in sync.
		static QString SET_LOCAL_FOLDER()
			{ return QuendaManager::GetText(421); }
		/// My projects
		static QString LIST_MINE()
			{ return QuendaManager::GetText(422); }
		/// Public
		static QString LIST_PUBLIC()
			{ return QuendaManager::GetText(423); }
		/// Shared with me
		static QString LIST_SHARED_WITH_ME()
			{ return QuendaManager::GetText(424); }
		/// Publish
		static QString ACTION_PUBLISH()
			{ return QuendaManager::GetText(425); }
		/// Project details
		static QString PROJECT_DETAILS()
			{ return QuendaManager::GetText(426); }
		/// Suggested
		static QString ACTION_SUGGESTED()
			{ return QuendaManager::GetText(427); }
		/// Other actions
		static QString ACTION_OTHER()
			{ return QuendaManager::GetText(428); }
		/// The project has been uploaded.
		static QString SUCCESS_UPLOAD()
			{ return QuendaManager::GetText(429); }
		/// The project has been downloaded.
		static QString SUCCESS_DOWNLOAD()
			{ return QuendaManager::GetText(430); }
		/// The project has been published.
		static QString SUCESS_PUBLISHED()
			{ return QuendaManager::GetText(431); }
		/// That did not work. Please try again.
		static QString OPERATION_FAILED()
			{ return QuendaManager::GetText(432); }
		/// Enter a valid email address.
		static QString ENTER_EMAIL()
			{ return QuendaManager::GetText(433); }
		/// Error
		static QString ERROR_LABEL()
			{ return QuendaManager::GetText(434); }
		/// Sync
		static QString SYNC_LABEL()
			{ return QuendaManager::GetText(435); }
		/// Group
		static QString GROUP_LABEL()
			{ return QuendaManager::GetText(436); }
		/// Default
		static QString DEFAULT_LABEL()
			{ return QuendaManager::GetText(437); }
		/// Change sync folder
		static QString CHANGE_SYNC_FOLDER()
			{ return QuendaManager::GetText(438); }
		/// This server could not be verified, so nothing was sent to it. Ask your club about it.
		static QString VALIDATION_ERROR()
			{ return QuendaManager::GetText(439); }
		/// Advanced view
		static QString ADVANCED_TITLE()
			{ return QuendaManager::GetText(440); }
		/// Location
		static QString ADVANCED_REL_PATH()
			{ return QuendaManager::GetText(441); }
		/// Status
		static QString ADVANCED_STATUS()
			{ return QuendaManager::GetText(442); }
		/// Actions
		static QString ADVANCED_ACTIONS()
			{ return QuendaManager::GetText(443); }
		/// Publish
		static QString ADVANCED_ACTION_PUBLISH()
			{ return QuendaManager::GetText(444); }
		/// Size in the repository
		static QString ADVANCED_REMOTE_SIZE()
			{ return QuendaManager::GetText(445); }
		/// Date online
		static QString ADVANCED_REMOTE_DATE()
			{ return QuendaManager::GetText(446); }
		/// Size on this device
		static QString ADVANCED_LOCAL_SIZE()
			{ return QuendaManager::GetText(447); }
		/// Date on this device
		static QString ADVANCED_LOCAL_DATE()
			{ return QuendaManager::GetText(448); }
		/// Folder on this device
		static QString ADVANCED_LOCAL_PATH()
			{ return QuendaManager::GetText(449); }
		/// Publication
		static QString ADVANCED_PUBLISHING_STATUS()
			{ return QuendaManager::GetText(450); }
		/// Published size
		static QString ADVANCED_PUBLISHING_PROJECT_SIZE()
			{ return QuendaManager::GetText(451); }
		/// Published date
		static QString ADVANCED_PUBLISHING_PROJECT_DATE()
			{ return QuendaManager::GetText(452); }
		/// Suggested actions
		static QString ADVANCED_ACTIONS_SUGGESTED()
			{ return QuendaManager::GetText(453); }
		/// Other actions
		static QString ADVANCED_ACTIONS_OTHER()
			{ return QuendaManager::GetText(454); }
		/// General
		static QString TAXONOMIES_GENERAL()
			{ return QuendaManager::GetText(455); }
		/// Can view
		static QString PERMISSION_READ()
			{ return QuendaManager::GetText(456); }
		/// Can edit
		static QString PERMISSION_WRITE()
			{ return QuendaManager::GetText(457); }
		/// Email
		static QString EMAIL_LABEL()
			{ return QuendaManager::GetText(458); }
		/// No link
		static QString SHARE_LINK_NO()
			{ return QuendaManager::GetText(459); }
		/// Public access
		static QString PUBLIC_ACCESS()
			{ return QuendaManager::GetText(460); }
		/// Members only
		static QString PUBLIC_INTERNAL()
			{ return QuendaManager::GetText(461); }
		/// Everyone
		static QString PUBLIC_EXTERNAL()
			{ return QuendaManager::GetText(462); }
		/// It is already shared with them.
		static QString SHARE_ALREADY()
			{ return QuendaManager::GetText(463); }
		/// No user has this email address.
		static QString SHARE_NOT_FOUND()
			{ return QuendaManager::GetText(464); }
		/// The link has been copied.
		static QString SHARE_LINK_COPIED()
			{ return QuendaManager::GetText(465); }
		/// Title
		static QString TITLE_LABEL()
			{ return QuendaManager::GetText(466); }
		/// Me
		static QString MINE_LABEL()
			{ return QuendaManager::GetText(467); }
		/// By date
		static QString SORT_BY_DATE()
			{ return QuendaManager::GetText(468); }
		/// By name
		static QString SORT_BY_NAME()
			{ return QuendaManager::GetText(469); }
		/// Sort
		static QString SORT_LABEL()
			{ return QuendaManager::GetText(470); }
		/// By author
		static QString SORT_BY_AUTHOR()
			{ return QuendaManager::GetText(471); }
		/// I accept Veldrin's terms of use
		static QString TERMS_VD()
			{ return QuendaManager::GetText(472); }
		/// I accept the server's terms of use
		static QString TERMS_PROVIDER()
			{ return QuendaManager::GetText(473); }
		/// Accept the terms of use to continue.
		static QString ACCEPT_TERMS_DIALOG()
			{ return QuendaManager::GetText(474); }
		/// Uploading the document
		static QString PUBLISH_STEP_UPLOADING_PDF()
			{ return QuendaManager::GetText(475); }
		/// Uploading the project
		static QString PUBLISH_STEP_UPLOADING_PROJECT()
			{ return QuendaManager::GetText(476); }
		/// Uploading images
		static QString PUBLISH_STEP_UPLOADING_IMAGE()
			{ return QuendaManager::GetText(477); }
		/// Uploading videos
		static QString PUBLISH_STEP_UPLOADING_VIDEO()
			{ return QuendaManager::GetText(478); }
		/// Uploading the preview
		static QString PUBLISH_STEP_UPLOADING_THUMBNAIL()
			{ return QuendaManager::GetText(479); }
		/// Uploading
		static QString UPLOADING_LABEL()
			{ return QuendaManager::GetText(480); }
		/// Downloading
		static QString DOWNLOADING_LABEL()
			{ return QuendaManager::GetText(481); }
		/// Sync all
		static QString SYNC_ALL_BUTTON()
			{ return QuendaManager::GetText(482); }
		/// Files synced
		static QString FILES_SYNCED()
			{ return QuendaManager::GetText(483); }
		/// Delete the online project?
		static QString DELETE_CONFIRMATION()
			{ return QuendaManager::GetText(484); }
		/// The project has been deleted.
		static QString FILE_DELETED()
			{ return QuendaManager::GetText(485); }
		/// Public link
		static QString PUBLIC_LINK()
			{ return QuendaManager::GetText(486); }
		/// Not in the library
		static QString PUBLIC_LIBRARY_NO()
			{ return QuendaManager::GetText(487); }
		/// More
		static QString MORE_ACTION()
			{ return QuendaManager::GetText(488); }
		/// Import
		static QString IMPORT_ACTION()
			{ return QuendaManager::GetText(489); }
		/// The project on this device is newer. Replace it with the online one?
		static QString OVERWRITE_NEWER_ALERT()
			{ return QuendaManager::GetText(490); }
		/// The online project is newer. Replace it with yours?
		static QString OVERWRITE_REMOTE_ALERT()
			{ return QuendaManager::GetText(491); }
		/// Finishing
		static QString PUBLISH_STEP_FINISHING()
			{ return QuendaManager::GetText(492); }
		/// On this device
		static QString IN_THIS_DEVICE()
			{ return QuendaManager::GetText(493); }
		/// en-US
		static QString ONE_DRIVE_LANG()
			{ return QuendaManager::GetText(494); }
		/// Open page
		static QString OPEN_PAGE()
			{ return QuendaManager::GetText(495); }
		/// Copy code
		static QString COPY_CODE()
			{ return QuendaManager::GetText(496); }
		/// This link cannot be changed.
		static QString READ_ONLY_SHARE()
			{ return QuendaManager::GetText(497); }
		/// Delete it from this device too
		static QString DELETE_FILE_ALSO_LOCAL()
			{ return QuendaManager::GetText(498); }
		/// The team has been downloaded.
		static QString TEAM_DOWNLOAD_SUCCESS()
			{ return QuendaManager::GetText(499); }
		/// The team has been uploaded.
		static QString TEAM_UPLOAD_SUCCESS()
			{ return QuendaManager::GetText(500); }
		/// Include saved teams
		static QString INCLUDE_STORED_TEAMS()
			{ return QuendaManager::GetText(501); }
		/// Add files shared with me
		static QString GDRIVE_ADD_SHARED_FILES()
			{ return QuendaManager::GetText(502); }
	};

	/// SKIN_TONE, DARK_TONE, LIGHT_TONE
	struct DialogLabels
	{
		/// Skin tone
		static QString SKIN_TONE()
			{ return QuendaManager::GetText(503); }
		/// Dark
		static QString DARK_TONE()
			{ return QuendaManager::GetText(504); }
		/// Light
		static QString LIGHT_TONE()
			{ return QuendaManager::GetText(505); }
		/// Hide goals
		static QString SETTINGS_HIDE_GOALS()
			{ return QuendaManager::GetText(506); }
		/// 8-bit mode
		static QString EIGHT_BIT_MODE()
			{ return QuendaManager::GetText(507); }
		/// Turn on the 8-bit mode?
		static QString EIGHT_BIT_PERMISSION()
			{ return QuendaManager::GetText(508); }
		/// Save energy
		static QString MAC_REDUCE_CONSUMPTION()
			{ return QuendaManager::GetText(509); }
		/// Smooth edges
		static QString SETTINGS_ANTIALIASING()
			{ return QuendaManager::GetText(510); }
		/// Maximum frame rate
		static QString SETTINGS_MAX_FPS()
			{ return QuendaManager::GetText(511); }
		/// Vertical sync
		static QString SETTINGS_VSYNC()
			{ return QuendaManager::GetText(512); }
		/// Shadows
		static QString SETTINGS_SHADOW()
			{ return QuendaManager::GetText(513); }
		/// Quality
		static QString SETTINGS_QUALITY_SETTINGS()
			{ return QuendaManager::GetText(514); }
		/// 2D video
		static QString EXPORT_QUALITY_VIDEO2D()
			{ return QuendaManager::GetText(515); }
		/// 3D video
		static QString EXPORT_QUALITY_VIDEO3D()
			{ return QuendaManager::GetText(516); }
		/// Vertical video
		static QString EXPORT_QUALITY_VERTICALVIDEO()
			{ return QuendaManager::GetText(517); }
		/// Image
		static QString EXPORT_QUALITY_IMAGE()
			{ return QuendaManager::GetText(518); }
		/// Document
		static QString EXPORT_QUALITY_DOCUMENT()
			{ return QuendaManager::GetText(519); }
		/// Higher quality makes larger files and takes longer.
		static QString EXPORT_QUALITY_DESC()
			{ return QuendaManager::GetText(520); }
		/// JPEG quality
		static QString EXPORT_JPEG_QUALITY()
			{ return QuendaManager::GetText(521); }
		/// Maximum player speed
		static QString SETTINGS_3D_MAX_PLAYER_SPEED()
			{ return QuendaManager::GetText(522); }
		/// Maximum ball speed
		static QString SETTINGS_3D_MAX_BALL_SPEED()
			{ return QuendaManager::GetText(523); }
		/// Shortest frame time
		static QString SETTINGS_3D_MIN_FRAME_TIME()
			{ return QuendaManager::GetText(524); }
		/// Gravity
		static QString SETTINGS_3D_GRAVITY()
			{ return QuendaManager::GetText(525); }
		/// Maximum ball height
		static QString SETTINGS_3D_BALL_MAX_HEIGHT()
			{ return QuendaManager::GetText(526); }
		/// You are signed in. You can close this page and return to Veldrin.
		static QString RETURN_VELDRIN()
			{ return QuendaManager::GetText(527); }
		/// New
		static QString NEWFEATURE_TITLE()
			{ return QuendaManager::GetText(528); }
		/// See your board in 8-bit style in the 3D view.
		static QString NEWFEATURE_8B()
			{ return QuendaManager::GetText(529); }
		/// Dashed ball paths
		static QString SETTINGS_BALL_PATH_DASHED()
			{ return QuendaManager::GetText(530); }
		/// Same pen width on every screen
		static QString SETTINS_DISABLE_INK_DPI()
			{ return QuendaManager::GetText(531); }
		/// Positions
		static QString SETTINGS_POSITIONS()
			{ return QuendaManager::GetText(532); }
		/// Position abbreviations
		static QString SETTINGS_POSITIONS_ABB()
			{ return QuendaManager::GetText(533); }
		/// Speed of moving and zooming
		static QString SETTINGS_3D_SENSITIVITY()
			{ return QuendaManager::GetText(534); }
		/// Show goals
		static QString FIELD_INCLUDE_GOALS()
			{ return QuendaManager::GetText(535); }
		/// Stadium
		static QString SETTINGS_3D_STADIUM()
			{ return QuendaManager::GetText(536); }
		/// Medium
		static QString MEDIUM_TONE()
			{ return QuendaManager::GetText(537); }
		/// Change image
		static QString TEAM_SETTINGS_CHANGE_CUSTOM()
			{ return QuendaManager::GetText(538); }
		/// Resolution
		static QString SETTINGS_RESOLUTION()
			{ return QuendaManager::GetText(539); }
		/// Format
		static QString EXPORT_PRESETS_LABEL()
			{ return QuendaManager::GetText(540); }
		/// Default
		static QString EXPORT_DEFAULT_PRESET()
			{ return QuendaManager::GetText(541); }
		/// Instagram
		static QString EXPORT_INSTAGRAM()
			{ return QuendaManager::GetText(542); }
		/// Instagram (square)
		static QString EXPORT_IG_SQUARE()
			{ return QuendaManager::GetText(543); }
		/// Twitter
		static QString EXPORT_TWITTER()
			{ return QuendaManager::GetText(544); }
		/// Facebook
		static QString EXPORT_FACEBOOK()
			{ return QuendaManager::GetText(545); }
		/// Default
		static QString SETTINGS_DEFAULT()
			{ return QuendaManager::GetText(546); }
		/// 3D model
		static QString SETTINGS_MODEL()
			{ return QuendaManager::GetText(547); }
		/// Man
		static QString SETTINGS_ADULT_MALE()
			{ return QuendaManager::GetText(548); }
		/// Woman
		static QString SETTINGS_ADULT_FEMALE()
			{ return QuendaManager::GetText(549); }
		/// Boy
		static QString SETTINGS_KID_BOY()
			{ return QuendaManager::GetText(550); }
		/// Girl
		static QString SETTINGS_KID_GIRL()
			{ return QuendaManager::GetText(551); }
		/// Movement
		static QString SETTINGS_ANIMATION_CURVE()
			{ return QuendaManager::GetText(552); }
		/// Smooth
		static QString SETTINGS_ANIMATION_CURVE_SMOOTH()
			{ return QuendaManager::GetText(553); }
		/// Even
		static QString SETTINGS_ANIMATION_CURVE_UNIFORM()
			{ return QuendaManager::GetText(554); }
		/// Theme
		static QString SETTINGS_THEME()
			{ return QuendaManager::GetText(555); }
		/// Default
		static QString FIELD_COLORS_PRESET_DEFAULT()
			{ return QuendaManager::GetText(556); }
		/// Three colors
		static QString FIELD_COLORS_PRESET_3COLORS()
			{ return QuendaManager::GetText(557); }
		/// Two colors
		static QString FIELD_COLORS_PRESET_2COLORS()
			{ return QuendaManager::GetText(558); }
		/// Black and white
		static QString FIELD_COLORS_PRESET_BW()
			{ return QuendaManager::GetText(559); }
		/// Plain surface
		static QString FIELD_COLORS_PRESET_FLAT()
			{ return QuendaManager::GetText(560); }
		/// Use for all boards without colors of their own
		static QString FIELD_COLORS_SET_AS_DEFAULT()
			{ return QuendaManager::GetText(561); }
		/// Field colors
		static QString FIELD_COLORS_LABEL()
			{ return QuendaManager::GetText(562); }
		/// Presets
		static QString FIELD_COLORS_PRESETS_LABEL()
			{ return QuendaManager::GetText(563); }
		/// Main color
		static QString FIELD_COLORS_COLOR_PRIMARY()
			{ return QuendaManager::GetText(564); }
		/// Second color
		static QString FIELD_COLORS_COLOR_SECONDARY()
			{ return QuendaManager::GetText(565); }
		/// Court main color
		static QString FIELD_COLORS_COLOR_COURT_PRIMARY()
			{ return QuendaManager::GetText(566); }
		/// Court second color
		static QString FIELD_COLORS_COLOR_COURT_SECONDARY()
			{ return QuendaManager::GetText(567); }
		/// Fit the board
		static QString EXPORT_QUALITY_BESTFIT()
			{ return QuendaManager::GetText(568); }
		/// Trash
		static QString TRASH_TITLE()
			{ return QuendaManager::GetText(569); }
		/// Deleted projects
		static QString TRASH_ITEMS()
			{ return QuendaManager::GetText(570); }
		/// Restore
		static QString TRASH_RESTORE()
			{ return QuendaManager::GetText(571); }
		/// Restored:
		static QString TRASH_RESTORED()
			{ return QuendaManager::GetText(572); }
	};

	/// ERROR, PROJECT_SYNCED, PROJECT_LOCAL_ONLY
	struct RepSyncStatuses
	{
		/// Error
		static QString ERROR()
			{ return QuendaManager::GetText(573); }
		/// In sync
		static QString PROJECT_SYNCED()
			{ return QuendaManager::GetText(574); }
		/// Only on this device
		static QString PROJECT_LOCAL_ONLY()
			{ return QuendaManager::GetText(575); }
		/// Only online
		static QString PROJECT_REMOTE_ONLY()
			{ return QuendaManager::GetText(576); }
		/// Newer on this device
		static QString PROJECT_NOT_LOCAL_NEWER()
			{ return QuendaManager::GetText(577); }
		/// Newer online
		static QString PROJECT_NOT_REMOTE_NEWER()
			{ return QuendaManager::GetText(578); }
		/// Probably in sync
		static QString PROJECT_PROBABLY_SYNC()
			{ return QuendaManager::GetText(579); }
		/// Unknown
		static QString UNKNOWN()
			{ return QuendaManager::GetText(580); }
		/// Not published
		static QString NOT_PUBLISHED()
			{ return QuendaManager::GetText(581); }
		/// Not on this device
		static QString PUBLISHED_NO_LOCAL_FILE()
			{ return QuendaManager::GetText(582); }
		/// Published version is newer
		static QString PUBLISHED_REMOTE_NEWER()
			{ return QuendaManager::GetText(583); }
		/// Published version is older
		static QString PUBLISHED_REMOTE_OLDER()
			{ return QuendaManager::GetText(584); }
		/// Published, probably up to date
		static QString PUBLISHED_PROBABLY_SYNC()
			{ return QuendaManager::GetText(585); }
		/// Published and up to date
		static QString PUBLISHED_SYNC()
			{ return QuendaManager::GetText(586); }
		/// Read only
		static QString READ_ONLY()
			{ return QuendaManager::GetText(587); }
	};

	/// LOGIN_RESULT_FAILED, REMOTE_ERROR, NETWORK_ERROR
	struct RepositoryErrors
	{
		/// Signing in failed. Check your email address and password.
		static QString LOGIN_RESULT_FAILED()
			{ return QuendaManager::GetText(588); }
		/// The server reported an error. Try again later.
		static QString REMOTE_ERROR()
			{ return QuendaManager::GetText(589); }
		/// No connection. Check your network and try again.
		static QString NETWORK_ERROR()
			{ return QuendaManager::GetText(590); }
		/// Something went wrong in Veldrin. Please try again.
		static QString INTERNAL_ERROR()
			{ return QuendaManager::GetText(591); }
		/// You are not allowed to do this.
		static QString PERMISSION_ERROR()
			{ return QuendaManager::GetText(592); }
		/// Something went wrong. Please try again.
		static QString UNKNOWN_ERROR()
			{ return QuendaManager::GetText(593); }
		/// The project is no longer online.
		static QString REMOTE_FILE_NOT_FOUND()
			{ return QuendaManager::GetText(594); }
		/// The file on this device could not be read.
		static QString FAILED_TO_READ_LOCAL()
			{ return QuendaManager::GetText(595); }
		/// The file could not be saved on this device. Check the free space.
		static QString FAILED_TO_WRITE_LOCAL()
			{ return QuendaManager::GetText(596); }
		/// Your sign-in has expired. Sign in again.
		static QString NOT_AUTH_EXPIRED()
			{ return QuendaManager::GetText(597); }
		/// This user was not found.
		static QString USER_NOT_FOUND()
			{ return QuendaManager::GetText(598); }
		/// The boards could not be exported. Check the free space and try again.
		static QString FAILED_EXPORT_OR_WRITE_LOCAL()
			{ return QuendaManager::GetText(599); }
		/// This server cannot do that.
		static QString NOT_SUPPORTED()
			{ return QuendaManager::GetText(600); }
		/// The file on this device could not be deleted.
		static QString FAILED_TO_DELETE_LOCAL()
			{ return QuendaManager::GetText(601); }
		/// This server is not in your list. Add it first.
		static QString REPOSITORY_NOT_FOUND()
			{ return QuendaManager::GetText(602); }
	};

	/// LINK_VIDEO_TUTORIALS, CONTACT_LINK
	struct Additional
	{
		/// No text yet.
		static QString LINK_VIDEO_TUTORIALS()
			{ return QuendaManager::GetText(603); }
		/// No text yet.
		static QString CONTACT_LINK()
			{ return QuendaManager::GetText(604); }
	};
};
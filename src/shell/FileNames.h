#pragma once

#include <QLatin1String>

/// The names of elements and attributes in project files, team files and the settings file. They are part of the
/// formats, spelling included.
struct FileNames
{
    // ---- Projects
    static constexpr QLatin1String BOARD_TAG{"Board"};
    static constexpr QLatin1String BOARD_ATTR_SPORT{"sport"};
    static constexpr QLatin1String BOARD_ATTR_FILENAME{"filename"};
    static constexpr QLatin1String BOARD_LAST_OPENED_BOARD_TYPE{"lastBoardType"};
    static constexpr QLatin1String BOARD_LAST_OPENED_BOARD_INDEX{"lastBoardIndex"};
    static constexpr QLatin1String BOARD_AGGREGATED_TAXONOMIES{"aggregated_taxonomies"};
    static constexpr QLatin1String BOARD_LUMO_ID{"lumo_id"};
    static constexpr QLatin1String BOARD_LUMO_BUNDLE{"lumo_bundle"};

    // ---- Teams, in projects and in files of their own
    static constexpr QLatin1String MODELS_TAG{"Models"};
    static constexpr QLatin1String TEAM_MODEL_TAG{"Team"};
    static constexpr QLatin1String TEAM_MODEL_ATTR_NAME{"name"};
    static constexpr QLatin1String TEAM_MODEL_ATTR_STORED_NAME{"stored_name"};
    static constexpr QLatin1String TEAM_MODEL_ATTR_ID{"id"};
    static constexpr QLatin1String TEAM_MODEL_ATTR_LOGO_PATH{"logo"};
    static constexpr QLatin1String TEAM_MODEL_ATTR_STRIPED{"striped"};
    static constexpr QLatin1String TEAM_MODEL_ATTR_GK_STYLE{"styleGK"};
    static constexpr QLatin1String TEAM_MODEL_ATTR_APPEARANCE{"appearence"};
    static constexpr QLatin1String TEAM_MODEL_ATTR_APPEARANCE_HIDE_NAMETAG_BG{"appearence_hidenametagbg"};
    static constexpr QLatin1String TEAM_MODEL_ATTR_APPEARANCE_CUSTOM_NUMBER_OFFSET{"app_custom_number_offset"};
    static constexpr QLatin1String TEAM_MODEL_ATTR_APPEARANCE_CUSTOM_NUMBER_OFFSET_GK{"app_custom_number_offset_gk"};
    static constexpr QLatin1String TEAM_MODEL_ORDER_TAG{"Order"};
    static constexpr QLatin1String TEAM_MODEL_SORTING{"Sorting"};
    static constexpr QLatin1String TEAM_MODEL_ATTR_SAVED_DATE{"savedDate"};
    static constexpr QLatin1String TEAM_MODEL_3D_STYLE{"jerseyStyle3d"};
    static constexpr QLatin1String TEAM_MODEL_3D_COLOR_1{"color3d1"};
    static constexpr QLatin1String TEAM_MODEL_3D_COLOR_2{"color3d2"};
    static constexpr QLatin1String TEAM_MODEL_3D_COLOR_3{"color3d3"};
    static constexpr QLatin1String TEAM_MODEL_3D_USE_2D_COLORS{"Use2dColorsIn3d"};
    static constexpr QLatin1String TEAM_MODEL_3D_ANIMATE_GOALKEEPER{"AnimateGoalkeeper"};
    static constexpr QLatin1String TEAM_MODEL_PLAYER_3D_MODEL{"player3dModel"};
    static constexpr QLatin1String TEAM_MODEL_CUSTOM_APPEARANCE_IMAGE_TAG{"CustomAppearanceImage"};
    static constexpr QLatin1String TEAM_MODEL_CUSTOM_APPEARANCE_IMAGE_GK_TAG{"CustomAppearanceImageGK"};
    static constexpr QLatin1String TEAM_MODEL_GUID{"Team_GUID"};
    static constexpr QLatin1String TEAM_MODEL_LAST_MODIFIED{"last_modified"};
    static constexpr QLatin1String COLOR_TAG{"Color"};
    static constexpr QLatin1String GK_COLOR_TAG{"GKColor"};
    static constexpr QLatin1String COLOR_ATTR_R{"r"};
    static constexpr QLatin1String COLOR_ATTR_G{"g"};
    static constexpr QLatin1String COLOR_ATTR_B{"b"};

    // ---- Players, their photos and team logos
    static constexpr QLatin1String PLAYER_MODEL_TAG{"Player"};
    static constexpr QLatin1String PLAYER_MODEL_ATTR_ID{"id"};
    static constexpr QLatin1String PLAYER_MODEL_UNIQUE_ID{"uid"};
    static constexpr QLatin1String PLAYER_MODEL_INTERNAL_ID{"internalid"};
    static constexpr QLatin1String PLAYER_MODEL_ATTR_NAME{"name"};
    static constexpr QLatin1String PLAYER_MODEL_ATTR_NUMBER{"number"};
    static constexpr QLatin1String PLAYER_MODEL_ATTR_STLINEUP{"stlineup"};
    static constexpr QLatin1String PLAYER_MODEL_ATTR_LINEUP{"lineup"};
    static constexpr QLatin1String PLAYER_MODEL_ATTR_POSITION{"position"};
    static constexpr QLatin1String PLAYER_MODEL_ATTR_AGE{"age"};
    static constexpr QLatin1String PLAYER_MODEL_ATTR_SKINTONE{"skin"};
    static constexpr QLatin1String PLAYER_MODEL_ATTR_MODEL3D{"model3D"};
    static constexpr QLatin1String PLAYER_MODEL_ATTR_WEIGHT{"weight"};
    static constexpr QLatin1String PLAYER_MODEL_ATTR_HEIGHT{"height"};
    static constexpr QLatin1String PLAYER_MODEL_ATTR_NOTES{"notes"};
    static constexpr QLatin1String PLAYER_MODEL_ATTR_PHOTO{"photo"};
    static constexpr QLatin1String PLAYER_MODEL_ATTR_BIB{"bib"};
    static constexpr QLatin1String PLAYERS_TAG{"Players"};
    static constexpr QLatin1String PLAYERS_PIC_TAG{"PlayerPicture"};
    static constexpr QLatin1String TEAMLOGO_TAG{"TeamLogo"};

    // ---- Static boards
    static constexpr QLatin1String BOARDLIST_TAG{"BoardList"};
    static constexpr QLatin1String BOARD_VIEW_TAG{"BoardView"};
    static constexpr QLatin1String BOARD_VIEW_NAME_TAG{"name"};
    static constexpr QLatin1String BOARD_VIEW_UNIQUE_ID{"uniqueId"};
    static constexpr QLatin1String BOARD_VIEW_CAMERA_TAG{"camera"};
    static constexpr QLatin1String BOARD_VIEW_CAMERA_PERSPECTIVE_TAG{"cameraPerspective"};
    static constexpr QLatin1String BOARD_VIEW_CAMERA_REVERSE_TAG{"cameraReverse"};
    static constexpr QLatin1String BOARD_VIEW_CAMERAX_TAG{"Camera_X"};
    static constexpr QLatin1String BOARD_VIEW_CAMERAY_TAG{"Camera_Y"};
    static constexpr QLatin1String BOARD_VIEW_CAMERAFOV_TAG{"Camera_FOV"};
    static constexpr QLatin1String BOARD_VIEW_COMMENTS_TAG{"comments"};
    static constexpr QLatin1String BOARD_VIEW_FIELD_TEXTURE{"fieldTexture"};
    static constexpr QLatin1String BOARD_VIEW_FIELD_INCLUDE_GOALS{"includeGoals"};
    static constexpr QLatin1String BOARD_VIEW_NEWFIELD{"newFieldTexture"};
    static constexpr QLatin1String BOARD_VIEW_FIELD_PHOTO_TEXTURE{"ImageField"};
    static constexpr QLatin1String BOARD_VIEW_FIELD_PHOTO_TEXTURE_BLACK_BG{"ImageFieldBlackBG"};
    static constexpr QLatin1String BOARD_VIEW_FIELD_PHOTO_TEXTURE_BG_COLOR{"ImageFieldBGColor"};
    static constexpr QLatin1String BOARD_VIEW_FIELD_BLACK_WHITE{"fieldBlackWhite"};
    static constexpr QLatin1String BOARD_VIEW_FIELD_BLACK_WHITE_BACK{"fieldBlackWhiteCustomBG"};
    static constexpr QLatin1String BOARD_VIEW_FIELD_BLACK_WHITE_FORE{"fieldBlackWhiteCustomFore"};
    static constexpr QLatin1String BOARD_VIEW_FIELD_SURFACE_PRIMARY_COLORS{"fieldSurfacePrimaryColors"};
    static constexpr QLatin1String BOARD_VIEW_FIELD_SURFACE_SECONDARY_COLORS{"fieldSurfaceSecondaryColors"};
    static constexpr QLatin1String BOARD_VIEW_FIELD_LINE_COLORS{"fieldLineColor"};
    static constexpr QLatin1String BOARD_VIEW_NOTES_PLAYERS{"notes_players"};
    static constexpr QLatin1String BOARD_VIEW_NOTES_SPACE{"notes_space"};
    static constexpr QLatin1String BOARD_VIEW_NOTES_INTENSITY{"notes_intensity"};
    static constexpr QLatin1String BOARD_VIEW_NOTES_TIME{"notes_time"};
    static constexpr QLatin1String BOARD_VIEW_NOTES_REST{"notes_rest"};
    static constexpr QLatin1String BOARD_VIEW_NOTES_REPETITIONS{"notes_repetitions"};
    static constexpr QLatin1String BOARD_VIEW_CONNECTORS{"connectors"};
    static constexpr QLatin1String BOARD_VIEW_CONNECTORS_COLORS{"connectors_colors"};
    static constexpr QLatin1String BOARD_VIEW_CONNECTORS_VISIBILITY{"connectors_visibility"};
    static constexpr QLatin1String BOARD_VIEW_CONNECTORS_START_END_FRAMES{"connectors_frames"};
    static constexpr QLatin1String BOARD_VIEW_VORONOI_HIGHLIGHTS{"voronoi_highlights"};
    static constexpr QLatin1String BOARD_VIEW_VORONOI_HIGHLIGHTS_COLORS{"voronoi_highlights_colors"};
    static constexpr QLatin1String BOARD_VIEW_VORONOI_HIGHLIGHTS_VISIBILITY{"voronoi_highlights_visibility"};
    static constexpr QLatin1String BOARD_VIEW_VORONOI_HIGHLIGHTS_START_END_FRAMES{"voronoi_highlights_frames"};
    static constexpr QLatin1String BOARD_VIEW_VORONOI_ACTIVE{"voronoi_active"};
    static constexpr QLatin1String BOARD_VIEW_VORONOI_COLOR{"voronoi_color"};
    static constexpr QLatin1String BOARD_VIEW_TRAILS{"trails"};
    static constexpr QLatin1String BOARD_VIEW_GODFINGER{"godfinger"};
    static constexpr QLatin1String BOARD_VIEW_VIDEOS{"videos"};
    static constexpr QLatin1String BOARD_VIEW_TAXONOMIES{"taxonomies"};
    static constexpr QLatin1String BOARD_VIEW_TAXONOMIES_NEW{"taxonomiesNew"};
    static constexpr QLatin1String BOARD_VIEW_3DPAN{"cam3DPan"};
    static constexpr QLatin1String BOARD_VIEW_3DYAW{"cam3DYaw"};
    static constexpr QLatin1String BOARD_VIEW_3DDIST{"cam3DDist"};
    static constexpr QLatin1String BOARD_VIEW_3DPITCH{"cam3DPitch"};
    static constexpr QLatin1String BOARD_VIEW_3DSCENARIO{"scenario3D"};

    // ---- Notes of a board
    static constexpr QLatin1String BOARD_NOTES_TAG{"BoardNotes"};
    static constexpr QLatin1String BOARD_NOTES_INKLENGTH_TAG{"BoardNotes"};
    static constexpr QLatin1String BOARD_NOTES_FC1{"FC1"};
    static constexpr QLatin1String BOARD_NOTES_FC2{"FC2"};
    static constexpr QLatin1String BOARD_NOTES_FC3{"FC3"};
    static constexpr QLatin1String BOARD_NOTES_FC4{"FC4"};

    // ---- Players and objects on a board
    static constexpr QLatin1String TEAM_VIEW_TAG{"TeamView"};
    static constexpr QLatin1String ITEMS_VIEW_TAG{"ItemsView"};
    static constexpr QLatin1String PLAYER_VIEW_TAG{"PlayerView"};
    static constexpr QLatin1String PLAYER_VIEW_ATTR_INDEX{"index"};
    static constexpr QLatin1String PLAYER_VIEW_ATTR_X{"X"};
    static constexpr QLatin1String PLAYER_VIEW_ATTR_Y{"Y"};
    static constexpr QLatin1String PLAYER_VIEW_ATTR_A{"A"};
    static constexpr QLatin1String PLAYER_VIEW_IN_FIELD{"In_Field"};
    static constexpr QLatin1String PLAYER_VIEW_BADGES{"Badges"};
    static constexpr QLatin1String PLAYER_VIEW_NO_BIB{"noBib"}; ///< on this board, though the player has one
    static constexpr QLatin1String PLAYER_VIEW_FRAME_BODY_ORIENTATION{"bodyOrientation"};
    static constexpr QLatin1String PLAYER_VIEW_FRAME_ACTION_ANIMATION_3D{"playerAction3d"};
    static constexpr QLatin1String PLAYER_VIEW_FRAME_GKBLOCK_ANIMATION_3D{"gkBlockAction3d"};
    static constexpr QLatin1String PLAYER_VIEW_FRAME_ACTION_ANIMATION_3D_MIRRORED{"playerAction3dMirrored"};
    static constexpr QLatin1String PLAYER_VIEW_FRAME_SHOW_BODY_ORIENTATION_2D{"showBodyOrientation2D"};
    static constexpr QLatin1String OBJECT_VIEW_TAG{"ObjectView"};
    static constexpr QLatin1String OBJECT_VIEW_TYPE_TAG{"type"};
    static constexpr QLatin1String OBJECT_VIEW_HEIGHT{"objectHeight"};
    static constexpr QLatin1String OBJECT_VIEW_IS_FLYING{"flying"};
    static constexpr QLatin1String OBJECT_VIEW_POSE{"pose"};
    static constexpr QLatin1String OBJECT_VIEW_IS_MIRRORED{"isMirrored"};
    static constexpr QLatin1String OBJECT_VIEW_POSSESSED_BALL{"possessedBall"};
    static constexpr QLatin1String OBJECT_VIEW_ROTATION{"rotation"};
    static constexpr QLatin1String OBJECT_VIEW_CUSTOM_COLOR{"customColor"};
    static constexpr QLatin1String OBJECT_VIEW_CUSTOM_IMAGE{"customImage"};
    static constexpr QLatin1String OBJECT_VIEW_CUSTOM_NAME{"customName"};
    static constexpr QLatin1String OBJECT_VIEW_SIZE{"size"};
    static constexpr QLatin1String OBJECT_VIEW_CUSTOM_IMAGE_WIDTH{"customImageWidth"};
    static constexpr QLatin1String OBJECT_VIEW_CUSTOM_IMAGE_HEIGHT{"customImageHeight"};
    static constexpr QLatin1String OBJECT_VIEW_CUSTOM_SHOW_3D{"customShowIn3D"};
    static constexpr QLatin1String OBJECT_VIEW_CUSTOM_IS_BILLBOARD{"customIsBillboard"};
    static constexpr QLatin1String OBJECT_VIEW_LOCKED{"locked"};

    // ---- Free-hand ink of a board
    static constexpr QLatin1String INK_TAG{"Ink"};
    static constexpr QLatin1String INK_ATTR_LENGTH{"length"};
    static constexpr QLatin1String INK_ATTR_FORMAT{"InkFormat"};

    // ---- Animated boards, and the connectors of older files
    static constexpr QLatin1String ANIMATED_BOARDLIST_TAG{"AnimBoardList"};
    static constexpr QLatin1String ANIMATED_BOARDVIEW_TAG{"AnimBoardView"};
    static constexpr QLatin1String CONNECTORSLIST_TAG{"ConnectorsList"};
    static constexpr QLatin1String CONNECTORS_TAG{"Connector"};
    static constexpr QLatin1String CONNECTORS_PLAYERS_TAG{"players"};
    static constexpr QLatin1String CONNECTORS_COLOR_TAG{"color"};
    static constexpr QLatin1String CONNECTORS_VISIBILITY_TAG{"visible"};
    static constexpr QLatin1String CONNECTORS_WIDTH_TAG{"width"};
    static constexpr QLatin1String ANIMATED_BOARDVIEW_SPEED_TAG{"speed"};
    static constexpr QLatin1String ANIMATED_BOARDVIEW_SPEED_FLOAT_TAG{"speedFloat"};
    static constexpr QLatin1String ANIMATED_FRAME_TAG{"AnimFrame"};
    static constexpr QLatin1String ANIMATED_PLAYERVIEW_TAG{"AnimPlayerView"};
    static constexpr QLatin1String ANIMATED_PLAYER_VIEW_INFIELD_ATTR{"infield"};
    static constexpr QLatin1String ANIMATED_PLAYER_VIEW_SHOWINKPATH_ATTR{"showinkpath"};
    static constexpr QLatin1String ANIMATED_OBJECT_VIEW_TAG{"AnimObjectView"};

    // ---- Text boxes
    static constexpr QLatin1String TEXT_VIEW_ATTR_TEXT{"text"};
    static constexpr QLatin1String TEXT_VIEW_ATTR_FONT_SIZE{"textFontSize"};
    static constexpr QLatin1String TEXT_VIEW_ATTR_WIDTH{"textViewWidth"};
    static constexpr QLatin1String TEXT_VIEW_ATTR_HEIGHT{"textViewHeight"};
    static constexpr QLatin1String TEXT_VIEW_ATTR_FONT_COLOR{"fontColor"};
    static constexpr QLatin1String TEXT_VIEW_ATTR_BG_ACTIVE{"transparentBG"};
    static constexpr QLatin1String TEXT_VIEW_ATTR_BG_COLOR{"bgColor"};
    static constexpr QLatin1String TEXT_VIEW_ATTR_ROTATION{"textRotation"};
    static constexpr QLatin1String TEXT_VIEW_ATTR_ANGLE_2D{"angle2D"};
    static constexpr QLatin1String TEXT_VIEW_ATTR_SHOWS_IN_3D{"showsIn3D"};
    static constexpr QLatin1String TEXT_VIEW_ATTR_IS_BILLBOARD{"isBillboard"};
    static constexpr QLatin1String TEXT_VIEW_ATTR_PINNED{"pinned"};

    // ---- The user's settings
    static constexpr QLatin1String USER_SETTINGS_SHOW_HOME_NAME_3D{"showHomeName3D"};
    static constexpr QLatin1String USER_SETTINGS_REALISTIC_EYE_3D{"eye3D"};
    static constexpr QLatin1String USER_SETTINGS_APPLY_COLORS_3D{"applyCustomColors3D"};
    static constexpr QLatin1String USER_SETTINGS_SHOW_HOME_NUMBER_3D{"showHomeNumber3D"};
    static constexpr QLatin1String USER_SETTINGS_SHOW_AWAY_NAME_3D{"showAwayName3D"};
    static constexpr QLatin1String USER_SETTINGS_SHOW_AWAY_NUMBER_3D{"showAwayNumber3D"};
    static constexpr QLatin1String USER_SETTINGS_PLAYER_SCALE_3D{"playerScale3D"};
    static constexpr QLatin1String USER_SETTINGS_PLAYER_SCALE{"playerScale"};
    static constexpr QLatin1String USER_SETTINGS_ITEM_SCALE{"itemScale"};
    static constexpr QLatin1String USER_SETTINGS_TEAM2_SCALE{"team2Scale"};
    static constexpr QLatin1String USER_SETTINGS_GOAL_PERSPECTIVE_3D{"hideGoalsPerspective"};
    static constexpr QLatin1String USER_SETTINGS_BALL_DASHED{"ballDashed"};
    static constexpr QLatin1String USER_SETTINGS_NAMETAG_ON_TOP{"nameTagOnTop"};
    static constexpr QLatin1String USER_SETTINGS_ANIMATION_SPEED_CURVE{"animationSpeedCurve"};
};

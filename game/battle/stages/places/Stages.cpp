/*
 * Maps a stage's id to its road and background through one table. getRows builds the table,
 * getPlaceIds lists its ids, and findPlace turns a row into a StageLook. The road and scenery
 * constants hold the layout; roadOf and inFolderOf fill in paths, frame prefix and layer names
 * from the row, on copies, so many rows can share a constant. A row without a road takes that of
 * another row with the same action layer, so that name is a lookup key as well as a label.
 */
#include "game/battle/stages/places/Stages.h"

#include "game/battle/stages/places/Roads.h"
#include "game/battle/stages/places/Sceneries.h"

#include <span>

namespace korvan {

namespace {

// The road of the stage with the same action layer that has one of its own, atlas and all.
constexpr auto BORROWED = std::nullopt;

// A second background layer besides the main one; the beaches use it for the sea. The row's folder
// applies to its pictures too, so it needs none of its own.
struct SubLayer {
    std::string name;
    // Null means that the stage has no sub layer, and then the name isn't used. The pointer
    // doesn't own the scenery, so it has to point to something that outlives the table, such as
    // the constants SEA and MOONLIT_SEA.
    const Scenery* scenery = nullptr;
};

// What only a few rows need. The defaults mean the usual case, so a row that follows the naming
// rule leaves the whole struct out, and one that doesn't names just the field it changes.
struct Oddities {
    // When empty, the folder's name is used. It changes the file's name and the frames' prefix but
    // not the directory: stage 57 has "bike/steps/whiskerton/whiskerton_day.plist" and the prefix
    // "whiskerton_day_".
    std::string atlas; // and the start of its frames' names, where that isn't the folder's name
    // Set when the frames have no prefix at all. The atlas path is unaffected: stage 69 still has
    // "bike/steps/ironlattice/ironlattice.plist", and its left deck is simply "road_left.png".
    bool hasBareFrames = false;
    SubLayer subLayer;
};

// A stage's pictures lie in "bike/bg/<folder>/", and its road in "bike/steps/<folder>/<folder>.plist" with frames named
// "<folder>_...".
struct Row {
    // Must be unique: findPlace takes the first match, so a second row with the same id would
    // never be reached, though getPlaceIds would list it. Rows are searched and not indexed, so
    // gaps and another order do no harm.
    int id;
    // Always the place of the background pictures. It names the road's directory only in a row
    // that has a road: stage 83 has its pictures in "bike/bg/crystal_middle/", but its road comes
    // from "bike/steps/crystal_distant/".
    std::string folder;
    // Empty in a BORROWED row. roadOf dereferences it and so may be given only a row where it is
    // set.
    std::optional<RoadStyle> road;
    // Has no folder or layer name yet; both are set on a copy when the stage is asked for. That is
    // how RUINS can serve stages 13 to 15 and the crystal ruins as well.
    Scenery background;
    // A BORROWED row finds its road by this name, so there has to be a row with a road under the
    // same one. Renaming a layer means renaming it in the borrowers too: stages 59 and 68 both
    // depend on the name in stage 58.
    std::string actionLayer;
    // Plays no part in the search for a road. Rows may share it, as 58 and 59 do, or differ in it
    // while sharing the action layer, as 18 and 67 do.
    std::string backgroundLayer;
    Oddities oddities;
};

// The table is static, so it is built once, at the first call, and the span and references into it
// stay valid afterwards. That call has to come after the constants in Roads.h and Sceneries.h are
// initialised, since the rows copy them, and so not from the initialiser of some other global. The
// using line covers the sceneries alone: both namespaces have names such as HIGHWAY and CITY, and
// roads:: tells them apart.
std::span<const Row> getRows()
{
    using namespace sceneries;
    // clang-format off
    static const Row ROWS[] = {
        {  1, "highway_morning",        roads::HIGHWAY,        HIGHWAY,                           "BikeHighwayMorningActionLayer",           "BikeHighwayMorningBackgroundLayer" },
        {  2, "highway_twilight",       roads::HIGHWAY,        HIGHWAY,                           "BikeHighwayTwilightActionLayer",          "BikeHighwayTwilightBackgroundLayer" },
        {  3, "highway_night",          roads::HIGHWAY_NIGHT,  HIGHWAY,                           "BikeHighwayNightActionLayer",             "BikeHighwayNightBackgroundLayer" },
        {  4, "highway_morning_c",      roads::HIGHWAY,        calcified(HIGHWAY),                "BikeHighwayMorningCalcifiedActionLayer",  "BikeHighwayMorningCalcifiedBackgroundLayer" },
        {  5, "highway_night_c",        roads::HIGHWAY,        calcified(HIGHWAY),                "BikeHighwayNightCalcifiedActionLayer",    "BikeHighwayNightCalcifiedBackgroundLayer" },
        {  6, "highway_twilight_c",     roads::HIGHWAY,        calcified(HIGHWAY),                "BikeHighwayTwilightCalcifiedActionLayer", "BikeHighwayTwilightCalcifiedBackgroundLayer" },
        {  7, "city_day",               roads::CITY,           CITY,                              "BikeCityDayActionLayer",                  "BikeCityDayBackgroundLayer" },
        {  8, "city_evening",           roads::CITY,           CITY,                              "BikeCityEveningActionLayer",              "BikeCityEveningBackgroundLayer" },
        {  9, "city_night",             roads::CITY,           CITY,                              "BikeCityNightActionLayer",                "BikeCityNightBackgroundLayer" },
        { 10, "city_day_c",             roads::CITY,           calcified(CITY),                   "BikeCityDayCalcifiedActionLayer",         "BikeCityDayCalcifiedBackgroundLayer" },
        { 11, "city_evening_c",         roads::CITY,           calcified(CITY),                   "BikeCityEveningCalcifiedActionLayer",     "BikeCityEveningCalcifiedBackgroundLayer" },
        { 12, "city_night_c",           roads::CITY,           calcified(CITY),                   "BikeCityNightCalcifiedActionLayer",       "BikeCityNightCalcifiedBackgroundLayer" },
        { 13, "ruins_morning",          roads::RUINS,          RUINS,                             "BikeRuinsMorningActionLayer",             "BikeRuinsMorningBackgroundLayer" },
        { 14, "ruins_day",              roads::RUINS,          RUINS,                             "BikeRuinsDayActionLayer",                 "BikeRuinsDayBackgroundLayer" },
        { 15, "ruins_evening",          roads::RUINS,          RUINS,                             "BikeRuinsEveningActionLayer",             "BikeRuinsEveningBackgroundLayer" },
        { 16, "ruins_night",            roads::RUINS,          RUINS_NIGHT,                       "BikeRuinsNightActionLayer",               "BikeRuinsNightBackgroundLayer" },
        { 17, "lost",                   roads::LOST,           LOST,                              "BikeLostActionLayer",                     "BikeLostBackgroundLayer" },
        { 18, "park_day",               roads::PARK,           PARK,                              "BikeParkDayActionLayer",                  "BikeParkDayBackgroundLayer" },
        { 19, "park_day_c",             roads::PARK,           calcified(PARK),                   "BikeParkDayCalcifiedActionLayer",         "BikeParkDayCalcifiedBackgroundLayer" },
        { 20, "park_evening",           roads::PARK,           PARK,                              "BikeParkEveningActionLayer",              "BikeParkEveningBackgroundLayer" },
        { 21, "park_evening_c",         roads::PARK,           calcified(PARK),                   "BikeParkEveningCalcifiedActionLayer",     "BikeParkEveningCalcifiedBackgroundLayer" },
        { 22, "park_night",             roads::PARK,           PARK_NIGHT,                        "BikeParkNightActionLayer",                "BikeParkNightBackgroundLayer" },
        { 23, "park_night_c",           roads::PARK,           calcified(PARK_NIGHT),             "BikeParkNightCalcifiedActionLayer",       "BikeParkNightCalcifiedBackgroundLayer" },
        { 24, "subway",                 roads::SUBWAY,         SUBWAY,                            "BikeSubwayNormalActionLayer",             "BikeSubwayNormalBackgroundLayer" },
        { 25, "subway_blue",            roads::SUBWAY,         SUBWAY,                            "BikeSubwayBlueActionLayer",               "BikeSubwayBlueBackgroundLayer" },
        { 26, "subway_red",             roads::SUBWAY,         SUBWAY,                            "BikeSubwayRedActionLayer",                "BikeSubwayRedBackgroundLayer" },
        { 27, "subway_c",               roads::SUBWAY,         SUBWAY_LIME,                       "BikeSubwayCalcifiedActionLayer",          "BikeSubwayCalcifiedBackgroundLayer" },
        { 28, "subway_blue_c",          roads::SUBWAY,         SUBWAY_LIME,                       "BikeSubwayBlueCalcifiedActionLayer",      "BikeSubwayBlueCalcifiedBackgroundLayer" },
        { 29, "subway_red_c",           roads::SUBWAY,         SUBWAY_LIME,                       "BikeSubwayRedCalcifiedActionLayer",       "BikeSubwayRedCalcifiedBackgroundLayer" },
        { 30, "bridge_morning",         roads::BRIDGE,         BRIDGE,                            "BikeBridgeMorningActionLayer",            "BikeBridgeMorningBackgroundLayer" },
        { 31, "bridge_morning_c",       roads::BRIDGE,         calcified(BRIDGE),                 "BikeBridgeMorningCalcifiedActionLayer",   "BikeBridgeMorningCalcifiedBackgroundLayer" },
        { 32, "bridge_evening",         roads::BRIDGE,         BRIDGE,                            "BikeBridgeEveningActionLayer",            "BikeBridgeEveningBackgroundLayer" },
        { 33, "bridge_evening_c",       roads::BRIDGE,         calcified(BRIDGE),                 "BikeBridgeEveningCalcifiedActionLayer",   "BikeBridgeEveningCalcifiedBackgroundLayer" },
        { 34, "bridge_night",           roads::BRIDGE,         BRIDGE_NIGHT,                      "BikeBridgeNightActionLayer",              "BikeBridgeNightBackgroundLayer" },
        { 35, "bridge_night_c",         roads::BRIDGE,         BRIDGE_NIGHT_LIME,                 "BikeBridgeNightCalcifiedActionLayer",     "BikeBridgeNightCalcifiedBackgroundLayer" },
        { 36, "bridge_neon",            roads::BRIDGE_NEON,    BRIDGE_NIGHT,                      "BikeBridgeNeonActionLayer",               "BikeBridgeNeonBackgroundLayer" },
        { 37, "factory_morning",        roads::FACTORY,        FACTORY,                           "BikeFactoryMorningActionLayer",           "BikeFactoryMorningBackgroundLayer" },
        { 38, "factory_morning_c",      roads::FACTORY,        calcified(FACTORY),                "BikeFactoryMorningCalcifiedActionLayer",  "BikeFactoryMorningCalcifiedBackgroundLayer" },
        { 39, "factory_ruins",          roads::FACTORY,        FACTORY,                           "BikeFactoryRuinsActionLayer",             "BikeFactoryRuinsBackgroundLayer" },
        { 40, "factory_ruins_c",        roads::FACTORY,        calcified(FACTORY),                "BikeFactoryRuinsCalcifiedActionLayer",    "BikeFactoryRuinsCalcifiedBackgroundLayer" },
        { 41, "factory_night",          roads::FACTORY,        FACTORY,                           "BikeFactoryNightActionLayer",             "BikeFactoryNightBackgroundLayer" },
        { 42, "factory_night_c",        roads::FACTORY,        calcified(FACTORY),                "BikeFactoryNightCalcifiedActionLayer",    "BikeFactoryNightCalcifiedBackgroundLayer" },
        { 43, "shrine_day",             roads::SHRINE,         SHRINE,                            "BikeShrineDayActionLayer",                "BikeShrineDayBackgroundLayer" },
        { 44, "shrine_evening",         roads::SHRINE,         SHRINE,                            "BikeShrineEveningActionLayer",            "BikeShrineEveningBackgroundLayer" },
        { 45, "shrine_night",           roads::SHRINE_NIGHT,   SHRINE,                            "BikeShrineNightActionLayer",              "BikeShrineNightBackgroundLayer" },
        { 46, "church",                 roads::CHURCH,         CHURCH,                            "BikeChurchActionLayer",                   "BikeChurchBackgroundLayer" },
        { 47, "chapter_six",            roads::CHAPTER_SIX,    CHAPTER_SIX,                       "BikeChapterSixActionLayer",               "BikeChapterSixBackgroundLayer" },
        { 48, "desert_day",             roads::DESERT,         DESERT_DAY,                        "BikeDesertDayActionLayer",                "BikeDesertDayBackgroundLayer" },
        { 49, "desert_evening",         roads::DESERT,         DESERT_EVENING,                    "BikeDesertEveningActionLayer",            "BikeDesertEveningBackgroundLayer" },
        { 50, "desert_night",           roads::DESERT,         DESERT_NIGHT,                      "BikeDesertNightActionLayer",              "BikeDesertNightBackgroundLayer" },
        { 51, "plumecrash",             BORROWED,              PLUMECRASH,                        "BikeParkDayActionLayer",                  "PlumecrashBackgroundLayer" },
        { 52, "christmas",              roads::CHRISTMAS,      CHRISTMAS,                         "BikeChristmasActionLayer",                "BikeChristmasBackgroundLayer" },
        { 53, "lost_collapsing",        roads::LOST,           COLLAPSING_LOST,                   "BikeCollapsingLostActionLayer",           "BikeCollapsingLostBackgroundLayer" },
        { 54, "lost_collapsing_space",  roads::LOST,           COLLAPSING_LOST_SPACE,             "BikeCollapsingLostSpaceActionLayer",      "BikeCollapsingLostSpaceBackgroundLayer" },
        { 55, "chapter_six",            BORROWED,              CHAPTER_SIX_ALT,                   "BikeChapterSixActionLayer",               "BikeChapterSixAltBackgroundLayer" },
        { 56, "factory_night",          BORROWED,              FACTORY_CRATEVIEW,                 "BikeFactoryNightActionLayer",             "BikeFactoryCrateviewBackgroundLayer" },
        { 57, "whiskerton",             roads::WHISKERTON,     ONE_PICTURE,                       "BikeWhiskertonActionLayer",               "BikeWhiskertonBackgroundLayer", { .atlas = "whiskerton_day" } },
        { 58, "chapter_six_03",         roads::CHAPTER_SIX_03, CHAPTER_SIX_03,                    "BikeChapterSix03ActionLayer",             "BikeChapterSix03BackgroundLayer" },
        { 59, "chapter_six_03",         BORROWED,              CHAPTER_SIX_03,                    "BikeChapterSix03ActionLayer",             "BikeChapterSix03BackgroundLayer" },
        { 60, "chapter_six_04",         roads::CHAPTER_SIX_03, CHAPTER_SIX_03,                    "BikeChapterSix04ActionLayer",             "BikeChapterSix04BackgroundLayer" },
        { 61, "beach_day",              roads::BEACH,          BEACH,                             "BikeBeachDayActionLayer",                 "BikeBeachDayBackgroundLayer", { .subLayer = { "BikeBeachDayBackgroundSubLayer", &SEA } } },
        { 62, "beach_evening",          roads::BEACH,          BEACH_CLOUDY,                      "BikeBeachEveningActionLayer",             "BikeBeachEveningBackgroundLayer", { .subLayer = { "BikeBeachEveningBackgroundSubLayer", &SEA } } },
        { 63, "beach_night",            roads::BEACH_NIGHT,    BEACH_CLOUDY,                      "BikeBeachNightActionLayer",               "BikeBeachNightBackgroundLayer", { .subLayer = { "BikeBeachNightBackgroundSubLayer", &MOONLIT_SEA } } },
        { 64, "chapter_six_01",         roads::LOST,           CHAPTER_SIX_01,                    "BikeChapterSix01ActionLayer",             "BikeChapterSix01BackgroundLayer" },
        { 65, "chapter_six_02",         roads::CHAPTER_SIX_02, CITY,                              "BikeChapterSix02ActionLayer",             "BikeChapterSix02BackgroundLayer" },
        { 66, "starvellum",             BORROWED,              ONE_PICTURE,                       "BikeHighwayTwilightActionLayer",          "BikeStarvellumBackgroundLayer" },
        { 67, "candy",                  BORROWED,              ONE_PICTURE,                       "BikeParkDayActionLayer",                  "BikeCandyBackgroundLayer" },
        { 68, "chapter_six_05",         BORROWED,              CHAPTER_SIX_05,                    "BikeChapterSix03ActionLayer",             "BikeChapterSix05BackgroundLayer" },
        { 69, "ironlattice",            roads::LOST,           IRONLATTICE,                       "BikeIronlatticeActionLayer",              "BikeIronlatticeBackgroundLayer", { .hasBareFrames = true } },
        { 70, "whiskerton_big",         BORROWED,              WHISKERTON_BIGBOSS,                "BikeWhiskertonActionLayer",               "BikeWhiskertonBigbossBackgroundLayer" },
        { 71, "chapter_six_bulb",       roads::LOST,           CHAPTER_SIX_BULB,                  "BikeChapterSixBulbActionLayer",           "BikeChapterSixBulbBackgroundLayer" },
        { 72, "crystal_bridge_morning", roads::BRIDGE,         crystalBridge(0.025f, "fg_1.png"), "BikeCrystalBridgeMorningActionLayer",     "BikeCrystalBridgeMorningBackgroundLayer", { .atlas = "bridge_morning" } },
        { 73, "crystal_bridge_evening", roads::BRIDGE,         crystalBridge(0.025f, "fg_2.png"), "BikeCrystalBridgeEveningActionLayer",     "BikeCrystalBridgeEveningBackgroundLayer", { .atlas = "bridge_evening" } },
        { 74, "crystal_bridge_night",   roads::BRIDGE,         crystalBridge(0, "fg_4.png"),      "BikeCrystalBridgeNightActionLayer",       "BikeCrystalBridgeNightBackgroundLayer", { .atlas = "bridge_night" } },
        { 75, "crystal_bridge_neon",    roads::BRIDGE,         crystalBridge(0, "fg_3.png"),      "BikeCrystalBridgeNeonActionLayer",        "BikeCrystalBridgeNeonBackgroundLayer", { .atlas = "bridge_neon" } },
        { 76, "crystal_ruins_day",      roads::RUINS,          RUINS,                             "BikeCrystalRuinsDayActionLayer",          "BikeCrystalRuinsDayBackgroundLayer", { .atlas = "ruins_day" } },
        { 77, "crystal_ruins_evening",  roads::RUINS,          RUINS,                             "BikeCrystalRuinsEveningActionLayer",      "BikeCrystalRuinsEveningBackgroundLayer", { .atlas = "ruins_evening" } },
        { 78, "crystal_ruins_morning",  roads::RUINS,          RUINS,                             "BikeCrystalRuinsMorningActionLayer",      "BikeCrystalRuinsMorningBackgroundLayer", { .atlas = "ruins_morning" } },
        { 79, "crystal",                roads::LOST,           CRYSTAL,                           "BikeCrystalActionLayer",                  "BikeCrystalBackgroundLayer", { .atlas = "chapter_six_01" } },
        { 80, "crystal_ruins_collapse", roads::RUINS,          RUINS,                             "BikeCrystalRuinsCollapseActionLayer",     "BikeCrystalRuinsCollapseBackgroundLayer", { .atlas = "ruins_collapse" } },
        { 81, "crystal_factory_night",  roads::FACTORY,        CRYSTAL_FACTORY,                   "BikeCrystalFactoryNightActionLayer",      "BikeCrystalFactoryNightBackgroundLayer" },
        { 82, "crystal_distant",        roads::LOST,           CRYSTAL_DISTANT,                   "BikeCrystalDistantActionLayer",           "BikeCrystalDistantBackgroundLayer" },
        { 83, "crystal_middle",         BORROWED,              CRYSTAL_MIDDLE,                    "BikeCrystalDistantActionLayer",           "BikeCrystalMiddleBackgroundLayer" },
        { 84, "crystal_close",          BORROWED,              CRYSTAL_CLOSE,                     "BikeCrystalDistantActionLayer",           "BikeCrystalCloseBackgroundLayer" },
        { 85, "clocktower",             roads::CLOCKTOWER,     CLOCKTOWER,                        "BikeClocktowerActionLayer",               "BikeClocktowerBackgroundLayer" },
        { 86, "mountain_morning",       roads::SCHOOL,         SCHOOL,                            "BikeMountainMorningActionLayer",          "BikeMountainMorningBackgroundLayer" },
        { 87, "mountain_night",         roads::SCHOOL,         SCHOOL,                            "BikeMountainNightActionLayer",            "BikeMountainNightBackgroundLayer" },
        { 88, "mountain_twilight",      roads::SCHOOL,         SCHOOL,                            "BikeMountainTwilightActionLayer",         "BikeMountainTwilightBackgroundLayer" },
        { 89, "school_morning",         roads::SCHOOL,         SCHOOL,                            "BikeSchoolMorningActionLayer",            "BikeSchoolMorningBackgroundLayer" },
        { 90, "school_night",           roads::SCHOOL,         SCHOOL,                            "BikeSchoolNightActionLayer",              "BikeSchoolNightBackgroundLayer" },
        { 91, "school_twilight",        roads::SCHOOL,         SCHOOL,                            "BikeSchoolTwilightActionLayer",           "BikeSchoolTwilightBackgroundLayer" },
    };
    // clang-format on
    return ROWS;
}

// Completes the style of a row that has a road. For a borrowed road findPlace passes the lender's
// row, so folder, atlas and prefix all come from the lender, and the layer name is the one both
// rows share.
RoadStyle roadOf(const Row& row)
{
    const std::string& atlas = row.oddities.atlas.empty() ? row.folder : row.oddities.atlas;
    // A copy, so the style in the table stays as it is for the next call.
    RoadStyle road = *row.road;
    // The directory comes from the folder and the file from the atlas, which may differ: stage 76
    // gives "bike/steps/crystal_ruins_day/ruins_day.plist".
    road.atlas = "bike/steps/" + row.folder + "/" + atlas + ".plist";
    // The prefix follows the atlas, not the folder. With "ruins_day_" the style's "road.png"
    // stands for the frame "ruins_day_road.png".
    road.prefix = row.oddities.hasBareFrames ? "" : atlas + "_";
    road.layerName = row.actionLayer;
    return road;
}

// Takes the scenery by value and returns the completed copy, so the constant behind it is
// untouched. The layer name is a parameter because one row can supply two: its background layer
// and its sub layer.
Scenery inFolderOf(const Row& row, Scenery scenery, const std::string& layerName)
{
    // This is what separates stages with the same scenery: bg_1.png of RUINS belongs to
    // "bike/bg/ruins_day/" for stage 14 and to "bike/bg/crystal_ruins_day/" for stage 76.
    scenery.folder = "bike/bg/" + row.folder + "/";
    scenery.layerName = layerName;
    return scenery;
}

}

// Lists the ids in the order of the table. BORROWED rows are included, as findPlace serves them
// like the others.
std::vector<int> getPlaceIds()
{
    std::vector<int> ids;
    std::ranges::transform(getRows(), std::back_inserter(ids), &Row::id);
    return ids;
}

// Puts a stage together from one or two rows: its own for the pictures, and its own or a lender's
// for the road. The look is returned by value, built from copies of what the table holds.
std::optional<StageLook> findPlace(int stageId)
{
    const auto rows = getRows();
    const auto row = std::ranges::find(rows, stageId, &Row::id);
    // An unknown id gives an empty result and not a default look, so a caller can tell the two
    // apart.
    if (row == rows.end())
        return std::nullopt;

    // A row without a road searches from the top for the first row that has one and the same
    // action layer. Stage 51 names "BikeParkDayActionLayer" and so gets the road of stage 18, with
    // its atlas in "bike/steps/park_day/". Testing other.road passes over the row itself and other
    // borrowers, so the lender may stand above or below. The search relies on a lender being in
    // the table.
    const Row& withRoad = row->road ? *row : *std::ranges::find_if(rows, [&](const Row& other) {
        return other.road && other.actionLayer == row->actionLayer;
    });
    // The road comes from withRoad but the pictures from row: stage 66 has the road of
    // "highway_twilight" and the background in "bike/bg/starvellum/".
    StageLook stage{ roadOf(withRoad), inFolderOf(*row, row->background, row->backgroundLayer) };
    // Without a sub layer the pointer is null and stage.subLayer stays as it was made. Stage 61
    // gets SEA with the folder "bike/bg/beach_day/", the same as its main background, but under a
    // layer name of its own.
    if (const auto& [name, scenery] = row->oddities.subLayer; scenery)
        stage.subLayer = inFolderOf(*row, *scenery, name);
    return stage;
}

}

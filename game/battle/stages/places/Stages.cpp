#include "game/battle/stages/places/Stages.h"

#include "game/battle/stages/places/Roads.h"
#include "game/battle/stages/places/Sceneries.h"

namespace korvan {

namespace {

// The road of another stage, atlas and all.
struct RoadOf {
    int stageId;
};

struct Oddities {
    std::string atlas; // and the start of its frames' names, where that isn't the folder's name
    bool hasBareFrames = false;
    const Scenery* subLayer = nullptr;
};

// A stage's pictures lie in "bike/bg/<folder>/", and its road in "bike/steps/<folder>/<folder>.plist" with frames named
// "<folder>_...". The name is that of its layers: Bike<name>ActionLayer and Bike<name>BackgroundLayer.
struct Row {
    int id;
    std::string name;
    std::string folder;
    std::variant<RoadStyle, RoadOf> road;
    Scenery background;
    Oddities oddities;
};

const Row* findRow(int stageId)
{
    using namespace sceneries;
    // clang-format off
    static const Row ROWS[] = {
        {  1, "HighwayMorning",           "highway_morning",         roads::HIGHWAY,        HIGHWAY },
        {  2, "HighwayTwilight",          "highway_twilight",        roads::HIGHWAY,        HIGHWAY },
        {  3, "HighwayNight",             "highway_night",           roads::HIGHWAY_NIGHT,  HIGHWAY },
        {  4, "HighwayMorningCalcified",  "highway_morning_c",       roads::HIGHWAY,        calcified(HIGHWAY) },
        {  5, "HighwayNightCalcified",    "highway_night_c",         roads::HIGHWAY,        calcified(HIGHWAY) },
        {  6, "HighwayTwilightCalcified", "highway_twilight_c",      roads::HIGHWAY,        calcified(HIGHWAY) },
        {  7, "CityDay",                  "city_day",                roads::CITY,           CITY },
        {  8, "CityEvening",              "city_evening",            roads::CITY,           CITY },
        {  9, "CityNight",                "city_night",              roads::CITY,           CITY },
        { 10, "CityDayCalcified",         "city_day_c",              roads::CITY,           calcified(CITY) },
        { 11, "CityEveningCalcified",     "city_evening_c",          roads::CITY,           calcified(CITY) },
        { 12, "CityNightCalcified",       "city_night_c",            roads::CITY,           calcified(CITY) },
        { 13, "RuinsMorning",             "ruins_morning",           roads::RUINS,          RUINS },
        { 14, "RuinsDay",                 "ruins_day",               roads::RUINS,          RUINS },
        { 15, "RuinsEvening",             "ruins_evening",           roads::RUINS,          RUINS },
        { 16, "RuinsNight",               "ruins_night",             roads::RUINS,          RUINS_NIGHT },
        { 17, "Lost",                     "lost",                    roads::LOST,           LOST },
        { 18, "ParkDay",                  "park_day",                roads::PARK,           PARK },
        { 19, "ParkDayCalcified",         "park_day_c",              roads::PARK,           calcified(PARK) },
        { 20, "ParkEvening",              "park_evening",            roads::PARK,           PARK },
        { 21, "ParkEveningCalcified",     "park_evening_c",          roads::PARK,           calcified(PARK) },
        { 22, "ParkNight",                "park_night",              roads::PARK,           PARK_NIGHT },
        { 23, "ParkNightCalcified",       "park_night_c",            roads::PARK,           calcified(PARK_NIGHT) },
        { 24, "SubwayNormal",             "subway",                  roads::SUBWAY,         SUBWAY },
        { 25, "SubwayBlue",               "subway_blue",             roads::SUBWAY,         SUBWAY },
        { 26, "SubwayRed",                "subway_red",              roads::SUBWAY,         SUBWAY },
        { 27, "SubwayCalcified",          "subway_c",                roads::SUBWAY,         SUBWAY_LIME },
        { 28, "SubwayBlueCalcified",      "subway_blue_c",           roads::SUBWAY,         SUBWAY_LIME },
        { 29, "SubwayRedCalcified",       "subway_red_c",            roads::SUBWAY,         SUBWAY_LIME },
        { 30, "BridgeMorning",            "bridge_morning",          roads::BRIDGE,         BRIDGE },
        { 31, "BridgeMorningCalcified",   "bridge_morning_c",        roads::BRIDGE,         calcified(BRIDGE) },
        { 32, "BridgeEvening",            "bridge_evening",          roads::BRIDGE,         BRIDGE },
        { 33, "BridgeEveningCalcified",   "bridge_evening_c",        roads::BRIDGE,         calcified(BRIDGE) },
        { 34, "BridgeNight",              "bridge_night",            roads::BRIDGE,         BRIDGE_NIGHT },
        { 35, "BridgeNightCalcified",     "bridge_night_c",          roads::BRIDGE,         BRIDGE_NIGHT_LIME },
        { 36, "BridgeNeon",               "bridge_neon",             roads::BRIDGE_NEON,    BRIDGE_NIGHT },
        { 37, "FactoryMorning",           "factory_morning",         roads::FACTORY,        FACTORY },
        { 38, "FactoryMorningCalcified",  "factory_morning_c",       roads::FACTORY,        calcified(FACTORY) },
        { 39, "FactoryRuins",             "factory_ruins",           roads::FACTORY,        FACTORY },
        { 40, "FactoryRuinsCalcified",    "factory_ruins_c",         roads::FACTORY,        calcified(FACTORY) },
        { 41, "FactoryNight",             "factory_night",           roads::FACTORY,        FACTORY },
        { 42, "FactoryNightCalcified",    "factory_night_c",         roads::FACTORY,        calcified(FACTORY) },
        { 43, "ShrineDay",                "shrine_day",              roads::SHRINE,         SHRINE },
        { 44, "ShrineEvening",            "shrine_evening",          roads::SHRINE,         SHRINE },
        { 45, "ShrineNight",              "shrine_night",            roads::SHRINE_NIGHT,   SHRINE },
        { 46, "Church",                   "church",                  roads::CHURCH,         CHURCH },
        { 47, "ChapterSix",               "chapter_six",             roads::CHAPTER_SIX,    CHAPTER_SIX },
        { 48, "DesertDay",                "desert_day",              roads::DESERT,         DESERT_DAY },
        { 49, "DesertEvening",            "desert_evening",          roads::DESERT,         DESERT_EVENING },
        { 50, "DesertNight",              "desert_night",            roads::DESERT,         DESERT_NIGHT },
        { 51, "Plumecrash",               "plumecrash",              RoadOf{ 18 },          PLUMECRASH },
        { 52, "Christmas",                "christmas",               roads::CHRISTMAS,      CHRISTMAS },
        { 53, "CollapsingLost",           "lost_collapsing",         roads::LOST,           COLLAPSING_LOST },
        { 54, "CollapsingLostSpace",      "lost_collapsing_space",   roads::LOST,           COLLAPSING_LOST_SPACE },
        { 55, "ChapterSixAlt",            "chapter_six",             RoadOf{ 47 },          CHAPTER_SIX_ALT },
        { 56, "FactoryCrateview",         "factory_night",           RoadOf{ 41 },          FACTORY_CRATEVIEW },
        { 57, "Whiskerton",               "whiskerton",              roads::WHISKERTON,     ONE_PICTURE, { .atlas = "whiskerton_day" } },
        { 58, "ChapterSix03",             "chapter_six_03",          roads::CHAPTER_SIX_03, CHAPTER_SIX_03 },
        { 59, "ChapterSix03",             "chapter_six_03",          roads::CHAPTER_SIX_03, CHAPTER_SIX_03 },
        { 60, "ChapterSix04",             "chapter_six_04",          roads::CHAPTER_SIX_03, CHAPTER_SIX_03 },
        { 61, "BeachDay",                 "beach_day",               roads::BEACH,          BEACH, { .subLayer = &SEA } },
        { 62, "BeachEvening",             "beach_evening",           roads::BEACH,          BEACH_CLOUDY, { .subLayer = &SEA } },
        { 63, "BeachNight",               "beach_night",             roads::BEACH_NIGHT,    BEACH_CLOUDY, { .subLayer = &MOONLIT_SEA } },
        { 64, "ChapterSix01",             "chapter_six_01",          roads::LOST,           CHAPTER_SIX_01 },
        { 65, "ChapterSix02",             "chapter_six_02",          roads::CHAPTER_SIX_02, CITY },
        { 66, "Starvellum",               "starvellum",              RoadOf{ 2 },           ONE_PICTURE },
        { 67, "Candy",                    "candy",                   RoadOf{ 18 },          ONE_PICTURE },
        { 68, "ChapterSix05",             "chapter_six_05",          RoadOf{ 58 },          CHAPTER_SIX_05 },
        { 69, "Ironlattice",              "ironlattice",             roads::LOST,           IRONLATTICE, { .hasBareFrames = true } },
        { 70, "WhiskertonBigboss",        "whiskerton_big",          RoadOf{ 57 },          WHISKERTON_BIGBOSS },
        { 71, "ChapterSixBulb",           "chapter_six_bulb",        roads::LOST,           CHAPTER_SIX_BULB },
        { 72, "CrystalBridgeMorning",     "crystal_bridge_morning",  roads::BRIDGE,         crystalBridge(0.025f, "fg_1.png"), { .atlas = "bridge_morning" } },
        { 73, "CrystalBridgeEvening",     "crystal_bridge_evening",  roads::BRIDGE,         crystalBridge(0.025f, "fg_2.png"), { .atlas = "bridge_evening" } },
        { 74, "CrystalBridgeNight",       "crystal_bridge_night",    roads::BRIDGE,         crystalBridge(0, "fg_4.png"), { .atlas = "bridge_night" } },
        { 75, "CrystalBridgeNeon",        "crystal_bridge_neon",     roads::BRIDGE,         crystalBridge(0, "fg_3.png"), { .atlas = "bridge_neon" } },
        { 76, "CrystalRuinsDay",          "crystal_ruins_day",       roads::RUINS,          RUINS, { .atlas = "ruins_day" } },
        { 77, "CrystalRuinsEvening",      "crystal_ruins_evening",   roads::RUINS,          RUINS, { .atlas = "ruins_evening" } },
        { 78, "CrystalRuinsMorning",      "crystal_ruins_morning",   roads::RUINS,          RUINS, { .atlas = "ruins_morning" } },
        { 79, "Crystal",                  "crystal",                 roads::LOST,           CRYSTAL, { .atlas = "chapter_six_01" } },
        { 80, "CrystalRuinsCollapse",     "crystal_ruins_collapse",  roads::RUINS,          RUINS, { .atlas = "ruins_collapse" } },
        { 81, "CrystalFactoryNight",      "crystal_factory_night",   roads::FACTORY,        CRYSTAL_FACTORY },
        { 82, "CrystalDistant",           "crystal_distant",         roads::LOST,           CRYSTAL_DISTANT },
        { 83, "CrystalMiddle",            "crystal_middle",          RoadOf{ 82 },          CRYSTAL_MIDDLE },
        { 84, "CrystalClose",             "crystal_close",           RoadOf{ 82 },          CRYSTAL_CLOSE },
        { 85, "Clocktower",               "clocktower",              roads::CLOCKTOWER,     CLOCKTOWER },
        { 86, "MountainMorning",          "mountain_morning",        roads::SCHOOL,         SCHOOL },
        { 87, "MountainNight",            "mountain_night",          roads::SCHOOL,         SCHOOL },
        { 88, "MountainTwilight",         "mountain_twilight",       roads::SCHOOL,         SCHOOL },
        { 89, "SchoolMorning",            "school_morning",          roads::SCHOOL,         SCHOOL },
        { 90, "SchoolNight",              "school_night",            roads::SCHOOL,         SCHOOL },
        { 91, "SchoolTwilight",           "school_twilight",         roads::SCHOOL,         SCHOOL },
    };
    // clang-format on
    const Row* row = std::ranges::find(ROWS, stageId, &Row::id);
    return row == std::end(ROWS) ? nullptr : row;
}

RoadStyle roadOf(const Row& row)
{
    const std::string& atlas = row.oddities.atlas.empty() ? row.folder : row.oddities.atlas;
    RoadStyle road = std::get<RoadStyle>(row.road);
    road.atlas = "bike/steps/" + row.folder + "/" + atlas + ".plist";
    road.prefix = row.oddities.hasBareFrames ? "" : atlas + "_";
    return road;
}

Scenery inFolderOf(const Row& row, Scenery scenery)
{
    scenery.folder = "bike/bg/" + row.folder + "/";
    return scenery;
}

}

std::optional<StageLook> findPlace(int stageId)
{
    const Row* row = findRow(stageId);
    if (!row)
        return std::nullopt;

    const auto* borrowed = std::get_if<RoadOf>(&row->road);
    const Row& roadRow = borrowed ? *findRow(borrowed->stageId) : *row;
    StageLook stage{ roadRow.name, row->name, roadOf(roadRow), inFolderOf(*row, row->background) };
    if (row->oddities.subLayer)
        stage.subLayer = inFolderOf(*row, *row->oddities.subLayer);
    return stage;
}

}

/*
 * Describes the worlds of the story in one constant table and answers questions about them from
 * it. The particle systems stand in a second table, joined to the first by scenario id, so a world
 * can have several or none. Whether a world is released or open isn't stored: it is worked out at
 * each call from the scenario's row, the schedules, the cleared quests and the opening. The static
 * methods that add files run through the whole tables, while the others work for the one world
 * they are called on.
 */
#include "game/screens/quest/world/Worlds.h"

#include "engine/particles/ParticleSystem.h"
#include "engine/scene/View.h"
#include "game/assets/assetPath.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/title/OpeningManager.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/quests/QuestBook.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {

using Background = Resources::Background;
using Music = Resources::Music;
using Particle = Resources::Particle;

constexpr char LOST_WORLD_PICTURE[] = "ui/home/world/world_ushinawareta.png";
constexpr char FAR_SHORE_SCHEDULE[] = "550002";

// The order of the rows is the order in which all() offers the worlds. A field left out keeps its
// default, and that has a meaning: no music selects the shared track, and no chapterBackground
// makes hasChapters() false.
constexpr World WORLDS[] = {
    { .scenarioId = ScenarioMaster::VELMORIA_PLEX,
        .titleTags = { 12, 13 },
        .panorama = Background::Label1IphoneX,
        .music = Music::Loss,
        .chapterBackground = "ui/home/world/bg/QuestMap_1st_chapter.jpg.plist",
        .laterChapterBackground = "ui/home/world/bg/QuestMap_1st_chapter2.jpg.plist",
        .bannerMark = 7 },
    { .scenarioId = ScenarioMaster::ZAVAVEVIRODO_RAROR,
        .titleTags = { 10, 11 },
        .panorama = Background::Label2IphoneX,
        .music = Music::WorldMemory,
        .chapterBackground = LOST_WORLD_PICTURE,
        .bannerMark = 8 },
    { .scenarioId = ScenarioMaster::VELMORIA_PLEX_2,
        .titleTags = { 7, 9 },
        .panorama = Background::Label3IphoneX,
        .music = Music::WithSecondTitle,
        .chapterBackground = "ui/home/world/bg/QuestMap_2nd_chapter.jpg.plist",
        .bannerMark = 9 },
    { .scenarioId = ScenarioMaster::RUZOR_UZ_EDOZO,
        .titleTags = { 3, 8 },
        .panorama = Background::Label5IphoneX,
        .chapterBackground = "ui/home/world/bg/QuestMap_zero_chapter.jpg.plist",
        .bannerMark = 15 },
    { .scenarioId = ScenarioMaster::SIDE_STORY,
        .titleTags = { 5, 6 },
        .panorama = Background::Label4IphoneX,
        .music = Music::Stage01B },
};

// Where a system hangs, as a share of the screen and then in points. Those in the corner are turned to fly inwards.
struct Air {
    // Must equal the scenarioId of a row in WORLDS, or the system is never added.
    const char* scenarioId;
    Particle system;
    Point share;
    // In points, added to both x and y after the share has been applied.
    float beyond;
    bool isTurned;
    bool shines;
};

constexpr Air AIRS[] = {
    { ScenarioMaster::VELMORIA_PLEX, Particle::HomeParticle00, { 1, 1 }, 0, true, true },
    { ScenarioMaster::VELMORIA_PLEX, Particle::HomeParticle01, { 1, 1 }, 0, true, true },
    { ScenarioMaster::VELMORIA_PLEX_2, Particle::Glitter, { 0.5f, 0.5f }, 0, false, false },
    { ScenarioMaster::VELMORIA_PLEX_2, Particle::Piece1, { 1, 1 }, 100, true, false },
    { ScenarioMaster::VELMORIA_PLEX_2, Particle::Piece2, { 1, 1 }, 100, true, false },
};

}

std::span<const World> World::all()
{
    return WORLDS;
}

const World* World::find(std::string_view scenarioId)
{
    // The projection compares each row's id with the argument as text, so the caller's string
    // needn't be the table's own pointer. The result points into the constant table and stays
    // valid.
    const auto* found = std::ranges::find(WORLDS, scenarioId, &World::scenarioId);
    return found == std::end(WORLDS) ? nullptr : found;
}

bool World::isReleased() const
{
    const auto scenario = ScenarioMaster::get(scenarioId);
    if (!scenario)
        return true;
    const std::string quest = scenario->getReleaseConditionQuestId();
    // Both conditions must hold. An empty quest id means that no quest is asked for, so it must be
    // tested before the look into QuestBook.
    return Schedule::isOpenOrUnset(scenario->getScheduleId()) && (quest.empty() || QuestBook::isCleared(quest));
}

bool World::isOpen() const
{
    // Only this one world depends on the extra schedule; for the others the first comparison
    // already gives true. The string_view makes it a comparison of text, not of addresses.
    return scenarioId != std::string_view(ScenarioMaster::RUZOR_UZ_EDOZO) || Schedule::canPlay(FAR_SHORE_SCHEDULE);
}

bool World::beginsWithOpening() const
{
    // True for this one world, and only until OpeningManager reports the end of the opening.
    return scenarioId == std::string_view(ScenarioMaster::VELMORIA_PLEX_2) && !OpeningManager::getInstance()->isEnd();
}

std::string World::getMusicPath() const
{
    return music ? Resources::getPath(*music) : MusicMaster::get(MainStoryManager::MusicMasterIdZero)->getPath();
}

void World::playMusic(const AssetToken& token) const
{
    const std::string file = assetPath(token, getMusicPath());
    // An empty path means there is no file to play, so the default music takes over.
    if (file.empty())
        return BgmEngine::getInstance()->playDefaultBGM(true);
    if (music)
        return BgmEngine::getInstance()->playQuickly(file);

    // Reached only by a world without its own track. getMusicPath() took the file from this same
    // row, so the start and loop frames belong to that file.
    const auto row = MusicMaster::get(MainStoryManager::MusicMasterIdZero);
    BgmEngine::getInstance()->playQuickly(file, row->getStartFrame(), row->getLoopStartFrame(), row->getLoopEndFrame());
}

void World::addMusicFiles(AssetNames& files)
{
    for (const World& world : WORLDS)
        files.insert(world.getMusicPath());
}

void World::addParticles(Node& scene, const AssetToken& token, int zOrder, int tag) const
{
    for (const Air& air : AIRS) {
        if (air.scenarioId != std::string_view(scenarioId))
            continue;
        auto emitter = ParticleSystem::create(assetPath(token, air.system));
        // A system that can't be created is left out, and the world's other systems are still
        // added.
        if (!emitter)
            continue;
        // On a screen of 640 by 1136, a share of 0.5 puts the system in the middle, at (320, 568).
        // A share of 1 with 100 beyond gives (740, 1236), outside the top right corner, so its
        // source is out of sight.
        emitter->setPosition(
            { visibleSize().width * air.share.x + air.beyond, visibleSize().height * air.share.y + air.beyond });
        // A scale of -1 mirrors both axes, which amounts to half a turn at full size.
        if (air.isTurned)
            emitter->setScale(-1);
        if (air.shines)
            emitter->setBlend(Blend::ADDITIVE);
        // The systems of a world all get the same tag, so whoever removes them by tag has to
        // expect more than one.
        scene.addChild(emitter, zOrder, tag);
    }
}

void World::addParticleFiles(AssetNames& files)
{
    for (const Air& air : AIRS)
        files.insert(Resources::getPath(air.system));
}

}

/*
 * Picks the music of a raid screen. Listing its file and playing it both go through findMusic, so
 * they agree, and both do nothing when it finds none.
 */
#include "game/screens/raid/shared/raidMusic.h"

#include "game/master/music/MusicMaster.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/userdata/raids/RaidDataObject.h"

namespace korvan {

namespace {

constexpr float FADE_SECONDS = 0.5f;

std::shared_ptr<MusicMaster> findMusic(const RaidEventMaster* event)
{
    // An event without an id of its own ends up like a null one.
    const std::string ofEvent = event ? event->getMusicMasterId() : "";
    return getNamed<MusicMaster>(ofEvent.empty() ? RaidDataObject::MusicMasterId : ofEvent);
}

}

void addRaidMusic(AssetNames& files, const RaidEventMaster* event)
{
    if (const auto music = findMusic(event))
        files.insert(music->getPath());
}

void playRaidMusic(const AssetToken& token, const RaidEventMaster* event)
{
    if (const auto music = findMusic(event))
        BgmEngine::getInstance()->play(token, music, 1, FADE_SECONDS);
}

}

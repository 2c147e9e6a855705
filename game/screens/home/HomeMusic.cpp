/*
 * Picks the home's music, stores its id in the settings and plays it from there. An option that
 * forces itself in goes before the stored choice, and that goes before the default. choose also
 * notes when the picked option's schedule ends, which isScheduleOver compares with the clock; play
 * reads the settings alone.
 */
#include "game/screens/home/HomeMusic.h"

#include "game/base/Resources.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/music/MusicOptionMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>

namespace korvan {

namespace {

using Option = HomeMusic::Option;

// An uncleared opening quest holds the option back. After that it needs a priority above 0, and
// must be unchangeable or not yet marked as played.
bool forcesItselfIn(const Option& option)
{
    const std::string quest = option->getOpenQuestMasterId();
    if (!quest.empty() && !UserData::getInstance()->isQuestCleared(quest))
        return false;
    return option->getForcePriority() > 0
        && (option->getIsUnchangeable() || !UserSettings::getIsPlayMusic(option->getId()));
}

// The list is sorted by falling priority, so the first match is the strongest. With 5, 3 and 0,
// where 5 is changeable and already played, 3 wins if it is unplayed and its quest allows it.
Option findForced(long time)
{
    const auto options = HomeMusic::getForceSortedMusic(time);
    const auto forced = std::ranges::find_if(options, forcesItselfIn);
    return forced == options.end() ? nullptr : *forced;
}

Option getOwnChoiceOrDefault(long time)
{
    Option own = HomeMusic::getChosen();
    if (own && Schedule::canPlay(own->getScheduleIds(), time))
        return own;
    return MusicOptionMaster::get(UserSettings::DEFAULT_MUSIC_OPTION_MASTER_ID);
}

// A closing time of 0 means no end, so an option with no other open schedule stays at NEVER.
long getScheduleEnd(const MusicOptionMaster& option, long time)
{
    long end = Time::NEVER;
    for (const std::string& id : option.getScheduleIds()) {
        if (const Schedule schedule(id); schedule.canPlay(time) && schedule.getCloseAt() != 0)
            end = schedule.getCloseAt();
    }
    return end;
}

}

void HomeMusic::getRequiredAssets(AssetNames& files)
{
    using enum Resources::Music;
    for (Resources::Music music : { MenuOrigin, WithSecondTitle, Loss, WorldMemory })
        files.insert(Resources::getPath(music));
}

void HomeMusic::getRequiredContentAssets(AssetNames& files)
{
    for (const Option& option : MusicOptionMaster::getCurrentAndFuture())
        MusicMaster::get(option->getMusicMasterId())->getRequiredAssets(files);
}

void HomeMusic::getChosenMusicAssets(AssetNames& files)
{
    if (const Option option = getChosen())
        MusicMaster::get(option->getMusicMasterId())->getRequiredAssets(files);
}

std::vector<Option> HomeMusic::getForceSortedMusic(long time)
{
    auto options = MusicOptionMaster::getCurrent(time);
    // Stable, so options of equal priority keep the order of the master.
    std::ranges::stable_sort(options, std::greater(), &MusicOptionMaster::getForcePriority);
    return options;
}

void HomeMusic::choose()
{
    const long now = Time::now();
    Option chosen = findForced(now);
    // This mark keeps a changeable option from forcing itself in again, so the player may then
    // choose another.
    if (chosen)
        UserSettings::setIsPlayMusic(chosen->getId(), true);
    else
        chosen = getOwnChoiceOrDefault(now);

    const std::string id = chosen ? chosen->getId() : UserSettings::DEFAULT_MUSIC_OPTION_MASTER_ID;
    if (id != UserSettings::getMusicOptionMasterId())
        UserSettings::setMusicOptionMasterId(id);
    scheduleEndTime = chosen ? getScheduleEnd(*chosen, now) : Time::NEVER;
}

Option HomeMusic::getChosen()
{
    return MusicOptionMaster::get(UserSettings::getMusicOptionMasterId());
}

void HomeMusic::play(const AssetToken& token, bool fade)
{
    if (const Option option = getChosen()) {
        const auto music = MusicMaster::get(option->getMusicMasterId());
        BgmEngine::getInstance()->play(token, music, 1, fade ? BgmEngine::USUAL_FADE_OUT : 0);
    }
}

}

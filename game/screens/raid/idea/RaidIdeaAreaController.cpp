/*
 * Ties the places of the map to raid events, and tells which raids are running, revealed or
 * already entered. The areas are loaded from the settings when the master data changes, and
 * updateIdeaAreaMap brings them in line with the schedule. From then on an area's event master is
 * the sign that its raid runs. The static queries about areas update first; getTransitionLabel and
 * isRevealed judge by what the last update left.
 */
#include "game/screens/raid/RaidIdeaAreaController.h"

#include "game/master/raids/RaidEventMaster.h"
#include "game/master/raids/story/RaidStoryChapterMaster.h"
#include "game/screens/raid/story/mainChapter.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/player/OfPlayer.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/raids/RaidBattleCount.h"
#include "game/userdata/raids/RaidDataObject.h"
#include "game/userdata/raids/RaidStoryBook.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>
#include <fmt/format.h>

namespace korvan {

namespace {

using Controller = RaidIdeaAreaController;

// Searched in both directions, by getArea and getEventMasterId, so a place or an event may stand
// here only once.
constexpr std::pair<Controller::AREA, const char*> EVENTS[] = {
    { Controller::AREA_1, RaidDataObject::FIRST_EVENT_MASTER_ID },
    { Controller::AREA_2, "10002" },
    { Controller::AREA_3, "10003" },
    { Controller::AREA_4, "10004" },
};

}

Controller* RaidIdeaAreaController::get()
{
    static OfPlayer<Controller> controller;
    // New master data replaces the areas. One that a caller still holds lives on, but is no longer
    // updated.
    if (controller->generation != MasterGeneration::current())
        controller->init();
    return &*controller;
}

void RaidIdeaAreaController::init()
{
    generation = MasterGeneration::current();
    areas.clear();
    for (const auto& [place, eventId] : EVENTS) {
        if (!RaidEventMaster::get(eventId))
            continue;
        areas[eventId] = UserSettings::getRaidIdeaArea(eventId);
        areas[eventId]->setArea(place);
    }
}

bool RaidIdeaAreaController::updateIdeaAreaMap()
{
    bool doesOneRun = false;
    for (const auto& [eventId, area] : areas) {
        const auto event = RaidEventMaster::get(eventId);
        if (!event)
            continue;
        const bool isRunning = Schedule::canPlay(event->getScheduleId());
        // The reset has to come before setEventMaster, as it clears the master. A changed schedule
        // id means another run of the event, so the old marks go. With the same id, a closed raid
        // is reset only while it still has a master or the played mark.
        if (event->getScheduleId() != area->getScheduleId()
            || (!isRunning && (area->getEventMaster() || area->getIsPlayed())))
            area->reset();
        if (isRunning)
            area->setEventMaster(event);
        doesOneRun |= isRunning;
    }
    return doesOneRun;
}

void RaidIdeaAreaController::resetIdeaAreaMap()
{
    // The stored marks go first, because init reads the areas back from the settings.
    for (const auto& [eventId, area] : areas)
        UserSettings::resetRaidIdeaArea(eventId);
    init();
}

std::string RaidIdeaAreaController::getTransitionLabel() const
{
    // The running raid with the highest event id gives the label. If it is the only one and has
    // appeared, the label ends in "_onlyidle"; if two run and it hasn't appeared, in "_build".
    const RaidIdeaArea* latest = nullptr;
    int count = 0;
    for (const auto& [eventId, area] : areas) {
        if (!area->getEventMaster())
            continue;
        ++count;
        if (!latest || area->getEventId() > latest->getEventId())
            latest = area.get();
    }
    if (!latest)
        return "";
    return fmt::format(
        "_area{}_{}{}", latest->getArea(), count == 1 ? "only" : "", latest->getIsAppeared() ? "idle" : "build");
}

bool RaidIdeaAreaController::hasArea()
{
    get()->updateIdeaAreaMap();
    return std::ranges::any_of(get()->areas, [](const auto& entry) { return isRevealed(*entry.second); });
}

bool RaidIdeaAreaController::hasNewArea()
{
    get()->updateIdeaAreaMap();
    return std::ranges::any_of(
        get()->areas, [](const auto& entry) { return !entry.second->getIsPlayed() && isRevealed(*entry.second); });
}

bool RaidIdeaAreaController::isRevealedBy(const std::string& storyMasterId)
{
    get()->updateIdeaAreaMap();
    return std::ranges::any_of(get()->areas, [&](const auto& entry) {
        const RaidIdeaArea& area = *entry.second;
        // isRevealed is false without an event master, so it has to be asked before the master is
        // used.
        return !area.getIsPlayed() && isRevealed(area)
            && area.getEventMaster()->getRequiredRaidStoryMasterId() == storyMasterId;
    });
}

// A raid that requires no story is revealed as soon as it runs; another also needs its story in
// the player's book.
bool RaidIdeaAreaController::isRevealed(const RaidIdeaArea& area)
{
    const auto& event = area.getEventMaster();
    return event
        && (event->getRequiredRaidStoryMasterId().empty() || RaidStoryBook::get(event->getRequiredRaidStoryMasterId()));
}

Controller::AREA RaidIdeaAreaController::getArea(const std::string& eventMasterId)
{
    // The comparison is between a std::string and a C string, so it goes by the text and not by
    // the address.
    const auto* found = std::ranges::find(EVENTS, eventMasterId, &std::pair<AREA, const char*>::second);
    return found == std::end(EVENTS) ? NO_AREA : found->first;
}

std::string RaidIdeaAreaController::getEventMasterId(int area)
{
    const auto* found = std::ranges::find(EVENTS, area, &std::pair<AREA, const char*>::first);
    return found == std::end(EVENTS) ? "" : found->second;
}

bool RaidIdeaAreaController::shouldStartTutorialStory()
{
    const auto battles = RaidBattleCount::get(getEventMasterId(AREA_1));
    const auto chapter = RaidStoryChapterMaster::get(MAIN_CHAPTER);
    // A missing battle count or chapter counts as not yet reached.
    return battles && battles->getCount() >= 1 && chapter && chapter->isOpen()
        && !UserSettings::getFinishedRaidTutorialPage(RaidTutorialPage::STORY_TOWER);
}

bool RaidIdeaAreaController::shouldStartTutorialEmpress()
{
    const auto book = QuestBook::get(RaidDataObject::getTutorialQuestMasterId());
    // Without a record the quest counts as not played.
    return !book || book->getStatus() == QuestBook::STATUS_NOT_PLAYED;
}

bool RaidIdeaAreaController::isLessonDueIn(const std::string& eventMasterId)
{
    const auto event = RaidEventMaster::get(eventMasterId);
    return eventMasterId == RaidDataObject::FIRST_EVENT_MASTER_ID && event && Schedule::canPlay(event->getScheduleId())
        && shouldStartTutorialEmpress();
}

}

/*
 * Tells whether the home has an unseen gacha or an unread special section, by holding what is on
 * offer now against what the settings remember as read. The gacha check only reads, while the
 * special quest check also rewrites the stored map so that it lists just the sections that still
 * have something to offer.
 */
#include "game/screens/home/hub/contents/NewMarks.h"

#include "game/master/gacha/GachaUtil.h"
#include "game/master/story/SectionMaster.h"
#include "game/screens/quest/SpecialSectionMenuLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>

namespace korvan {

namespace {

bool isLimitedOrUnplayed(const std::shared_ptr<QuestMaster>& quest)
{
    auto book = QuestBook::get(quest->getID());
    // A quest with a limit counts even after it was played.
    return quest->getQuestLimitMaster() || !book || book->getStatus() == QuestBook::STATUS_NOT_PLAYED;
}

bool hasSomethingToOffer(const SectionMaster& section)
{
    if (!Schedule::canPlay(section.getScheduleIds()))
        return false;
    return section.getRanking() || (UserData::getInstance()->isDeathPartyUnlocked() && section.getDeathPartyMaster())
        || std::ranges::any_of(section.getQuests(), isLimitedOrUnplayed);
}

}

bool hasUnseenGacha()
{
    const UserSettings::Ids seen = UserSettings::getReadGachaIds();
    return std::ranges::any_of(GachaUtil::getSortedGachaList("", Time::now()),
        [&](const auto& gacha) { return std::ranges::find(seen, gacha->getID()) == seen.end(); });
}

bool updateSpecialQuestNew()
{
    // While the feature is locked the stored marks stay as they are.
    if (!UserData::getInstance()->isSupporterAndSpecialQuestUnlocked())
        return false;

    const std::map<std::string, bool> stored = UserSettings::getReadSpecialQuestMap();
    std::map<std::string, bool> marks;
    // With A read and B unread in store, and A and C on offer now, the marks become A read and C
    // unread: B is dropped, C counts as new and the answer is true.
    for (const auto& section : SpecialSectionMenuLayer::getAvailableSections())
        if (hasSomethingToOffer(*section))
            marks[section->getID()] = stored.contains(section->getID()) && stored.at(section->getID());

    if (marks != stored)
        UserSettings::replaceReadSpecialQuestMap(marks);
    return std::ranges::any_of(marks, [](const auto& mark) { return !mark.second; });
}

}

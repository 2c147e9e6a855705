/*
 * Leads from a chosen raid to the supporter screen or straight to the confirmation of its quest.
 * init gathers the quest, its place and the raid into choice, which the later screens receive. The
 * returns handled here end in comeBack, which tells the opener and removes the layer. The opener
 * therefore has to set its callback and add the layer before it calls showSupporter.
 */
#include "game/screens/raid/boss/RaidDeckLayer.h"

#include "game/app/openScreen.h"
#include "game/assets/AssetPreloader.h"
#include "game/base/callIfSet.h"
#include "game/flow/SceneManager.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/master/story/ChapterMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/screens/quest/QuestConfirmLayer.h"
#include "game/screens/quest/QuestSupporterRequestManager.h"
#include "game/screens/raid/boss/RaidSupporterLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

template <class Master>
std::shared_ptr<Master> firstOf(const std::vector<std::shared_ptr<Master>>& list)
{
    return list.empty() ? nullptr : list.front();
}

// The first section of the raids' scenario.
QuestPlace findPlace()
{
    // Each step gives null if the one before found nothing, so a test of the section covers all
    // three.
    QuestPlace place{ ScenarioMaster::get(ScenarioMaster::RAID_BATTLE) };
    place.chapter = place.scenario ? firstOf(place.scenario->getChapters()) : nullptr;
    place.section = place.chapter ? firstOf(place.chapter->getSections()) : nullptr;
    return place;
}

}

void RaidDeckLayer::getRequiredAssets(AssetNames& files)
{
    RaidSupporterLayer::getRequiredAssets(files);
}

bool RaidDeckLayer::init(const AssetToken& granted, const RaidChoice& raid)
{
    token = granted;
    // raid.enemy must not be null. A missing quest doesn't fail here; showSupporter finds out and
    // comes back.
    choice = { findPlace(), QuestMaster::get(raid.enemy->getQuestId()) };
    choice.raid = raid;
    // Keeps the price as it stands when the road begins.
    choice.raid->seenPrice = raid.getPrice();
    choice.stamina = choice.quest ? choice.quest->getFbsQuest().stamina() : 0;
    return true;
}

void RaidDeckLayer::showSupporter()
{
    if (!choice.section || !choice.quest)
        return comeBack(false);
    AssetPreloader::preloadUpcomingQuest(choice.quest->getID());
    QuestSupporterRequestManager::getInstance()->waitForRefresh(whileAlive(this, [this] {
        UserSettings::refreshLastSupportedAt();
        chooseSupporter();
    }));
}

// Also for a quest that can be ridden together: a room doesn't know the raid.
void RaidDeckLayer::chooseSupporter()
{
    const Asker asker{ this, [this] { comeBack(false); } };
    // Generic, because the confirmation and the supporter screen both report through it, each with
    // its own type.
    const auto onClosed = whileAlive(this, [this](const auto& closed) { comeBack(closed.getIsExpiredBattleAt()); });
    if (choice.quest->getFbsQuest().is_supporter_disabled()
        || !UserData::getInstance()->isSupporterAndSpecialQuestUnlocked())
        return QuestConfirmLayer::open(asker, choice, onClosed);

    openScreen(asker, filesOf<RaidSupporterLayer>(), [=, this](const AssetToken& granted) {
        const auto show = [=, this] {
            const auto screen = RaidSupporterLayer::create(granted, choice);
            // The screen owns this callback, so it refers to itself by plain pointer.
            screen->setOnDismissedCallback([onClosed, closed = screen.get()] { onClosed(*closed); });
            screen->setOnAndroidBackKeyCallback([closed = screen.get()] { closed->dismiss(); });
            screen->show();
        };
        SceneManager::getInstance()->checkRentalUnitData(
            whileAlive(this, show), whileAlive(this, [this] { comeBack(false); }));
    });
}

void RaidDeckLayer::comeBack(bool hasBattleEnded)
{
    // Set first, as the opener reads it in the callback. That callback may drop the layer's last
    // owner, so self keeps it alive until it is removed.
    isExpiredBattleAt = hasBattleEnded;
    const engine::Ref<RaidDeckLayer> self(this);
    callIfSet(onDismissedCallback);
    removeFromParent();
}

}

/*
 * Requests files before a screen needs them, so that the screen's own request finds them on the
 * device. A table of builders says which names belong to a set; the basic preload queues the sets
 * that are unlocked and walks that queue, each successful request starting the next, while the
 * other entry points make a single request. All of them end in preload(), which evens out the two
 * ways in which the asset system answers. The builders are state shared by the whole file, and a
 * set whose builder is registered after its turn has been requested empty.
 */
#include "game/assets/AssetPreloader.h"

#include "engine/dispatch/Queue.h"
#include "game/Openers.h"
#include "game/assets/AutoAsset.h"
#include "game/master/owned/Unit2.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/master/tutorial/TutorialSequenceMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/platform/host/BackgroundTask.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/friends/Supporter.h"
#include "game/userdata/friends/rentalSlots.h"

#include <deque>
#include <map>

namespace korvan {

using autoasset::AutoAsset;
using autoasset::Dispatcher;
using enum AssetPreloader::FileSet;

namespace {

struct Step {
    AssetPreloader::FileSet set;
    // Null for a set that needs no unlocking. The check is made once, as the chain is filled, so a
    // feature unlocked later waits for the next basic preload.
    bool (UserData::*isUnlocked)() const = nullptr;
};

// Row order is request order, and a failure ends the walk, so the sets further down are the ones
// that go without.
constexpr Step BASIC_PRELOAD[] = {
    { HOME },
    { TUTORIAL_NOVELS },
    { CHAPTERS },
    { DECKS },
    { DECK_EDITOR },
    { UNIT_SELLING },
    { UNIT_BOX },
    { ARTIFACT_SELLING },
    { ARTIFACT_BOX },
    { GARAGE },
    { BATTLE_RESULTS },
    { GACHA_TOP },
    { ENHANCEMENT, &UserData::isEnhanceUnlocked },
    { EVOLUTION, &UserData::isEvolveUnlocked },
    { ABILITY, &UserData::isAbilityUnlocked },
    { MULTI_EVOLUTION, &UserData::isMultiEvolveUnlocked },
    { HOME_UNIT_SELECTION },
    { SUPPORTERS, &UserData::isSupporterAndSpecialQuestUnlocked },
    { QUEST_MENUS_AND_RANKINGS, &UserData::isSupporterAndSpecialQuestUnlocked },
    { RAIDS, &UserData::isRaidQuestUnlocked },
    { SPECIAL_QUESTS, &UserData::isSupporterAndSpecialQuestUnlocked },
    { INVASION_QUESTS, &UserData::isSupporterAndSpecialQuestUnlocked },
    { WORLDS },
};

// Takes the novels of every step in the player's sequence, whichever step the player has reached.
// Novels that share files add them once, since the names form a set.
void addTutorialNovels(AssetNames& files)
{
    const auto sequence = TutorialSequenceMaster::get(UserData::getInstance()->getTutorialSequenceId());
    for (const auto& step : sequence->getContents()) {
        for (const std::string& novelId : TutorialContentMaster::get(step->getContentID())->getNovelMasterIds())
            openers::addNovelAssets(files, novelId);
    }
}

void addUnitsOfAllDecks(AssetNames& files)
{
    const auto decks = UserData::getInstance()->getDeckBox();
    // An empty set counts as a request that succeeded, so the chain goes on to the next one.
    if (!decks)
        return;

    for (const std::string& unitId : decks->getUnitIds()) {
        if (const auto unit = Unit2::get(unitId))
            unit->getUnitMaster()->getRequiredAssets(files);
    }
}

// The leader is taken whatever `slots` holds: an empty list gives one unit, the six slots of a
// stranger up to seven.
void addUnitsOfLender(AssetNames& files, const UnitLender& lender, std::initializer_list<RentalUnitType> slots)
{
    std::vector<std::shared_ptr<Unit2>> units = { lender.getLeaderUnit() };
    for (RentalUnitType slot : slots)
        units.push_back(lender.getRentalUnit(slot));
    for (const auto& unit : units) {
        // A slot without a unit and a unit without a master are both passed over.
        if (const auto kind = unit ? unit->getUnitMaster() : nullptr)
            kind->getRequiredAssets(files);
    }
}

// The lists of friends and lenders wait for these.
void addLentFaces(AssetNames& files, const UnitLender& lender)
{
    for (const RentalUnitType slot : RENTAL_SLOTS) {
        if (const auto unit = lender.getRentalUnit(slot); unit && unit->getUnitMaster())
            files.insert(unit->getUnitMaster()->getFrameImagePath());
    }
}

void addUnitsOfAllLenders(AssetNames& files)
{
    using enum RentalUnitType;
    for (const auto& friendly : UserData::getInstance()->getFriendBox()) {
        // A friend's leader is fetched in full, the lent units by their frame image alone;
        // strangers have all of theirs fetched in full.
        addUnitsOfLender(files, *friendly, {});
        addLentFaces(files, *friendly);
    }
    for (const auto& stranger : UserData::getInstance()->getSupporterBox())
        addUnitsOfLender(files, *stranger, { FIRE, WATER, FOREST, LIGHT, DARK, FREE });
}

// These sets depend on the player's data; the others come in through setBuilder(), which can
// replace these as well. It must not be called from another file's static initializer, which may
// run before this map exists.
std::map<AssetPreloader::FileSet, AssetPreloader::Builder> builders = {
    { TUTORIAL_NOVELS, addTutorialNovels },
    { DECKS, addUnitsOfAllDecks },
    { SUPPORTERS, addUnitsOfAllLenders },
};
AssetPreloader::QuestBuilder questBuilder;

// What a basic preload has yet to request. Between two requests it lives in the completion of the first.
struct Chain {
    // Runs when the last closure lets go of the chain: after the last set, or when a request fails
    // and its completion is dropped.
    ~Chain() { BackgroundTask::endBackgroundTask(task); }

    std::deque<AssetPreloader::FileSet> sets;
    unsigned long task = BackgroundTask::startBackgroundTask();
};

// Unlike the asset system, this calls back also when there was nothing to download.
void preload(const AssetNames& files, Dispatcher::Priority priority, const AssetPreloader::Completion& onDone)
{
    // A returned token means that nothing had to be downloaded and that `onDone` wasn't called, so
    // it is called here, before preload() returns. When storage is short, neither side calls it,
    // and a chain held by it ends there.
    if (AutoAsset::getInstance()->requestAssets(files, priority, nullptr, {}, onDone) && onDone)
        onDone(true, nullptr);
}

// A set is built when its turn comes, and asked for in the frame after, since a full box of units makes some of them
// costly. Even the first waits for the next frame: the start asks for them in its longest.
void continueChain(const std::shared_ptr<Chain>& chain)
{
    if (chain->sets.empty())
        return;

    engine::engineQueue().async([chain] {
        const AssetPreloader::FileSet set = chain->sets.front();
        chain->sets.pop_front();
        const auto priority = set == HOME ? Dispatcher::PRIORITY_UPCOMING : Dispatcher::PRIORITY_PRELOAD;
        // The capture builds the file list now, in this turn of the queue; the body, which makes
        // the request, runs in a later one.
        engine::engineQueue().async([chain, priority, files = AssetPreloader::getFiles(set)] {
            preload(files, priority, [chain](bool success, const AssetToken&) {
                if (success)
                    continueChain(chain);
            });
        });
    });
}

}

void AssetPreloader::setBuilder(FileSet set, Builder builder)
{
    builders[set] = std::move(builder);
}

void AssetPreloader::setQuestBuilder(QuestBuilder builder)
{
    questBuilder = std::move(builder);
}

AssetNames AssetPreloader::getFiles(FileSet set)
{
    AssetNames files;
    // Indexing adds an empty builder for an unknown set, which tests false and leaves the result
    // empty.
    if (const Builder& build = builders[set])
        build(files);
    return files;
}

void AssetPreloader::executeBasicPreload()
{
    const auto chain = std::make_shared<Chain>();
    for (const Step& step : BASIC_PRELOAD) {
        // The null test must come first, since calling through a null member pointer is undefined.
        if (!step.isUnlocked || (UserData::getInstance()->*step.isUnlocked)())
            chain->sets.push_back(step.set);
    }
    continueChain(chain);
}

void AssetPreloader::executeDecksPreload(const Completion& onDone)
{
    preload(getDecksFiles(), Dispatcher::PRIORITY_PRELOAD, onDone);
}

void AssetPreloader::executeSupportersPreload(const Completion& onDone)
{
    const bool isUnlocked = UserData::getInstance()->isSupporterAndSpecialQuestUnlocked();
    // While the feature is locked, the empty request still reports success to `onDone`, before
    // this call returns.
    preload(isUnlocked ? getSupportersFiles() : AssetNames(), Dispatcher::PRIORITY_PRELOAD, onDone);
}

void AssetPreloader::preloadUpcoming(const AssetNames& files)
{
    preload(files, Dispatcher::PRIORITY_UPCOMING, {});
}

void AssetPreloader::preloadUpcomingQuest(const std::string& questId)
{
    AssetNames files;
    // Without a quest builder the request is empty and downloads nothing.
    if (questBuilder)
        questBuilder(files, questId);
    preloadUpcoming(files);
}

}

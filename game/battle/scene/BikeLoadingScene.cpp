/*
 * Leads from a chosen quest or a saved run to the BikeScene. Once its transition is over, the
 * scene joins a raid's room if asked to, sets up or restores the battle state, and has the needed
 * files prepared. The token granted for them then serves the loading layer, the sounds, the
 * decoding and at last the battle. When all is loaded, either the preload callback is called or
 * the battle starts. Each step begins in the callback of the one before, and a failed setup or a
 * missing stage ends in abandonRun.
 */
#include "game/battle/scene/BikeLoadingScene.h"

#include "engine/particles/ParticleSystem.h"
#include "game/app/freeUnusedPictures.h"
#include "game/app/loading/AsyncResourceLoader.h"
#include "game/app/loading/RichLoadingLayer.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/assets/TokenInstance.h"
#include "game/assets/assetPath.h"
#include "game/battle/rules/BattleScript.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/scene/BikeScene.h"
#include "game/battle/scene/end/battleCalls.h"
#include "game/battle/scene/lessons/BattleLesson.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/schema/tips_rows.h"
#include "game/net/telemetry/LoggerManager.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/platform/sound/BikeQuestSoundProxy.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/results/BikeBattleResultLayer.h"
#include "game/screens/shop/GemPurchase.h"
#include "game/screens/story/NovelLayer.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/events/EventPointManager.h"

namespace korvan {

namespace {

using autoasset::AutoAsset;
using autoasset::Dispatcher;
using autoasset::FileType;

// Shared and ranking runs are never saved from here, whatever their script says.
bool canBeResumed(const BikeState& battle)
{
    return !battle.isSharedRun() && !battle.isRanking() && BattleScript::ofRun().isSaved();
}

// Ids without a row are passed over, so the list may be shorter than the quest's, or empty.
std::vector<rows::Tips> tipsOf(const QuestMaster& quest)
{
    std::vector<rows::Tips> tips;
    for (const std::string& id : quest.getTipsMasterIdList()) {
        if (const auto row = rows::Tips::find(id))
            tips.push_back(row);
    }
    return tips;
}

// Stories, tips, the result and the like: they are fetched now, but read only when their time comes.
AssetNames getLaterAssets(const QuestMaster& quest)
{
    AssetNames names;
    BikeLoadingScene::getRequiredNovelAssets(names, quest);
    BikeLoadingScene::getQuestMiscAssets(names);
    RichLoadingLayer::getRequiredAssets(names);
    if (BattleScript::ofRun().canBePaused()) // else it ends by its script
        BikeBattleResultLayer::getRequiredAssets(names);
    for (const rows::Tips& tip : tipsOf(quest)) {
        names.insert(tip.image_path());
    }
    // Expanded, as getEveryAsset compares these names with a list that is expanded too.
    return AssetFileUtils::expandAssetFiles(names);
}

// In the background, and without a token.
void fetchWhatFollows(const BikeQuest& quest)
{
    AssetNames next;
    BikeLoadingScene::getNextQuestAssets(next);
    AutoAsset::getInstance()->requestAssets(next, Dispatcher::PRIORITY_LOADING_LAYER);

    // The next quests are already requested above; a quest without a detail or an epilogue stops
    // here.
    const auto detail = quest.getQuestDifficultyDetail();
    if (!detail || detail->getEpilogueNovelMasterId().empty())
        return;
    AssetNames epilogue;
    NovelLayer::getRequiredContentAssets(epilogue, detail->getEpilogueNovelMasterId());
    AutoAsset::getInstance()->requestAssets(epilogue, Dispatcher::PRIORITY_UPCOMING);
}

}

engine::Ref<BikeLoadingScene> BikeLoadingScene::createWithQuest(
    std::shared_ptr<BikeQuest> quest, bool isTrainingMode, bool isHostQuest, bool connectRoomFirst)
{
    return engine::create<BikeLoadingScene>(std::move(quest), isTrainingMode, isHostQuest, connectRoomFirst);
}

void BikeLoadingScene::resumeSavedRun()
{
    GemPurchase::settleQuietly(); // a lost run may wait for these gems
    // The stack is cut down to its root first, so that replacing the running scene leaves none of
    // the old ones beneath.
    engine::Director::getInstance().popToRootScene();
    // The null quest marks the resumption in init. The training and host flags are not read on
    // that path.
    engine::Director::getInstance().replaceScene(createWithQuest(nullptr, false, false, false));
}

BikeLoadingScene::BikeLoadingScene() = default;
BikeLoadingScene::~BikeLoadingScene() = default;

bool BikeLoadingScene::init(std::shared_ptr<BikeQuest> chosen, bool isTraining, bool isHost, bool connectsFirst)
{
    quest = std::move(chosen);
    // Tests the member, as `chosen` is empty after the move. It must be noted now, because
    // setUpBattleState later fills `quest` for a resumed run too.
    isResumed = !quest;
    isTrainingMode = isTraining;
    isHostQuest = isHost;
    connectRoomFirst = connectsFirst;
    setAndroidBackKeyEnabled(false);
    return SceneBase::init();
}

void BikeLoadingScene::onEnterTransitionDidFinish()
{
    SceneBase::onEnterTransitionDidFinish();
    // The scene may be entered more than once, but the loading must begin only the first time.
    if (std::exchange(hasBegun, true))
        return;

    freeUnusedPictures();
    // A resumed run has no quest yet, hence the null test, and goes straight to startPreload.
    if (connectRoomFirst && quest && quest->isRaid())
        raidEntry.enter(quest, [this] { startPreload(); });
    else
        startPreload();
}

bool BikeLoadingScene::isLostAtTitle() const
{
    return BikeState::getInstance()->load().empty();
}

void BikeLoadingScene::startPreload()
{
    // Has to come first: on a resumed run `quest` is null until this call has restored it.
    if (!setUpBattleState())
        return abandonRun(isResumed ? BrokenRun::UNREADABLE : BrokenRun::NO_PARTY);

    // A script that the quest already has is kept.
    if (!quest->getScript())
        quest->setScript(BattleLesson::createFor(quest->getQuestId()));
    EventPointManager::getInstance()->onQuestStart(quest->getQuestId(), quest->getSectionId());
    LoggerManager::getInstance()->setQuest(quest);
    BikeLoggerManager::getInstance()->setQuest(quest);
    // Saved already here, before the files are fetched, and not left until the battle begins.
    if (auto* battle = BikeState::getInstance(); canBeResumed(*battle))
        battle->save();
    quest->preloadStageMasters();
    prepareAssets();
}

bool BikeLoadingScene::setUpBattleState()
{
    auto* battle = BikeState::getInstance();
    if (!isResumed) {
        // False leads to NO_PARTY in startPreload, as a failed snapshot leads to UNREADABLE.
        const bool hasParty = battle->initializeQuest(quest, isTrainingMode);
        battle->setIsHostQuest(isHostQuest);
        return hasParty;
    }

    if (!battle->loadFromSnapshot())
        return false;
    EventPointManager::getInstance()->resumeData();
    quest = battle->getQuest();
    MainStoryManager::getInstance()->selectPlace(quest->getScenarioId(), quest->getChapterId(), quest->getSectionId());
    return true;
}

// Returns the files for now and for later together, and sets `later` to those that nothing needs
// at once.
AssetNames BikeLoadingScene::getEveryAsset(AssetNames& later)
{
    AssetNames all;
    getRequiredAssets(all);
    all = AssetFileUtils::expandAssetFiles(all);

    later = getLaterAssets(*BikeState::getInstance()->getQuest()->getQuestMaster());
    // The test also does the merging: insert adds a new name to `all`, and fails for one already
    // there, which is then dropped from `later`. With a, b in `all` and b, c in `later`, the
    // result is a, b, c and `later` keeps only c.
    std::erase_if(later, [&](const std::string& name) { return !all.insert(name).second; });
    return all;
}

void BikeLoadingScene::prepareAssets()
{
    AssetNames deferred;
    const AssetNames all = getEveryAsset(deferred);
    // `deferred` is captured by copy, since the callback may run after this method has returned.
    AssetFileUtils::prepareAssets(all, whileAlive(this, [this, deferred](const AssetToken& granted) {
        token = granted;
        // Whichever screen started the run, this token grants its jingles.
        if (const auto& sounds = quest->getSoundProxy())
            *sounds = BikeQuestSoundProxy(token, quest->getQuestMaster()->getSoundMasterId());
        // Loading goes on without the layer if it cannot be made.
        if (auto layer = RichLoadingLayer::create(token)) {
            layer->setType(RichLoadingLayer::RICH_LOADING_TIPS);
            layer->setTipsList(tipsOf(*quest->getQuestMaster()));
            addChild(layer);
        }
        // The callback is looked up only when loading ends, so preload may still be called while
        // it is under way.
        const auto onLoaded = [this] {
            if (preloadCallback)
                preloadCallback();
            else
                startBattle();
        };
        resourceLoader = loadIntoMemory(token, deferred, whileAlive(this, onLoaded));
    }));
    fetchWhatFollows(*quest); // after what the player waits for
}

engine::Ref<AsyncResourceLoader> BikeLoadingScene::loadIntoMemory(
    const AssetToken& token, const AssetNames& later, Callback onLoaded)
{
    std::vector<std::string> names;
    for (const std::string& name : token->getFiles()) {
        // A picture in `later` is skipped, a layout in `later` is still read, and whatever is not
        // in `later` goes on to the tests below.
        const FileType type = AutoAsset::getInstance()->getFileType(name);
        // Layouts are small, and would hold up the frame in which the result opens.
        if (type != FileType::LAYOUT && later.contains(name))
            continue;
        // The particle system is made only for the loading this causes, and is dropped at once.
        // Images, animations and layouts go to the loader instead, and other types are passed
        // over.
        if (type == FileType::PARTICLE)
            engine::ParticleSystem::create(assetPath(token, name));
        else if (type == FileType::IMAGE || type == FileType::ANIMATION || type == FileType::LAYOUT)
            names.push_back(name);
    }

    auto loader = AsyncResourceLoader::create();
    loader->initWithVector(token, std::move(onLoaded), &names);
    return loader;
}

// A caller that uses preload must wait for its callback before calling this, as the token handed
// to the BikeScene is set only once the files are prepared.
void BikeLoadingScene::startBattle()
{
    // If the raid does not start, this scene stays and no battle is created.
    if (quest->isRaid() && !raidEntry.startRaid())
        return;
    if (isResumed) {
        BikeLoggerManager::getInstance()->restartLogger();
        BikeLoggerManager::getInstance()->pushBikeLogData(BikeLogTag::BATTLE_RESTART, "レジューム");
    }

    // BikeScene::create may give null; the run is then abandoned instead of an empty scene being
    // shown.
    if (auto scene = BikeScene::create(token, isResumed))
        engine::Director::getInstance().replaceScene(scene);
    else
        abandonRun(BrokenRun::NO_STAGE);
}

}

/*
 * Connects the function objects that lower layers call to the scenes, managers and dialogs that do
 * the work. A function whose signature fits is assigned as it is; a lambda adapts the others, and
 * looks up singletons, the clock and the player's unlocks when it is called, not when it is
 * stored. The same helpers give AssetPreloader a builder for each file set named here, which adds
 * the files of a group of screens to the names it is handed, and one more builder that works by
 * quest id. `fillOpeners` runs the helpers, one or two for each area of the game, and then fills
 * the openers that belong to none.
 */
#include "game/Openers.h"

#include "game/app/openScreen.h"
#include "game/assets/AssetPreloader.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/scene/BikeLoadingScene.h"
#include "game/battle/scene/BikeScene.h"
#include "game/battle/stages/BikeNode.h"
#include "game/flow/BattleLogDialog.h"
#include "game/flow/PageCommands.h"
#include "game/flow/RoomDialogs.h"
#include "game/flow/SceneManager.h"
#include "game/master/abilities/AbilityMaster.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/shops/SaleIconMaster.h"
#include "game/master/shops/rings/RingShopMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/decks/RentalUnitScene.h"
#include "game/screens/decks/UnitOrganizationTopScene.h"
#include "game/screens/duel/DeathPartySectionMenuLayer.h"
#include "game/screens/duel/DeathPartySendInviteLayer.h"
#include "game/screens/duel/DeathPartyTargetSelectLayer.h"
#include "game/screens/duel/letters/DeathPartyReceiveInviteLayer.h"
#include "game/screens/duel/standing/DeathPartyGradeRemunerationScene.h"
#include "game/screens/events/EventPointRewardListDialog.h"
#include "game/screens/events/InvasionQuestMenuLayer.h"
#include "game/screens/events/InvasionSectionMenuLayer.h"
#include "game/screens/events/RankingScene.h"
#include "game/screens/events/decks/InvasionInfoScene.h"
#include "game/screens/gacha/GachaScratchScene.h"
#include "game/screens/gacha/GachaTopScene.h"
#include "game/screens/gacha/RingShopScene.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/screens/growth/AbilityUnitSelectScene.h"
#include "game/screens/growth/EnhanceManager.h"
#include "game/screens/growth/EvolveComposeScene.h"
#include "game/screens/growth/MultiEvolveTopScene.h"
#include "game/screens/growth/awakening/AbilityConfirmScene.h"
#include "game/screens/growth/awakening/AbilitySelectScene.h"
#include "game/screens/growth/evolving/MultiEvolveCheckScene.h"
#include "game/screens/growth/evolving/MultiEvolveSelectScene.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/home/arrival/HomeStories.h"
#include "game/screens/home/arrival/supporters/HomeSupportUserListScene.h"
#include "game/screens/home/missions/HomeOrderScene.h"
#include "game/screens/home/signin/DailySignBonusMgr.h"
#include "game/screens/multiplayer/MultiplayRoomSettingDialog.h"
#include "game/screens/other/AgreeRenewDialog.h"
#include "game/screens/other/account/OtherPurchaseHistoryScene.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/PlayModeSelectLayer.h"
#include "game/screens/quest/SpecialSectionMenuLayer.h"
#include "game/screens/raid/RaidEntranceScene.h"
#include "game/screens/results/BattleResultScene.h"
#include "game/screens/results/BikeBattleResultLayer.h"
#include "game/screens/results/BikeDeathPartyResultScene.h"
#include "game/screens/results/BikeRankingResultScene.h"
#include "game/screens/shop/ShopMonthlyTicketDialog.h"
#include "game/screens/shop/ShopStaminaRecoverConfirmDialog.h"
#include "game/screens/shop/ShopTierDialog.h"
#include "game/screens/story/NovelPlaybackScene.h"
#include "game/screens/units/ArtifactBoxScene.h"
#include "game/screens/units/ArtifactSellScene.h"
#include "game/screens/units/ArtifactStatusScene.h"
#include "game/screens/units/HomeUnitTopScene.h"
#include "game/screens/units/UnitBoxScene.h"
#include "game/screens/units/UnitProfileTopScene.h"
#include "game/screens/units/UnitSellScene.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/title/OpeningManager.h"
#include "game/title/SplashScene.h"
#include "game/title/download/DownloadScene.h"
#include "game/title/scene/OpeningScene.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/units/AbilityIconNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/events/RankingUtil.h"
#include "game/userdata/quests/QuestBook.h"

namespace korvan::openers {

namespace {

void fillTitleOpeners()
{
    // The scene is created inside the lambda, so each call shows a new one and none exists while
    // the openers are being filled.
    openSplash = [] { engine::Director::getInstance().replaceScene(SplashScene::create()); };
    // The opener has no parameter, so the flag is settled here for everyone who returns to the
    // title through it.
    returnToTitle = [] { OpeningManager::getInstance()->returnToTitle(false); };
    checkForNewDay = [] { SceneManager::getInstance()->isDayToDay(true); };
    pushMasterDataUpdate = DownloadScene::pushUpdate;
    // `runningSceneAs` gives a pointer, null when another kind of scene runs. The opener's bool
    // result turns it into yes or no, so lower layers learn the answer without knowing the scene's
    // class.
    isTitleSceneRunning = engine::runningSceneAs<OpeningScene>;
    isDownloadSceneRunning = engine::runningSceneAs<DownloadScene>;
}

void fillRoomOpeners()
{
    // These three need no lambda, because their parameters already match the openers. A change to
    // one of those signatures has to be made in Openers.h too, or be adapted here.
    setRelayVersionName = PhotonManager::setPhotonVersionName;
    showRoomFailure = roomDialogs::showFailure;
    showRaidReconnectDialog = roomDialogs::offerRaidReconnect;
}

void fillRuleOpeners()
{
    // Without a current enemy the answer is an empty optional rather than some default element, so
    // the caller has to handle that case.
    getCurrentEnemyElement = []() -> std::optional<Element> {
        const auto enemy = BikeState::getInstance()->getCurrentEnemy();
        return enemy ? std::optional(enemy->getElement()) : std::nullopt;
    };
}

void fillHomeOpeners()
{
    // The unlock checks are part of the builder, so each run goes by the player's state at that
    // moment. A feature that is unlocked later gets its files at the next run, without setting the
    // builder again.
    AssetPreloader::setBuilder(AssetPreloader::FileSet::HOME, [](AssetNames& files) {
        files.merge(HomeScene::getAllAssetsAtTime(Time::now()));
        // These aren't worth a wait at the title.
        addFilesOf<HomeOrderScene, EventPointRewardListDialog, OtherPurchaseHistoryScene>(files);
        if (UserData::getInstance()->isSupporterAndSpecialQuestUnlocked())
            addFilesOf<HomeSupportUserListScene>(files);
        if (UserData::getInstance()->isRaidQuestUnlocked())
            addFilesOf<RaidEntranceScene>(files);
    });

    returnToHome = [] { HomeScene::returnToHome(); };
    isHomeSceneRunning = engine::runningSceneAs<HomeScene>;
    isHomeLayerTouchable = [] {
        // Null unless the home scene is the one that runs. The check comes first, so with any
        // other scene the answer is false and nothing is dereferenced.
        const auto* home = engine::runningSceneAs<HomeScene>();
        return home && home->isHomeLayerTouchable();
    };

    initDailySignBonus = [](const std::string& state) { DailySignBonusMgr::getInstance()->init(state); };
}

void fillUnitOpeners()
{
    showUnitStatus = [](const std::shared_ptr<Unit2>& unit) { UnitStatusScene::showUnitStatus(unit, true, false); };
    // The `auto` parameters take their types from the opener's declaration, which leaves Openers.h
    // as the one place that spells them out.
    showArtifactStatus = [](const auto& artifact, bool withFavoriteButtons, const auto& onFavoriteChanged) {
        ArtifactStatusScene::show(artifact, withFavoriteButtons, onFavoriteChanged);
    };

    using FileSet = AssetPreloader::FileSet;
    AssetPreloader::setBuilder(FileSet::ENHANCEMENT, EnhanceManager::addTopAssets);
    // One set for three screens: the selection of a unit and the two ability scenes. A screen
    // added to them has to add its files here, or the set won't cover it.
    AssetPreloader::setBuilder(FileSet::ABILITY, [](AssetNames& files) {
        addFilesOf<AbilityUnitSelectScene>(files);
        AbilitySelectScene::getRequiredAssets(files);
        AbilityConfirmScene::getRequiredAssets(files);
    });
    // Named without a call: this instance of the template is itself the builder. A lambda is
    // needed only where a set takes more than one step or a condition.
    AssetPreloader::setBuilder(FileSet::EVOLUTION, addFilesOf<EvolveComposeScene>);
    AssetPreloader::setBuilder(FileSet::MULTI_EVOLUTION, [](AssetNames& files) {
        addFilesOf<MultiEvolveTopScene>(files);
        MultiEvolveSelectScene::getRequiredAssets(files);
        MultiEvolveCheckScene::getRequiredAssets(files);
    });
    AssetPreloader::setBuilder(FileSet::UNIT_BOX, [](AssetNames& files) {
        addFilesOf<UnitBoxScene>(files);
        // The profile screen's files are left out while the player can't open it. The ability
        // icons below are added in either case.
        if (UserData::getInstance()->isUnitProfileUnlocked())
            addFilesOf<UnitProfileTopScene>(files);
        // A unit's page shows its abilities, and so do the screens on which it grows.
        for (const auto& ability : AbilityMaster::getAll())
            AbilityIconNode::getRequiredContentAssets(files, ability);
    });
    AssetPreloader::setBuilder(FileSet::UNIT_SELLING, addFilesOf<UnitSellScene>);
    AssetPreloader::setBuilder(FileSet::ARTIFACT_BOX, addFilesOf<ArtifactBoxScene>);
    AssetPreloader::setBuilder(FileSet::ARTIFACT_SELLING, addFilesOf<ArtifactSellScene>);
    AssetPreloader::setBuilder(FileSet::HOME_UNIT_SELECTION, [](AssetNames& files) {
        HomeUnitTopScene::getRequiredAssets(files);
        // The units are looked up on each run, so the content files follow what is available then,
        // while the line above adds those that don't depend on the units.
        HomeUnitTopScene::getRequiredContentAssets(files, HomeUnitTopScene::findAvailableUnits());
    });
}

void fillDeckOpeners()
{
    AssetPreloader::setBuilder(AssetPreloader::FileSet::GARAGE, BikeGarageManager::addFilesToFetchAhead);
    AssetPreloader::setBuilder(AssetPreloader::FileSet::DECK_EDITOR, [](AssetNames& files) {
        UnitOrganizationTopScene::getRequiredAssets(files);
        UnitOrganizationTopScene::getRequiredContentAssets(files, nullptr);
        addFilesOf<RentalUnitScene>(files);
    });
    // The application calls this whenever it goes to the background, whatever screen is open. Both
    // calls are therefore also made when nothing has been changed, and neither may count on its
    // own screen being there.
    saveChanges = [] {
        DeckManager::getInstance()->saveChange();
        RentalUnitScene::saveLeftChange();
    };
}

void fillShopOpeners()
{
    addMonthlyTicketDialogAssets = ShopMonthlyTicketDialog::getRequiredAssets;
    openShopTierDialog = ShopTierDialog::open;
    openStaminaRecoverDialog = ShopStaminaRecoverConfirmDialog::open;
}

void fillGachaOpeners()
{
    isGachaTopSceneRunning = engine::runningSceneAs<GachaTopScene>;
    AssetPreloader::setBuilder(AssetPreloader::FileSet::GACHA_TOP, [](AssetNames& files) {
        GachaTopScene::getRequiredAssets(files);
        GachaTopScene::getRequiredContentAssets(files, Time::now());
        addFilesOf<RingShopScene, GachaScratchScene>(files);
        // With no ring shop open there is no id to ask with, so only the shop scene's fixed files,
        // added above, are in the set.
        if (const auto shop = RingShopMaster::getOpenRingShop())
            RingShopScene::getRequiredContentAssets(files, shop->getId(), Time::now());
    });
}

void fillResultOpeners()
{
    AssetPreloader::setBuilder(AssetPreloader::FileSet::BATTLE_RESULTS, [](AssetNames& files) {
        BikeBattleResultLayer::getRequiredAssets(files);
        BattleResultScene::getAllRequiredAssets(files);
    });
}

void fillQuestOpeners()
{
    // Makes one book for each row, in the order of the rows: three rows give three books. With no
    // rows the manager is still called, with an empty list. The rows stay the caller's, and
    // `create` gets a plain pointer to each.
    setNextMainStory = [](const Rows& rows) {
        std::vector<std::shared_ptr<QuestBook>> opened;
        for (const auto& row : rows)
            opened.push_back(QuestBook::create(row.get()));
        MainStoryManager::getInstance()->SetNextMainStory(opened);
    };
    AssetPreloader::setBuilder(AssetPreloader::FileSet::CHAPTERS, MainStoryManager::addFilesToFetchAhead);
    AssetPreloader::setBuilder(AssetPreloader::FileSet::WORLDS, [](AssetNames& files) {
        HomeStories::addFilesToFetchAhead(files);
        MainStoryManager::addFilesOfLaterWorlds(files);
    });
}

// The menus of quests that come and go, and what their rides need.
void fillQuestSets()
{
    using FileSet = AssetPreloader::FileSet;
    AssetPreloader::setBuilder(FileSet::SPECIAL_QUESTS, [](AssetNames& files) {
        SpecialSectionMenuLayer::getRequiredAssets(files);
        PlayModeSelectLayer::getRequiredAssets(files); // comes before each quest for several riders
        MultiplayRoomSettingDialog::getRequiredAssets(files);
        addFilesOf<DeathPartySectionMenuLayer, DeathPartyTargetSelectLayer, DeathPartySendInviteLayer,
            DeathPartyReceiveInviteLayer, DeathPartyGradeRemunerationScene, BikeDeathPartyResultScene>(files);
        // Goes beyond the menus: the files of every quest that is open when the builder runs are
        // added too, so the size of this set changes with the quests on offer.
        BikeLoadingScene::getQuestAssets(SpecialSectionMenuLayer::getOpenQuestIds(), files);
    });
    AssetPreloader::setBuilder(FileSet::INVASION_QUESTS, [](AssetNames& files) {
        InvasionSectionMenuLayer::getRequiredAssets(files);
        // Gathers the quests of all sections first, so that the loading scene is asked once for
        // the whole list. Sections with 3 and 2 quests give 5 ids; an id found in two sections is
        // listed twice.
        std::vector<std::string> questIds;
        for (const auto& section : InvasionSectionMenuLayer::getAvailableSections())
            std::ranges::copy(section->getQuestMasterIds(), std::back_inserter(questIds));
        BikeLoadingScene::getQuestAssets(questIds, files);
    });
    AssetPreloader::setBuilder(FileSet::QUEST_MENUS_AND_RANKINGS, [](AssetNames& files) {
        addFilesOf<InvasionQuestMenuLayer, InvasionInfoScene, RankingScene, BikeRankingResultScene>(files);
        // Only the section is named in the braces, so the other members of the argument keep their
        // defaults.
        for (const auto& section : InvasionSectionMenuLayer::getAvailableSections())
            InvasionQuestMenuLayer::getRequiredContentAssets(files, { .section = section });
        for (const std::string& id : RankingUtil::getCanPlayRankingIds())
            RankingScene::getRequiredContentAssets(files, id);
    });
    AssetPreloader::setBuilder(FileSet::RAIDS, RaidEntranceScene::addFilesToFetchAhead);
}

void fillBattleOpeners()
{
    // Outside a battle `getRunning` is null and the answer is false, so callers can ask at any
    // time.
    getIsStopAllQav = [] { return BikeScene::getRunning() && BikeScene::getRunning()->getIsStopAllQav(); };
    getBikeEngineSoundName = [] {
        // Both steps may come up empty. Without a quest the skin is chosen with a null quest
        // master, and without a skin the result is "", which the opener's users take as the
        // built-in sound.
        const auto& quest = BikeState::getInstance()->getQuest();
        const auto skin = BikeNode::chooseSkin(quest ? quest->getQuestMaster().get() : nullptr);
        return skin ? skin->getBikeSEPath() : "";
    };
    // Unlike the sets, this builder is also told a quest's id, so it serves any single quest and
    // needs no FileSet.
    AssetPreloader::setQuestBuilder(
        [](AssetNames& files, const std::string& questId) { BikeLoadingScene::getPickedQuestAssets(files, questId); });
}

}

// Has to run before the first use of any opener. The helpers write different openers and different
// file sets and call no opener themselves, so their order is free. A new opener needs its line in
// one of them or below.
void fillOpeners()
{
    fillBattleOpeners();
    fillTitleOpeners();
    fillRuleOpeners();
    fillHomeOpeners();
    fillRoomOpeners();
    fillDeckOpeners();
    fillShopOpeners();
    fillGachaOpeners();
    fillUnitOpeners();
    fillQuestOpeners();
    fillQuestSets();
    fillResultOpeners();
    addNovelAssets = NovelPlaybackScene::getRequiredContentAssets;
    askToAcceptRenewedTerms = AgreeRenewDialog::ask;
    getRequestParameters = UIUtil::getRequestParameters;

    // The opener has no parameter, so through it the mark can be set but not cleared.
    markRentalUnitsForRefresh = [] { SceneManager::getInstance()->setNeedRefreshRentalUnit(true); };
    dropRentalSupporter = [](const std::string& riderId) { SceneManager::getInstance()->dropSupporter(riderId); };
    execCsCodes = [](std::vector<int> codes, std::function<void(bool)> onDone) {
        // `onDone` is captured by copy, so it stays valid if the answer comes after this call has
        // returned. The CsCode is dropped here, which keeps that type out of Openers.h; callers
        // get only the bool.
        SceneManager::getInstance()->execCsCode(codes, [onDone](bool mayGoOn, CsCode) { onDone(mayGoOn); });
    };
    askToSendBattleLog = showBattleLogDialog;
    // The qualification is needed: inside this namespace the plain name means the opener, which
    // would then be assigned to itself and stay empty.
    runPageCommand = korvan::runPageCommand;
    // Each request gets a layer of its own. The parameters are `auto` because the opener's
    // declaration already fixes their types.
    sendBehindLoadingLayer = [](auto request, auto onSuccess, auto onFailure) {
        LoadingLayer::create()->showWithRequest(request, onSuccess, onFailure);
    };
}

}

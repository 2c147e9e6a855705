#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/battle/scene/shared/RaidEntry.h"

namespace korvan {

class AsyncResourceLoader;
class BikeQuest;
class QuestMaster;
class QuestSupporter;

// The way into a battle: joins a raid's room, sets the battle state up or restores it, fetches and decodes all that
// the run may show, and gives way to the BikeScene.
class BikeLoadingScene : public SceneBase {
public:
    using Raid = RaidEntry::Raid;

    // Without a quest, the saved run is resumed. Every solo player is a host.
    static engine::Ref<BikeLoadingScene> createWithQuest(
        std::shared_ptr<BikeQuest> quest, bool isTrainingMode, bool isHostQuest, bool connectRoomFirst);
    // In place of all scenes.
    static void resumeSavedRun();

    BikeLoadingScene();
    bool init(std::shared_ptr<BikeQuest> quest, bool isTrainingMode, bool isHostQuest, bool connectRoomFirst);
    void onEnterTransitionDidFinish() override;
    bool isLostAtTitle() const override;

    void setRaid(Raid value) { raidEntry.raid = std::move(value); }

    // With this, the scene only reports that all is loaded; the caller starts the battle when it likes.
    void preload(Callback onLoaded) { preloadCallback = std::move(onLoaded); }
    void startBattle();

    // The files of the battle state's run: what it shows or plays, and what it may need later.
    static void getRequiredAssets(AssetNames& names);
    // With all that those need. `later` gets the names of what is read only when its time comes.
    static AssetNames getEveryAsset(AssetNames& later);
    // Decodes the others, and reads all layouts, so that no frame waits for them. The caller keeps the loader.
    static engine::Ref<AsyncResourceLoader> loadIntoMemory(
        const AssetToken& token, const AssetNames& later, Callback onLoaded);
    static void getRequiredNovelAssets(AssetNames& names, const QuestMaster& quest);
    static void getQuestMiscAssets(AssetNames& names);
    static void getNextQuestAssets(AssetNames& names);
    // The files of whole quests, to fetch ahead of time.
    static void getQuestAssets(const std::vector<std::string>& questIds, AssetNames& names);
    // With what its riders need there, in a room those of all, and the changes of its bosses.
    static void getPickedQuestAssets(
        AssetNames& names, const std::string& questId, const std::shared_ptr<QuestSupporter>& supporter = nullptr);

protected:
    ~BikeLoadingScene() override;

private:
    void startPreload();
    bool setUpBattleState();
    void prepareAssets();

    std::shared_ptr<BikeQuest> quest;
    bool isTrainingMode = false;
    bool isHostQuest = false;
    bool connectRoomFirst = false;
    bool isResumed = false;
    bool hasBegun = false;

    RaidEntry raidEntry{ *this };
    engine::Ref<AsyncResourceLoader> resourceLoader;
    Callback preloadCallback;
};

}

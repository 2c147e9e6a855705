#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "engine/timeline/QAVNode.h"
#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
#include "game/platform/sound/CountingSound.h"
#include "game/screens/raid/RaidResult.h"

namespace korvan {

class LayoutLoaderNode;

// How a raid has ended: the boss wins or falls, the player's numbers count up and the goods appear. After a tap come
// the scores of all riders.
class RaidResultScene : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const RaidResult& result);

    // It leads back to the list of battles that it was pushed from or, after a battle, to the raids' entrance.
    static engine::Ref<RaidResultScene> create(
        const AssetToken& token, const RaidResult& result, bool isReturnBattleList)
    {
        return engine::create<RaidResultScene>(token, result, isReturnBattleList);
    }
    bool init(const AssetToken& token, const RaidResult& result, bool isReturnBattleList);

    void onEnter() override;
    void update(float seconds) override;

private:
    struct Stage;
    static const Stage STAGES[];

    void addNumbers();
    void addBoss();
    void addAnimation();
    void addVerdict();
    void addRewards();
    engine::Ref<engine::Node> createIcon(const std::string& rewardId) const;

    void slideIn(const Stage* stage);
    void countUp(const Stage* stage);
    void popRewards();
    void showScoreList();
    void leave();

    RaidResult result;
    bool isReturnBattleList = false;
    LayoutLoaderNode* layout = nullptr;
    engine::Ref<engine::QAVNode> animation;
    engine::Ref<engine::QAVNode> verdict;
    engine::Ref<engine::Sprite> boss;
    engine::Ref<engine::Sprite> bossShape;
    std::vector<engine::Node*> filledSlots;
    CountingSound counting;
    bool isWaitingForTouch = false;
    Lock lock;
};

}

#pragma once

#include "game/app/SceneBase.h"
#include "game/screens/results/player/ResultHeader.h"
#include "game/screens/results/together/ResultRiders.h"
#include "game/screens/results/together/RollingStage.h"

#include <optional>

namespace engine {
class Label;
}

namespace korvan {

class BattleResultSequence;
class ResultPanel;
class StampSelectNode;

// The result of a shared run: its riders drive on through the quest's place, send one another stamps, and see what the
// run has brought. BattleResultSequence tells what comes when.
class BattleResultScene : public SceneBase {
public:
    using Params = std::shared_ptr<const BattleResultParams>;

    // Replaces the battle. At the end it leaves the room and leads on.
    static void open(SceneBase& battleScene, const SharedResult& run);

    // Of all that the result shows, whatever the run.
    static void getAllRequiredAssets(AssetNames& files);
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const BattleResultParams& params);
    static engine::Ref<BattleResultScene> create(const AssetToken& token, const Params& params)
    {
        return engine::create<BattleResultScene>(token, params);
    }
    BattleResultScene();
    bool init(const AssetToken& token, const Params& params);

    void onEnterTransitionDidFinish() override;
    void update(float seconds) override;

    // Who plays the two, hears when they are over.
    void addmissionAnimation(Callback onPlayed);
    void goodByeAnimation(Callback onPlayed);

    void visibleBlack(bool isDark);
    void hideName() const { riders->hideNames(); }
    // An empty one clears the place at once.
    void showTitle01(const std::string& text, Callback onShown);
    // In place of the last one.
    void pushStateLayer(const engine::Ref<ResultPanel>& panel) const;
    void jumpPlayer(int playerNr, std::function<void(engine::Point)> onTop) const { riders->jump(playerNr, onTop); }
    ResultHeader& getHeader() { return *header; }

protected:
    ~BattleResultScene() override;

private:
    void addBars();
    void addStampTray();
    void listenForTaps();
    void setTitle(const std::string& text);

    Params params;
    engine::Ref<LayoutLoaderNode> layout;
    std::optional<ResultHeader> header;
    std::unique_ptr<RollingStage> stage;
    std::unique_ptr<ResultRiders> riders;
    std::unique_ptr<BattleResultSequence> story;
    bool hasBegun = false;
    StampSelectNode* stamps = nullptr;
    engine::Label* title = nullptr;
    engine::Point titlePlace;
    engine::Node* darkness = nullptr;
    engine::Node* topBar = nullptr;
    engine::Node* bottomBar = nullptr;
};

}

#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/master/gacha/GachaContent.h"
#include "game/screens/gacha/returnToGacha.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class GachaScratchContentNode;
class GachaScratchIndexNode;
struct RevealedPrize;

// The screen on which the player scratches stamps, for as long as there are scratches left. A first tap chooses a
// stamp, a second one scratches it. It can't be left before.
class GachaScratchScene : public SceneBase {
public:
    // Whether a draw that has been shown leads here.
    static bool canReplaceToScratchScene(
        const std::string& gachaMasterId, const std::string& scratchMasterId, GachaUiType uiType);
    // Fetches the files and takes the place of the running scene, from which the player then goes back to the gacha.
    static void replaceRunningScene(const std::string& scratchMasterId, const GachaPlace& from);
    // The same over the running scene, to which it goes back.
    static void push(const std::string& scratchMasterId);

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::string& scratchMasterId);
    static engine::Ref<GachaScratchScene> create(const AssetToken& token, const std::string& scratchMasterId)
    {
        return engine::create<GachaScratchScene>(token, scratchMasterId);
    }
    bool init(const AssetToken& granted, const std::string& id);

    // Where the player has come from. A scene that was pushed, as by the home, goes back to what lies below.
    void setTotalGachaInfoNum(size_t count) { cameFrom.gachaCount = count; }
    void setGachaMasterId(std::string id) { cameFrom.gachaId = std::move(id); }

private:
    enum class State { CHOOSING, BUSY, SHOWING_PRIZE };

    void showChanceTime();
    void setupScratchCard();

    bool tapCell(engine::Point location);
    void onCellTapped(GachaScratchIndexNode& tapped);

    // The prize, shown on the events of "ui/lotteryScratch/lotteryScratch.qav": GachaScratchSceneReveal.cpp
    void playReveal(const RevealedPrize& prize);
    void flashWhite();
    void showPrize(const RevealedPrize& prize);
    void goToNext();
    void endReveal();
    void showLineMessage(const std::string& text, Callback onShown);

    void checkScratchCardAfterScratched();
    void showResetDialog(bool hasWonAll, bool mayGoOn);
    void leaveSoon();
    void exit();
    void replaceScene();

    std::string scratchMasterId;
    GachaPlace cameFrom;
    State state = State::CHOOSING;
    bool hasChanceTimeMusic = false;
    engine::Ref<LayoutLoaderNode> layout;
    GachaScratchContentNode* card = nullptr;
    engine::Ref<engine::Node> reveal; // the dark, and all that shines on it
    engine::Ref<engine::QAVNode> scratching;
    engine::Ref<engine::Node> whiteFlash;
};

}

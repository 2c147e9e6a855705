#pragma once

#include "game/platform/sound/voices/VoiceEngine.h"
#include "game/screens/gacha/top/GachaContentNode.h"

namespace korvan {

class CyclicHorizontalScroll;
class GachaScratchStatus;

// The row of the gachas' pages, and around it what there is to know about the one in the middle.
class GachaLayer : public engine::Node, public GachaRenderableNode {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, long time);
    bool init(const AssetToken& granted, GachaEvents loop, const GachaStatePtr& state);

    void render(const GachaStatePtr& state) override;
    void onResumed();

    void setSelectedButton(GachaContentNode::Selected callback) { onSelected = std::move(callback); }
    GachaContentNode* getCurrentPage() const { return getPage(currentNodeIndex); }

    // The gacha's own voice, or the headhunter, who is there wherever her frame is.
    void speak(VoiceEngine::Type type) const;

private:
    void addPages(const GachaStatePtr& state);
    GachaContentNode* getPage(int index) const;
    void onTouchEnded(const engine::Touch& touch);
    void move(bool hasStarted);
    void updatePage(const GachaStatePtr& state);
    void updatePocket();
    void showFrame();
    void showMoreDetailInfoView();

    AssetToken token;
    GachaEvents events;
    GachaContentNode::Selected onSelected;
    engine::Ref<LayoutLoaderNode> layout;
    CyclicHorizontalScroll* carousel = nullptr;
    GachaScratchStatus* scratchStatus = nullptr;
    std::shared_ptr<Gacha2> gacha; // in the middle
    std::string frameImagePath;
    int currentNodeIndex = 0;
};

}

#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"

namespace korvan {

// The dots under a cyclic scroll, centred on this node's position. The current page's is lit.
class PagerNode : public engine::Node {
public:
    static engine::Ref<PagerNode> create(const AssetToken& token) { return engine::make<PagerNode>(token); }
    static void getRequiredAssets(AssetNames& files);

    explicit PagerNode(AssetToken token = nullptr);

    void setCyclicHorizontalScroll(CyclicHorizontalScroll* followed) { scroll = followed; }
    // The room of one dot.
    void setPagerSize(engine::Size size);

    // Runs every frame.
    void updatePagers();

    void onEnter() override;
    void update(float) override { updatePagers(); }

private:
    struct Dot {
        engine::Ref<engine::Sprite> lit;
        engine::Ref<engine::Sprite> unlit;
    };

    void buildDots(int count);

    AssetToken token;
    engine::Ref<CyclicHorizontalScroll> scroll;
    engine::Size pagerSize{ 32, 32 };
    std::vector<Dot> dots;
};

}

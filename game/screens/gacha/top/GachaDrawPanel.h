#pragma once

#include "game/assets/AssetToken.h"
#include "game/screens/gacha/drawing/DrawingScene.h"
#include "game/screens/gacha/top/DrawOffer.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class Button;

// One of the two draw buttons of a gacha, with all that is said about the draw.
class GachaDrawPanel : public engine::Node {
public:
    GachaDrawPanel(AssetToken token, GachaUiType type);
    static void getRequiredAssets(AssetNames& files);

    // Shows what the draw costs the player now. Hidden when the gacha has no such draw, and when one of several would
    // be none, or just the one that the panel `beside` sells.
    void show(const std::shared_ptr<Gacha2>& gacha, const GachaDrawPanel* beside = nullptr);

    // The mark that the draw brings scratches. It takes the place of the one for an extra reward.
    void setScratchVisibility(bool visible);

    Button* getStartButton() const;
    DrawOrder getOrder() const;

private:
    void showPrice(const DrawOffer& offer);
    void showTitle(const DrawOffer& offer, int drawnBefore);
    void showRestCount();
    void showMarks();

    AssetToken token;
    GachaUiType type;
    engine::Ref<LayoutLoaderNode> layout;
    std::shared_ptr<Gacha2> gacha;
    std::shared_ptr<GachaContent> draw;
    int price = 0;
    int count = 0;
    bool bringsScratches = false;
};

}

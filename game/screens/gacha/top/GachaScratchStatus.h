#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class Gacha2;
class GachaContentNode;

// What the gacha's screen says about the stamp card of the gacha in the middle: the card as it stands, how long it is
// there and, when it is chance time, for how many seconds more.
class GachaScratchStatus : public engine::Node {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Gacha2& gacha);
    static std::string getScratchMasterId(const Gacha2& gacha); // "" when its draws bring no scratches

    // Its parts are children of the screen's layout, and so is it.
    GachaScratchStatus(AssetToken token, LayoutLoaderNode& layout);

    // Marks the page's draws, too, that bring scratches.
    void show(const Gacha2& gacha, GachaContentNode& page);
    bool isCardAt(engine::Point location) const;

private:
    void hideCard();
    void showCard();
    void showChanceTime(int scratches);
    void countDown();
    void endChanceTime();

    AssetToken token;
    LayoutLoaderNode& layout;
    std::string scratchMasterId;
};

}

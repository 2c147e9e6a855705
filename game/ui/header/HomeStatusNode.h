#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

// What a header shows while a finger rests on the player's name: the level, the way to the next one, and the last day
// of the month card.
class HomeStatusNode : public engine::Node {
public:
    static engine::Ref<HomeStatusNode> create(const AssetToken& token) { return engine::create<HomeStatusNode>(token); }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    // The root of its layout, which gives it its size.
    engine::Node* getNode() const { return root; }

    // With the values of this moment.
    void show();
    void hide() { setVisible(false); }

private:
    void updateExperience();
    void updateMonthCard();

    engine::Ref<LayoutLoaderNode> root;
};

}

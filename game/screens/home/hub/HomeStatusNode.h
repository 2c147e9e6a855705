#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/header/StatusPanel.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

// The panel with the player's level, the way to the next one, and the last day of the month card.
class HomeStatusNode : public StatusPanel {
public:
    static engine::Ref<HomeStatusNode> create(const AssetToken& token) { return engine::create<HomeStatusNode>(token); }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    engine::Node* getNode() const override { return root; }

    // With the values of this moment.
    void show() override;
    void hide() override { setVisible(false); }

private:
    void updateExperience();
    void updateMonthCard();

    engine::Ref<LayoutLoaderNode> root;
};

}

#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class InvasionSectionMaster;
class QuestMaster;
class SectionMaster;

// The panel on the left of an invasion's quests: its banner and pages, how far the player has come with the first
// quest, and the special units that this gives.
class SimpleInvasionLayer : public engine::Layer {
public:
    static engine::Ref<SimpleInvasionLayer> create(const AssetToken& token, const SectionMaster& section)
    {
        return engine::create<SimpleInvasionLayer>(token, section);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const SectionMaster& section);
    bool init(const AssetToken& token, const SectionMaster& section);

    engine::Rect getTouchableRect() const;

private:
    void showBanner();
    void setUpButtons();
    void showProgress(const std::shared_ptr<QuestMaster>& quest);
    void showRewards(const QuestMaster& quest);

    AssetToken token;
    std::shared_ptr<InvasionSectionMaster> invasion; // null when the tables have none
    LayoutLoaderNode* panel = nullptr;
};

}

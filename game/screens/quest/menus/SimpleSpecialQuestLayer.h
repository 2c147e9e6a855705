#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class InvasionSectionMaster;

// The panel on the left of a special section's quests: a button that opens the section's page of information.
class SimpleSpecialQuestLayer : public engine::Layer {
public:
    static engine::Ref<SimpleSpecialQuestLayer> create(const AssetToken& token, const std::string& informationId)
    {
        return engine::create<SimpleSpecialQuestLayer>(token, informationId);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const std::string& informationId);

    // Of the button, in the scene; empty where there is no page.
    engine::Rect getTouchableRect() const;

private:
    AssetToken token;
    std::shared_ptr<InvasionSectionMaster> information;
    Node* infoButton = nullptr;
};

}

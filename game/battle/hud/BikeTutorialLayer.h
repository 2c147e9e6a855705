#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class TutorialEventMaster;

// Dims the battle while a tutorial explains something: a message, perhaps a picture, perhaps a spotlight. It fades in
// when it enters the stage, and takes no touches.
class BikeTutorialLayer : public engine::Layer {
public:
    using Event = std::shared_ptr<TutorialEventMaster>;

    static void getRequiredAssets(AssetNames& names);
    static void getRequiredContentAssets(AssetNames& names, const Event& event);

    // An event that has a position but no picture gets its spotlight there.
    static engine::Ref<BikeTutorialLayer> create(const AssetToken& token, const Event& event);
    static engine::Ref<BikeTutorialLayer> create(const AssetToken& token, const Event& event, engine::Point spot);
    bool init(const AssetToken& token, const Event& event, std::optional<engine::Point> spot);

    void onEnter() override;

private:
    bool addSpotlight(const AssetToken& token, engine::Point spot);
    void addShade(const engine::Rect& area);
    void addPicture(const AssetToken& token, const std::string& file, engine::Point position);
    void addMessage(const AssetToken& token, const std::string& text);

    Node* message = nullptr;
    Node* picture = nullptr;
    Node* spotlight = nullptr;
};

}

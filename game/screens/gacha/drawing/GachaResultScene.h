/*
 * Lays out the envelopes of a draw and leads on to the next scene. After create(), the caller
 * hands over the envelopes and the next scene's parameters, which OK then uses.
 */
#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class Envelope;
class GachaNextSceneParameters;

// Everything that a draw has brought, side by side. A long press opens an item's page, and OK ends the presentation.
class GachaResultScene : public SceneBase {
public:
    using Items = std::vector<std::shared_ptr<Envelope>>;
    using NextScene = std::shared_ptr<GachaNextSceneParameters>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Items& items);
    static engine::Ref<GachaResultScene> create(const AssetToken& token)
    {
        return engine::create<GachaResultScene>(token);
    }
    bool init(const AssetToken& granted);

    void setEnvelopes(const Items& items);
    const NextScene& getNextSceneParameters() const { return nextSceneParameters; }
    void setNextSceneParameters(NextScene next) { nextSceneParameters = std::move(next); }

private:
    // The pointers do not own the slots, which are children of the layout.
    std::vector<engine::Node*> layOutSlots(size_t count);
    void showItem(const Envelope& item, engine::Node& slot);
    void onOkPressed();

    engine::Ref<LayoutLoaderNode> layout;
    NextScene nextSceneParameters;
    // False from the first OK on, which also keeps long presses from opening pages.
    bool isOkEnabled = true;
};

}

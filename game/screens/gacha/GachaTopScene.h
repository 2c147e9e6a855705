#pragma once

#include "game/app/openScreen.h"
#include "game/screens/gacha/drawing/DrawingScene.h"
#include "game/screens/gacha/loop/GachaEventHandler.h"

namespace korvan {

class GachaLayer;

// The gacha: a page for each that is on offer, and the draws from it.
class GachaTopScene : public DrawingScene, public GachaRenderableNode {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, long time);
    bool init(const AssetToken& granted, GachaEvents loop, const GachaStatePtr& state);

    void render(const GachaStatePtr& state) override;
    void didBecomeActive() override;

    bool shouldStartTutorial() override;
    void startTutorial() override;

private:
    GachaNextSceneParameters getWayBack() const override;
    void onDrawn() override;
    void onPocketChanged() override;
    void onRefused(const std::string& gachaId) override;

    GachaEvents events;
    GachaLayer* layer = nullptr;
};

// The way in. It fetches the files, and looks whether the day and the maintenance still allow it.
class GachaTopSceneFactory {
public:
    // Gets the scene, to push it or to put it in place of another: null when nothing is on offer.
    using Done = std::function<void(engine::Ref<GachaTopScene>)>;

    // It opens on that gacha, or on the first one when that isn't on offer at that time.
    static void create(const std::string& gachaId, long time, const Done& done);
    // The same for the gacha at that place of the list now.
    static void create(int index, const Done& done);
};

}

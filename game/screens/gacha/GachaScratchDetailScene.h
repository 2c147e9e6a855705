#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class ScratchInformationMaster;

// What a stamp card is about, how far the player has come with it, and the way to the page about it.
class GachaScratchDetailScene : public SceneBase {
public:
    // Fetches its files and pushes it.
    static void open(const std::string& scratchMasterId);

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::string& scratchMasterId);
    static engine::Ref<GachaScratchDetailScene> create(const AssetToken& token, const std::string& scratchMasterId)
    {
        return engine::create<GachaScratchDetailScene>(token, scratchMasterId);
    }
    bool init(const AssetToken& granted, const std::string& id);

private:
    // Each tells whether there is anything to show.
    bool setUpScratchInfoButton();
    bool setUpMessage();
    bool setUpPrImage();
    void setUpScratchState();

    void onScratchInfoButton();

    std::string scratchMasterId;
    std::shared_ptr<ScratchInformationMaster> information;
    engine::Ref<LayoutLoaderNode> layout;
};

}

#pragma once

#include "game/screens/garage/parts/PartsInfo.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class BikeBox;

// Shows what a bike that was taken apart has given back.
class BikeResultDismantleDialog : public AbsDialog {
public:
    using Skin = std::shared_ptr<BikeSkinMaster>;
    using Parts = std::vector<PartsInfo>; // as so many copies

    static engine::Ref<BikeResultDismantleDialog> create(const AssetToken& token, const Skin& skin, const Parts& parts)
    {
        return engine::create<BikeResultDismantleDialog>(token, skin, parts);
    }
    static void getRequiredAssets(AssetNames& files);
    // Notes the player's stock before the call. What it returns shows the difference when the stock has grown.
    static std::function<void()> prepare(const BikeBox& bike);

    bool init(const AssetToken& token, const Skin& bikeSkin, const Parts& gained);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    Skin skin;
    Parts parts;
};

}

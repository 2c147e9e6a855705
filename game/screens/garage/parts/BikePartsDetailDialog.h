#pragma once

#include "game/screens/garage/parts/PartsInfo.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Tells what a part does now, and at its best.
class BikePartsDetailDialog : public AbsDialog {
public:
    static engine::Ref<BikePartsDetailDialog> create(
        const AssetToken& token, const PartsInfo& parts, bool showsLevel = true)
    {
        return engine::create<BikePartsDetailDialog>(token, parts, showsLevel);
    }
    static void getRequiredAssets(AssetNames& files);
    // Fetches its files and shows it. A part in stock, or in the shop, has no level on its picture.
    static void open(const PartsInfo& parts, bool showsLevel = true);

    bool init(const AssetToken& token, const PartsInfo& parts, bool showsLevel);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    std::optional<PartsInfo> parts;
    bool showsLevel = true;
};

}

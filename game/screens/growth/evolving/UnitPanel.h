#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class Unit2;

// What a unit is worth before or after an evolution, beside its thumbnail.
class UnitPanel : public engine::Node {
public:
    static void getRequiredAssets(AssetNames& files);
    UnitPanel(const AssetToken& token, const std::shared_ptr<Unit2>& unit);

private:
    void showThumbnail(const AssetToken& token);
    void showValues();
    void showSkills();

    std::shared_ptr<Unit2> unit;
    engine::Ref<LayoutLoaderNode> layout;
};

}

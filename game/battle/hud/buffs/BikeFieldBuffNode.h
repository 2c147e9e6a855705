#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/ui/animation/EffectSlot.h"

namespace korvan {

class BikeFieldBuff;
class LayoutLoaderNode;

// The icon of the field that lies on the road, with its factor if it strengthens an element.
class BikeFieldBuffNode : public engine::Node {
public:
    static void getRequiredAssets(AssetNames& names);
    static engine::Ref<BikeFieldBuffNode> create(const AssetToken& token)
    {
        return engine::create<BikeFieldBuffNode>(token);
    }
    bool init(const AssetToken& token);

    // Null lets the icon vanish.
    void show(const BikeFieldBuff* field);
    bool isShowing() const { return shown.has_value(); }

    void update(float seconds) override { vanishEffect.step(seconds); }

private:
    struct Look {
        Resources::Image icon;
        std::optional<float> factor;

        bool operator==(const Look&) const = default;
    };

    static std::optional<Look> getLook(const BikeFieldBuff& field);

    AssetToken token;
    LayoutLoaderNode* content = nullptr;
    std::optional<Look> shown;
    EffectSlot vanishEffect;
};

}

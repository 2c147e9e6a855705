#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class ExceedLimitGaugeNode;
class Unit2;
struct Prediction;

// The unit in EnhanceUnitSelection, and what the chosen materials would make of it. It tells the selection what they
// would fill up. A long press on the picture opens the unit's page.
class EnhanceBaseUnitLayer : public engine::Layer {
public:
    static engine::Ref<EnhanceBaseUnitLayer> create(const AssetToken& token)
    {
        return engine::create<EnhanceBaseUnitLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& granted);

    // For another unit in the selection, or the same one changed.
    void renew();
    // By the confirmed materials, or by the temporary ones.
    void updateView(bool isTemporary);

private:
    struct Tags;
    struct Course;
    static const Tags LEVEL;
    static const Tags SKILL;

    void showUnit();
    void showCourse(const Tags& tags, const Course& course);
    void showLimitBreak(const Prediction& prediction);
    void addLimitBreakGauge();

    AssetToken token;
    engine::Ref<LayoutLoaderNode> layout;
    std::shared_ptr<Unit2> unit;
    ExceedLimitGaugeNode* limitBreakGauge = nullptr;
};

}

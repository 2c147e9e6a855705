#pragma once

#include "game/screens/growth/common/EvolutionRowNode.h"

namespace engine {
class Sprite;
}

namespace korvan {

struct AbilityStep;

// The next level of an ability: what it will do, what it takes, and the button that leads there.
class AbilityUnitSetNode : public EvolutionRowNode {
public:
    static constexpr float HEIGHT = 236;

    static void getRequiredAssets(AssetNames& files);
    explicit AbilityUnitSetNode(const AssetToken& granted);

    void setStep(const AbilityStep& step);

private:
    engine::Ref<engine::Sprite> iconSprite;
};

}

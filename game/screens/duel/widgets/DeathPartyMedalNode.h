#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/screens/duel/widgets/duelGrade.h"

namespace korvan {

// The medals that a grade asks for, as a row of places: first the silver ones, which fill by quarters, then the gold
// ones. What is held lies in them. The highest grade is marked as such.
class DeathPartyMedalNode : public engine::Node {
public:
    enum class Size { SMALL, LARGE };

    static engine::Ref<DeathPartyMedalNode> create(
        const AssetToken& token, const DuelGrade& grade, const DuelMedals& held, Size size = Size::SMALL)
    {
        return engine::create<DeathPartyMedalNode>(token, grade, held, size);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const DuelGrade& grade, const DuelMedals& held, Size size);
};

}

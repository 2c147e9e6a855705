#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// A duellist's grade as a badge. A beginner's has a letter in place of the number.
class DeathPartyGradeNode : public engine::Node {
public:
    static engine::Ref<DeathPartyGradeNode> create(const AssetToken& token, int grade)
    {
        return engine::create<DeathPartyGradeNode>(token, grade);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, int grade);
};

}

#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/screens/duel/widgets/duelGrade.h"

#include <memory>

namespace korvan {

class Unit2;

// One side of a duel in a small window: the leader, the name, the streak and the medals.
class DeathPartyWindowSetNode : public engine::Node {
public:
    struct Side {
        std::string name;
        std::shared_ptr<Unit2> leader; // null leaves its place empty
        DuelGrade grade;
        DuelMedals medals;
        int wins = 0; // in a row
        bool showsDavozi = false; // the mark that leads to the player's page in the partner's app
    };

    static engine::Ref<DeathPartyWindowSetNode> create(const AssetToken& token, const Side& side)
    {
        return engine::create<DeathPartyWindowSetNode>(token, side);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::shared_ptr<Unit2>& leader);
    bool init(const AssetToken& token, const Side& side);

    bool containsPointInDavoziNode(engine::Point point) const;

private:
    engine::Node* davoziNode = nullptr;
};

}

#pragma once

#include "game/ui/header/HeaderNode.h"

namespace korvan {

class BikeQuest;

// The header over a result: it begins with the player as they were before the run, and counts along with the panels,
// which report what they grant.
class ResultHeader {
public:
    using Callback = std::function<void()>;

    ResultHeader(const AssetToken& token, const BikeQuest& quest);
    static void getRequiredAssets(AssetNames& files);

    HeaderNode* getNode() const { return node; }

    // The amounts are what has come in since the last call. Level 0 stands for the player as they are now.
    void update(int level, int experience, int stamina, int hc, int sc1, int sc2);
    void grant(int hc, int sc1, int sc2) { update(0, 0, 0, hc, sc1, sc2); }
    void showLatestInfo();

    // One line for each currency of which the run has brought more than the player can hold, or just as much as that.
    enum class Limit { PASSED, REACHED };
    std::vector<std::string> describeOverflow(Limit limit = Limit::PASSED) const;

private:
    struct Purse {
        int hc = 0;
        int sc1 = 0;
        int sc2 = 0;
    };

    engine::Ref<HeaderNode> node;
    Purse before;
    Purse shown;
};

}

#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class DailySignBonusMaster;

// Looks after one of the month's two rewards, whose parts lie loose in the sign-in layout. It draws nothing itself.
class MonthRewardNode : public engine::Node {
public:
    struct Tags {
        int picture;
        int amount;
        int frame;
        int takenMark;
    };

    // Without a reward its parts stay hidden.
    MonthRewardNode(LayoutLoaderNode* layout, Tags tags, const AssetToken& token, const DailySignBonusMaster* reward);

    void setOnLongPressed(std::function<void()> callback) { onLongPressed = std::move(callback); }

    void showTaken();
    // Stamps it after a pause, and then shows it taken.
    void playTaken(float pause = 0);

private:
    bool isOnPicture(const engine::Touch& touch) const;
    void listenForLongPress();

    LayoutLoaderNode* layout;
    Tags tags;
    bool hasReward;
    std::function<void()> onLongPressed;
};

}

#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/ui/animation/EffectSlot.h"

// What the HP bars of the party, the enemy and the other players have in common.
namespace korvan {

class ProgressBarNode;

// Where a bar that is filled so far ends, in its parent.
engine::Point getBarEnd(const ProgressBarNode& bar, float percent);

// The sparks over the part that a bar has lost: one for every 40 points, and at most five at a time.
class HpStreaks {
public:
    // They are added to the bar's parent. Nothing for a gain, and in lightweight mode.
    void play(const AssetToken& token, ProgressBarNode& bar, float fromPercent, float toPercent,
        Resources::QAV streak = Resources::QAV::HpDamage);
    void step(float seconds);

private:
    std::array<EffectSlot, 5> slots;
};

// The number of HP: it runs from its old value to its new one in half a second.
class RollingHp {
public:
    void start(int from, int to);
    // Makes the next step report the number again.
    void refresh() { isRolling = true; }

    // The number to show; nothing while it rests.
    std::optional<int> step(float seconds);

private:
    int from = 0;
    int to = 0;
    float time = 0;
    bool isRolling = false;
};

// The part of the maximum HP that a curse has cut off: a second bar that grows against the first and pushes it back.
class HpLimit {
public:
    HpLimit(ProgressBarNode* hpBar, ProgressBarNode* limitBar, engine::Node* marker)
        : hpBar(hpBar)
        , limitBar(limitBar)
        , marker(marker)
    {
    }

    // Sends the HP bar to a value. While the limit moves, it goes only once that has reached it, and in step with it:
    // false means "not yet".
    bool moveHpBar(float percent, float limitPercent);

    // Each frame: keeps the marker on the limit's end.
    void follow();

private:
    ProgressBarNode* hpBar;
    ProgressBarNode* limitBar;
    engine::Node* marker;
    float lastValue = -1;
};

}

#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/battle/stages/traps/TrapFrame.h"
#include "game/battle/stages/traps/TrapKinds.h"

namespace korvan {

// A trap that does as its row says. It waits unseen on its cell, arms, and then is wherever its path has it for the
// time that its base point still needs to reach the bike. When it has passed or broken, it waits for its next cell.
class BikeTrapNode : public engine::QAVNode {
public:
    // Of the class that the kind needs. Null when the file is missing.
    static engine::Ref<BikeTrapNode> create(const AssetToken& token, const TrapKind& kind);
    bool init(const AssetToken& token, const TrapKind& ownKind);

    const TrapKind& getKind() const { return *kind; }
    bool isInUse() const { return life.inUse; }
    bool isWaiting() const { return life.inUse && !life.activated; }

    virtual void place(engine::Point cell, int parameter);
    void retire();

    // Until its cell passes the bike.
    float getSecondsToCell(float speed) const;
    void activateIfDue(const TrapApproach& approach);
    void stopInterpolating() { life.interpolated = false; }

    void step(const TrapFrame& frame);
    virtual void slide(float dx);
    virtual void meet(TrapContact& contact);

protected:
    static constexpr std::string_view MOVIE = "effect";
    static constexpr float TAIL = 250; // how far a picture may reach behind its position

    struct Life {
        bool inUse = false;
        bool activated = false;
        bool interpolated = false; // it goes by the bike's speed, not by the clock
        bool soundPlayed = false;
        bool hit = false;
        bool broken = false;
        engine::Point base;
        float secondsLeft = 0;
    };

    virtual void activateTrap(const TrapApproach& approach);
    virtual void move(const TrapFrame& frame);
    void slideOut(float dx, float tail);

    Life life;

private:
    void playSoundOnce(BikeSoundController* sounds);
    void runEffectBreak();

    const TrapKind* kind = nullptr;
};

}

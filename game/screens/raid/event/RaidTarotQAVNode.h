#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// One spot of a raid as a tarot card. The cards are dealt onto a large circle, whose top crosses the screen, and can be
// moved along it. Places on the circle are degrees to the left of its top.
class RaidTarotQAVNode : public engine::QAVNode {
public:
    using Callback = std::function<void()>;

    // The circle on which the cards of a screen lie.
    static constexpr float RADIUS = 1840.32f;
    static constexpr float COLLIDER_RADIUS = 100;

    // The files of all cards of a raid.
    static void getRequiredContentsAssets(AssetNames& files, const std::string& eventMasterId);
    // Null when the tables, the player's raid or the files lack the spot.
    static engine::Ref<RaidTarotQAVNode> create(
        const AssetToken& token, const std::string& eventMasterId, const std::string& spotMasterId)
    {
        return engine::create<RaidTarotQAVNode>(token, eventMasterId, spotMasterId);
    }
    bool init(const AssetToken& token, const std::string& eventMasterId, const std::string& spotMasterId);

    const std::string& getSpotId() const { return spotId; }
    // Whether the spot's battle has begun, and until when its boss is there.
    bool getIsStarted() const { return isStarted; }
    const std::string& getAppearanceExpiredAt() const { return appearanceExpiredAt; }

    // Shows the card at its place; an animated one flies there from the start. `onDealt` runs when it lies.
    void start(float startRotation, float goalRotation, bool isAnimated, Callback onDealt);
    // Along the circle, in points; to the right when positive.
    void addCircumference(float distance);

    engine::Point getColliderPosition() const;
    bool isInternal(engine::Point place) const;

    // Lifts the card, and takes every touch on the screen until it is open.
    void open(Callback onOpened);
    // Shows the boss; at once when that isn't animated. Such a card has none to show when this is false.
    bool playTurnOver(bool isAnimated, Callback onTurned = {});
    // Lays it down again, with its back up.
    void reset();
    // Turns it when its battle has begun, or a new boss has come, since the card was dealt. False when neither has.
    bool followBattle();

private:
    bool readBattle();
    void placeAt(float rotation);
    void updateShadow();

    std::string eventId;
    std::string spotId;
    std::string appearanceExpiredAt;
    bool isStarted = false;
    float degree = 0;
};

}

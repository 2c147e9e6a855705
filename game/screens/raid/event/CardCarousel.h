#pragma once

#include "game/screens/raid/event/RaidTarotQAVNode.h"

namespace korvan {

// The cards of a raid, dealt from the left to the right. A finger drags them along their circle; they coast, and spring
// back when the row's end has passed the middle of the screen.
class CardCarousel : public engine::Node {
public:
    using Cards = std::vector<engine::Ref<RaidTarotQAVNode>>;

    struct Ties {
        std::function<bool()> mayTouch;
        std::function<void(RaidTarotQAVNode&)> onTapped;
        std::function<void()> onArranged; // dealt, and those whose battle has begun are turned
    };

    // `middle` is where the row must not be dragged away from, across a quarter of the screen.
    static engine::Ref<CardCarousel> create(float middle, Ties ties)
    {
        return engine::create<CardCarousel>(middle, std::move(ties));
    }
    bool init(float middle, Ties ties);

    // Spots without a card are left out.
    void deal(const AssetToken& token, const std::string& eventMasterId, bool isAnimated);
    // Once they lie: turns those whose battle has begun or ended meanwhile.
    void followBattles();
    const Cards& getCards() const { return cards; }

private:
    void onDealt(bool isAnimated);
    void turnStarted(bool isAnimated);
    void finishArranging();

    bool beginTouch(const engine::Touch& touch);
    void drag(const engine::Touch& touch);
    void endTouch(const engine::Touch& touch);

    void move(float distance);
    void coast();
    void coastOneStep();
    // The card that has left the middle open on its outer side; null while none has.
    const RaidTarotQAVNode* findStrayEnd() const;
    // How much of the finger's way the cards follow.
    float getGive() const { return findStrayEnd() ? 0.5f : 1; }
    void springBack();

    AssetToken token;
    Ties ties;
    Cards cards;
    float middle = 0;
    size_t dealtCount = 0;
    float velocity = 0; // in points a frame
    bool isTap = false;
    bool isSnapping = false;
    bool isArranged = false;
};

}

#pragma once

#include "game/battle/actions/party/BattleAnimUnitBase.h"
#include "game/ui/animation/EffectList.h"

namespace korvan {

// A unit leaps into the dark, gathers its strength and shoots; after a white flash the shot arrives, close up on the
// enemy. One full-screen motion times it all: this class answers its events, and lets unit and enemy follow its movies.
class BattleAnimJumpAttack : public BattleAnimUnitBase {
public:
    using BattleAnimUnitBase::BattleAnimUnitBase;

protected:
    // The steps and the hit: BattleAnimJumpAttack.cpp

    ~BattleAnimJumpAttack() override;

    bool updateSwitchSubject(float seconds) override;
    bool updateJump(float seconds) override;

    // The camera cuts in at once, and leaves the effects and the labels where they are.
    void zoomInTo(Point target, float, float scale, bool isFar) override;
    void zoomOut(float duration) override;

private:
    static constexpr float DURATION_BG_FADE = 0.2f;
    static constexpr float DURATION_BLACK_BG_FADE_OUT = 0.8f;
    static constexpr float DURATION_MAP_FADE = 0.83f;
    static constexpr float DURATION_ZOOM_OUT = 0.83f;
    static constexpr float CIRCLE_OPACITY = 127.5f;

    // What was last taken from a movie that a figure follows.
    struct Follower {
        Point start; // the figure's
        Point movieStart;
        Point moviePosition;
        float alpha = 1;
        float scaleX = 1;
        float scaleY = 1;
    };

    void stepIn();
    void startMotion();
    void prepareQavEventHandler();
    void update(float seconds);
    void followUnit(const engine::QAV::Movie& movie);
    void followEnemy(const engine::QAV::Movie& movie);
    void onHit();
    void resolveDamage();
    void prepareAnimEnd();
    bool updateReturn(float seconds);
    void finish();

    // The backdrops, the effects and the camera: BattleAnimJumpAttackEffects.cpp

    void prepareBackground();
    void fadeInBackdrop(engine::Ref<Node>& backdrop, engine::Color color, int z);
    void fadeOutBackdrop(Node* backdrop, float duration);
    void fadeCircles(float opacity, float duration);
    engine::QAVNode* playBound(const std::string& file, const char* movie);
    void playCharge();
    void playBulletPrepare();
    void playBulletShoot();
    void startWhiteIn();
    void transitionToTarget();
    void playHit();
    const char* getMovieLabelFromElement() const;

    EffectList effects;
    engine::Ref<engine::QAVNode> motionNode;
    engine::Ref<engine::QAVNode> chargeNode;
    engine::Ref<Node> blackBackdrop;
    engine::Ref<Node> whiteBackdrop;

    Follower unit;
    Follower enemy;
    bool enemyFollowsMotion = true;
    float bigPictureExcess = 0; // how much higher the unit's picture is than a standard one
    Path unitWayBack; // of its picture, in its node

    bool isResolved = false;
    bool isEnding = false;
    float endElapsed = 0;
};

}

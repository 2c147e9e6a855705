#pragma once

#include "game/base/entryOf.h"
#include "game/battle/actions/BattleAnimRenderer.h"

namespace korvan {

class BikeEnemy;
class EnemySkillMaster;

// What all of the enemy's actions share: the cut-in of an interrupt, the zoom onto the enemy with its signboard and
// story, and the end of its turn. A plain skill only fills in its three effects and `execSkill`.
class BattleAnimEnemyBase : public BattleAnimRenderer {
public:
    static constexpr float ZOOM_IN_SCALE = 1.2f;
    static constexpr float ZOOM_IN_MAX_SCALE = 2.8f;
    static constexpr float ZOOM_IN_DURATION = 0.83f;
    static constexpr float ZOOM_OUT_DURATION = 0.5f;

    using BattleAnimRenderer::BattleAnimRenderer;

protected:
    // An animation that a step starts once and then waits for.
    struct Effect {
        bool isStarted = false;
        bool isFinished = false;

        // True the first time only.
        bool start() { return !std::exchange(isStarted, true); }
    };

    bool updateCutInSpecial(float seconds) override;
    bool updateSubject(float seconds) override;
    bool updateBullet(float seconds) override;
    bool updateTarget(float seconds) override;

    // Each marks its effect as finished, now or later.
    virtual void playSubjectEffect() { subjectEffect.isFinished = true; }
    virtual void playBulletEffect() { bulletEffect.isFinished = true; }
    virtual void playTargetEffect() { targetEffect.isFinished = true; }
    virtual void execSkill() {}
    // Takes the signboard down, lets the ride go on and shows the auras of the next skill.
    virtual void cleanup();

    // Every action has one but a counter attack and a regeneration.
    const EnemySkillMaster& getSkill() const;
    // A long-distance enemy that hasn't come close.
    bool isEnemyFar() const;
    // The edge of its picture that faces the party.
    Point getEnemyNearPoint() const;

    // Asks for the skill's story if it is due at this moment. True until it has been played.
    bool requestNovel(NovelTiming moment);
    // Once an action, and not after a cut-in.
    void playEnemySkillKanban();
    void hideAuras();
    // Hides the auras, darkens the screen and shows the signboard, unless a story comes between.
    void announceSkill();
    void zoomOntoEnemy();
    void zoomOntoFarEnemy(Point target);
    // Counts the subject step's time. True until the camera has arrived and the story that follows it has been played;
    // the signboard is up by then.
    bool updateZoom(float seconds);

    // On the enemy, at its size; finishes `effect` at its end, and at once for "".
    void playOnEnemy(const std::string& file, Effect& effect);
    // Over the whole screen.
    void playOverlay(const std::string& file, Effect& effect);
    std::function<void(const std::string&)> finisherOf(Effect& effect);
    // In the default container; nothing for a sound that the skill doesn't list.
    void playSkillSound(size_t index) const;

    // Lays the piece of road that the skill names ahead of the bike; nothing for one that names none.
    void insertStagePart();
    void takeNextSkill();
    // Fills the soul gauge by the skill's wait, lets the enemy take its next skill and marks the action as done.
    void finishSkill();

    Effect subjectEffect;
    Effect bulletEffect;
    Effect targetEffect;
    float extraEndWait = 0; // after the skill has taken effect

private:
    void playFaceEffect();

    Effect faceEffect;
    Effect cutIn;
    bool signboardShown = false;
};

}

#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"
#include "game/battle/actions/BattleAnimRendererArgs.h"
#include "game/battle/actions/SkillEffectSequence.h"
#include "game/battle/hud/BikeBattleAnimation.h"
#include "game/battle/rules/hits/landHit.h"
#include "game/ui/animation/ManualActionUpdater.h"

#include <array>

namespace korvan {

class BikeUnit;
struct DamageLabelArgs;

// Plays one battle action, and applies it on the way. The scene names the step, frame by frame, until the renderer
// says that it is over. A renderer may be dropped at any moment, so what it hands to a layer is wrapped in
// `whileAlive`; and its actions run on its own updater, so that they stand still whenever the battle does.
class BattleAnimRenderer : public engine::RefCounted, protected BattleAnimRendererArgs {
public:
    static constexpr float UNIT_ATTACK_DX = 100;
    static constexpr float DAMAGE_DX = 100;
    static constexpr float EFFECT_BULLET_OFFSET_BOTTOM = 50;
    static constexpr float ENEMY_BASE_WIDTH = 520;
    static constexpr float ZOOM_BACKGROUND_RATIO = 0.6f;
    static constexpr float ATTACK_UNIT_IN_DURATION = BikeBattleAnimation::ATTACK_UNIT_IN_DURATION;
    static constexpr float ATTACK_UNIT_OUT_DURATION = BikeBattleAnimation::ATTACK_UNIT_OUT_DURATION;
    static constexpr float TARGET_EFFECT_DURATION = BikeBattleAnimation::TARGET_EFFECT_DURATION;
    static constexpr float ENEMY_DEAD_DURATION = BikeBattleAnimation::ENEMY_DEAD_DURATION;
    static constexpr float BULLET_EFFECT_NORMAL_DURATION = 0.21f;
    static constexpr float KNOCK_BACKED_UNIT_RETURN_DURATION = 0.46f;
    static constexpr float PREPARE_ANIMATION_DURATION = 0.46f;
    static constexpr float CLEANUP_ANIMATION_DURATION = 0.25f;

    // The story of an enemy's skill: the renderer asks for it, and isn't stepped until the scene has played it.
    enum class NovelRequest { None, Requested, Played };
    enum class NovelTiming { None, BeforeZoom, AfterZoom };

    BattleAnimRenderer(AssetToken token, const BattleAnimRendererArgs& args);

    // True while the step goes on.
    bool updateScreen(float seconds, BattleAnimState state);
    // Before it is dropped in the middle of its action.
    virtual void cutShort() {}

    // What the scene holds back meanwhile: the ride, and the enemy's count towards its next action.
    bool isRidePaused() const { return ridePaused; }
    bool isEnemyCountPaused() const { return enemyCountPaused; }

    NovelRequest getNovelRequest() const { return novelRequest; }
    void setNovelRequest(NovelRequest request) { novelRequest = request; }
    std::string getNovelID() const;
    NovelTiming getNovelPlaybackTiming() const;

protected:
    using Node = engine::Node;
    using Point = engine::Point;

    // How far one step has come.
    struct Step {
        enum Phase { NOT_STARTED, RUNNING, DONE };

        Phase phase = NOT_STARTED;
        float elapsed = 0;

        // True the first time only.
        bool begin();
        // Passes its argument on, and is done once that is false.
        bool continueWhile(bool condition);
        bool isDone() const { return phase == DONE; }
    };

    struct Path {
        Point start;
        Point target;
    };

    ~BattleAnimRenderer() override;

    // The steps. Each gets the frame's time and is true while it goes on.
    virtual bool updateBeforeCleanUp(float);
    virtual bool updateCutInSpecial(float) { return false; }
    virtual bool updateCutInMultiSkill(float) { return false; }
    virtual bool updateFailedSkill(float) { return false; }
    virtual bool updateMiruSummon(float) { return false; }
    virtual bool updateSwitchSubject(float) { return false; }
    virtual bool updateJump(float) { return false; }
    virtual bool updateSubject(float) { return false; }
    virtual bool updateBullet(float) { return false; }
    virtual bool updateTarget(float) { return false; }
    virtual bool updateSwitchLeader(float) { return false; }
    virtual bool updateNoneEffect(float) { return false; }
    virtual bool updateDeadAnim(float seconds);
    virtual bool updateEndEffect(float) { return false; }
    virtual bool updateAfterCleanUp(float seconds);

    Step& step(BattleAnimState state) { return steps[static_cast<size_t>(state)]; }
    float getTotalElapsedTime() const;
    virtual float getKnockbackTime() const { return KNOCK_BACKED_UNIT_RETURN_DURATION; }
    // The frame's time, faster for an action that is sped up.
    float sped(float seconds) const;
    // Tells the queue that the action has been carried out.
    void markActionDone();
    // For what must not stay as it is when the renderer goes, sooner or later. It may only use what it holds itself.
    void undoWhenDropped(std::function<void()> undo) { undoings.push_back(std::move(undo)); }
    // In the container of the battle's actions; nothing for "" or an empty list.
    void playActionSound(const std::string& name) const;
    void playFirstActionSound(const std::vector<std::string>& names) const;

    // The camera. It is back at rest once the renderer has gone.
    virtual void zoomInTo(Point target, float duration, float scale, bool withBackground);
    virtual void zoomOut(float duration);
    virtual void moveCamera(Point offset, float duration);
    // All that the camera moves, but for the background.
    std::array<Node*, 4> getZoomedLayers() const;
    // For a camera that moves other layers: before one is moved, and to bring it back from that offset.
    void restoreWhenDropped(Node* layer);
    void pullBack(Node* layer, Point offset, float duration);

    // Tweens over a time that the caller keeps. A null node is ignored. A fade never runs backwards.
    static void fadeInProcess(Node* node, float duration, float elapsed);
    static void fadeOutProcess(Node* node, float duration, float elapsed);
    static void moveToProcess(Node* node, const Path& path, float duration, float elapsed);

    // The ways from where leader and enemy are to where they rest.
    Path getLeaderWayHome() const;
    Path getEnemyWayHome() const;
    // Fades the leader in and moves it along `leaderPath`.
    void bringLeaderIn(float elapsed);
    // The leader's blink when the party is hurt.
    void blinkLeader();
    void showDamageLabel(const DamageLabelArgs& label);

    // Flies the bullets in an arc to a far enemy, by the bullet step's time. True while they fly.
    bool updateBulletLongDistance(float duration, float baseScale);
    void removeBullets();

    // The rules of hitRules.h for this action, into the members below.
    void calcMiss();
    void calcBlock();
    void calcCritical();
    void calcDodge();
    void calcConvertSkill();

    AssetToken assetToken;
    ManualActionUpdater actionUpdater;
    NovelRequest novelRequest = NovelRequest::None;
    bool ridePaused = false;
    bool enemyCountPaused = false;

    Path leaderPath;
    Path attackUnitPath;
    Path enemyPath;
    Path bulletPath;
    float bulletDistance = 0; // the enemy's, when the bullet was fired
    std::vector<engine::Ref<engine::QAVNode>> bulletNodes;

    Point zoomOffset;
    Point backgroundZoomOffset;
    float zoomScale = 1;

    Hit hit;
    bool isDodge = false;
    bool isConvertSkill = false;
    std::shared_ptr<BikeUnit> blockUnit;

private:
    void startZoom(Node* layer, Point offset, float scale, float duration);
    void changeHpPhase();
    void playEnemyDeath();

    std::array<Step, static_cast<size_t>(BattleAnimState::AFTER_CLEAN_UP) + 1> steps;
    std::vector<std::function<void()>> undoings;
    engine::Ref<Node> sunkenRoad; // the action layer, between a zoom in and the zoom out
    bool enemyDeadEffectPlayed = false;
};

}

#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/app/SceneBase.h"
#include "game/platform/sound/ManagedSound.h"
#include "game/screens/results/duel/DuelBoards.h"
#include "game/screens/results/duel/DuelVerdict.h"
#include "game/screens/results/duel/MedalShow.h"
#include "game/screens/results/shared/MovieFollowers.h"
#include "game/screens/results/shared/RollingNumber.h"
#include "game/ui/widgets/TapThroughMessages.h"

#include <optional>

namespace engine {
class Label;
class Sprite;
}

namespace korvan {

// How a duel has ended: both leaders meet, the scores count up, and medals and perhaps a grade change hands. It plays
// by itself up to its messages, and the tap after those leads on.
//
// Each step waits for an event of one large animation. One that never comes only costs time: see LONGEST_STEP.
class BikeDeathPartyResultScene : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);

    // Null unless the duel's records of before and after are there. Without a callback it leads home.
    static engine::Ref<BikeDeathPartyResultScene> create(const AssetToken& token, Callback onFinished)
    {
        return engine::create<BikeDeathPartyResultScene>(token, std::move(onFinished));
    }
    BikeDeathPartyResultScene();
    bool init(const AssetToken& token, Callback onFinished);

    void update(float seconds) override;

protected:
    ~BikeDeathPartyResultScene() override;

private:
    using Side = DeathPartyResultSide;
    enum Step {
        FADE_IN_BG,
        MOVE_UNIT,
        SCORE_UP,
        JUDGE,
        UNIT_GLOW,
        SNATCH_GOLD_MEDAL,
        MOVE_SILVER_MEDAL,
        GRADE_UP,
        MESSAGE_INFO,
        END,
        LEFT,
    };

    void goOn();
    bool isSkipped(Step next) const;
    void begin();
    // Ends the present step, if nothing else has done so by then.
    Callback whenDone();
    void playScene(const char* label, const char* endEvent);
    void onEvent(const char* event, Callback handler);

    void addLeaders();
    engine::Ref<engine::Sprite> addLeader(Side side);
    void stateFadeInBg();
    void stateMoveUnit();
    void showNames();
    void stateScoreUp();
    void countScores(float seconds);
    void stateJudge();
    void stampResults() const;
    void stateUnitGlow();
    void lightUp(engine::Sprite& winner);
    void showStreaks() const;
    void stateGradeUp();
    void stateMessageInfo();

    bool onTouched();
    void leave();
    void showBonus();

    Callback onFinished;
    DuelRecords duel;
    DuelVerdict verdict;
    Step step = FADE_IN_BG;
    float stepSeconds = 0;

    engine::Ref<LayoutLoaderNode> layout;
    engine::Ref<engine::QAVNode> animation; // null when it can't be played
    std::optional<DuelBoards> boards;
    std::optional<MedalShow> medals;
    engine::Ref<engine::Sprite> leaders[2]; // by side; null without a picture
    MovieFollowers followers;
    RollingNumber scores[2];
    ManagedSound ticking;
    TapThroughMessages messages{ TapThroughMessages::Taps::AT_ONCE };
};

}

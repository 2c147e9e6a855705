#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/ui/DoubleTapCover.h"
#include "game/ui/widgets/TapThroughMessages.h"

#include <optional>

namespace korvan {

class LeaderPresentation;
class RankChangeView;
class SceneParams;
class ScoreSheet;

// What a ranking's run, or a duel's, has scored: the party is presented, the lines count up, and a new high score, the
// rewards and a change of rank follow. A tap always moves it on, except while two ranks change.
class BikeRankingResultScene : public SceneBase, public TakesTouchesAtOnce {
public:
    static void getRequiredAssets(AssetNames& names);
    static void getRequiredContentAssets(AssetNames& names, const SceneParams& battle);

    static engine::Ref<BikeRankingResultScene> create(
        const AssetToken& token, std::shared_ptr<SceneParams> battle, Callback onFinished);
    BikeRankingResultScene();
    bool initWithResult(const AssetToken& token, std::shared_ptr<SceneParams> battle, Callback onFinished);

    void update(float seconds) override;

protected:
    ~BikeRankingResultScene() override;

private:
    enum Step {
        OPENING,
        SCORE,
        SCORE_COUNTS,
        CLEAR_BONUS,
        CLEAR_BONUS_COUNTS,
        SPECIAL_BONUS,
        SPECIAL_BONUS_COUNTS,
        HIGH_SCORE,
        WAITING,
        REWARDS,
        RANK_TRANSITION,
        RANK_CHANGE,
        WAITING_FOR_THE_END,
        DONE,
    };

    void registerTouchHandler();
    bool onTouched();
    void skip();
    void goToNext();
    Callback leaving(Step left);
    void goToNextAfter(float seconds);
    void showHighScore();
    void showRankingTransition();
    void completeScene();

    int groupOfStep() const { return (step - SCORE) / 2; }
    bool isCounting() const
    {
        return step == SCORE_COUNTS || step == CLEAR_BONUS_COUNTS || step == SPECIAL_BONUS_COUNTS;
    }

    std::shared_ptr<SceneParams> battle;
    Callback onFinished;
    Step step = OPENING;
    std::unique_ptr<LeaderPresentation> leader;
    std::unique_ptr<ScoreSheet> sheet;
    std::unique_ptr<RankChangeView> rankChange;
    engine::Ref<engine::QAVNode> highScore;
    TapThroughMessages rewards;
};

}

/*
 * Shows the player overtaking a rival, as two rows that follow the parts of a movie. The
 * constructor fills both with the old ranks, show() starts the movie, and its events swap in the
 * new values, make the player's row shine and report the end. follow() must be called while the
 * movie plays to keep the rows and the number on their parts.
 */
#include "game/screens/results/ranking/RankChangeView.h"

#include "engine/scene/View.h"
#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/base/NumberUtil.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/flow/SceneParams.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/results/BikeRankingResultRankNode.h"
#include "game/screens/results/ranking/LeaderPresentation.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/widgets/shownName.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

// The player's row passes over the rival's, and the number lies above the movie.
enum Z { RIVAL = 8, PLAYER, ANIMATION, NUMBER };

std::string format(int64_t score)
{
    return NumberUtil::getNumberStringWithCommas(score);
}

}

RankChangeView::RankChangeView(const AssetToken& token, const SceneParams& battle, int64_t score)
    : token(token)
    , battle(battle)
    , score(score)
    , leaderImage(LeaderPresentation::getLeaderFrameImage())
{
    playersRow = BikeRankingResultRankNode::create(token, true, UserData::getInstance()->getName(), leaderImage,
        format(battle.getBikeQuest()->getOldHighscore()), battle.getPlayerOldRank());
    rivalsRow = BikeRankingResultRankNode::create(token, false, shownName(battle.getOtherName()),
        battle.getOtherLeaderUnitImage(), format(battle.getOtherScore()), battle.getOtherOldRank());
}

// The handlers refer to this instance, so it must outlive the movie. Without a movie no row is
// added and `onShown` runs at once.
void RankChangeView::show(Node& scene, std::function<void()> onShown)
{
    animation = QAVNode::create(assetPath(token, Resources::QAV::RankingChange));
    if (!animation)
        return onShown();
    animation->setPosition({ ScreenResolution::getOffsetXForSuperWideScreen(), visibleSize().height });
    auto& events = animation->getAnimation();
    // The flag lives in the handler and is kept between events, so a repeated event neither plays
    // the sound nor updates the rows again.
    events.AddEventHandler("changeRank", [this, hasChanged = false]() mutable {
        if (!std::exchange(hasChanged, true))
            changeRank();
    });
    events.AddEventHandler("showGlow", [this] { playersRow->shine(); });
    events.AddEventHandler("stop", std::move(onShown));

    // A better rank is a smaller number, so climbing from 12 to 9 shows 3.
    const int gained = battle.getPlayerOldRank() - battle.getPlayerNewRank();
    const auto number = Label::createWithBitmapFont(std::to_string(gained), assetPath(token, Resources::Font::Num03));
    scene.addChild(animation, ANIMATION);
    playLabel(animation, "scene", "start");
    scene.addChild(playersRow, PLAYER);
    scene.addChild(rivalsRow, RIVAL);
    scene.addChild(number, NUMBER);
    followers.add(playersRow, "MyInfo");
    followers.add(rivalsRow, "AnotherInfo");
    followers.add(number, "RankUpNumber");
    follow();
}

void RankChangeView::changeRank()
{
    playEffect(token, Resources::Sound::Success02);
    // The player gets a new score and rank. The rival's score stays the same and only the rank
    // changes.
    playersRow->updateValues(format(score), battle.getPlayerNewRank(), leaderImage);
    rivalsRow->updateValues(format(battle.getOtherScore()), battle.getOtherNewRank(), battle.getOtherLeaderUnitImage());
}

void RankChangeView::follow() const
{
    if (animation)
        followers.follow(*animation);
}

}

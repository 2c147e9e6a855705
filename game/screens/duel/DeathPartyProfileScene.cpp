/*
 * Builds a full-screen page for one side of a duel and decides where closing it leads. `open`
 * fetches the files that the two asset lists name, then `init` draws the deck, the player and the
 * ride and starts listening for touches. The view picks the source: the current deck, or one
 * side's units from the duel record. Touches share `closesOnTap`, `isDavoziPressed` and the action
 * tagged `HOLD`: a press starts the wait, a drag or a finished long press revokes the tap, and a
 * tap left standing at release closes the page or follows the mark. `heldUnits`, filled while the
 * deck is drawn, maps a pressed node to its unit.
 */
#include "game/screens/duel/DeathPartyProfileScene.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/input/fingers.h"
#include "engine/text/Label.h"
#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/NumberUtil.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/skills/LeaderSkillMaster.h"
#include "game/platform/links/DavoziUtil.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/duel/profile/DeathPartyLimitScene.h"
#include "game/screens/duel/profile/DuelProfile.h"
#include "game/screens/duel/widgets/DeathPartyGradeNode.h"
#include "game/screens/duel/widgets/duelParts.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/units/circles.h"
#include "game/ui/widgets/showText.h"
#include "game/ui/widgets/shownName.h"
#include "game/ui/widgets/silhouette.h"
#include "game/userdata/UserData.h"
#include "game/userdata/duels/DeathPartyStatus.h"

namespace korvan {

using namespace engine;

namespace {

// Tags by which nodes are looked up in the layout, so these numbers and the layout file have to
// change together.
enum Tag {
    TOTAL_HP = 3,
    TOTAL_COST = 6,
    SKILL_TEXT = 7,
    SKILL_NAME = 11,
    SCORE = 14,
    SCORE_FRAME = 16,
    GRADE = 18,
    NAME = 19,
    STREAK_MARK = 21,
    STREAK = 23,
    OPPONENT_MARK = 25,
    DIFFICULTY = 26,
    QUEST = 28,
    DAVOZI = 32,
    FIGURE = 38,
    SHADOW = 39,
    NOT_RIDDEN = 43,
    LEADER_SKILL_FRAME = 48,
};
// Seat n of a profile goes to entry n: seat 0 to tag 36, seat 4 to tag 20. `showDeck` runs over
// the profile's own size, so a profile may hold at most five units, and three artifacts below.
constexpr int UNITS[] = { 36, 35, 34, 33, 20 }; // the leader first
constexpr int ARTIFACTS[] = { 45, 46, 47 };

constexpr float STREAK_SCALE = 0.75f;
constexpr int SHADOW_OPACITY = 76;
constexpr int HOLD = 1; // the tag of the action that waits for a long press

// In the place of a layout's node, and as large.
void standIn(Node& replaced, const Ref<Node>& node)
{
    // The axes are scaled separately: a picture 100 wide and 100 high in a place of 120 by 110
    // gets 1.2 and 1.1. The replaced node stays in the tree and lends its size, centre and
    // z-order.
    const Size place = replaced.getContentSize();
    node->setScaleX(place.width / node->getContentSize().width);
    node->setScaleY(place.height / node->getContentSize().height);
    node->setAnchorPoint({ 0.5f, 0.5f });
    node->setPosition(replaced.getBoundingBox().center());
    replaced.getParent()->addChild(node, replaced.getLocalZOrder());
}

}

void DeathPartyProfileScene::open(const View& view, Callback beforePush)
{
    // The view is captured by value, because the files may arrive after the caller's own view is
    // gone.
    openScreen(filesOf<DeathPartyProfileScene>(view), [=](const AssetToken& token) {
        callIfSet(beforePush);
        return create(token, view);
    });
}

void DeathPartyProfileScene::showOpponent(Callback onFinished)
{
    // Both `isOwn` and `isCurrentDeck` stay false, which selects the opponent's recorded units.
    // `onClosed` takes the place of the pop in `close`, so it has to pop the scene itself.
    open({ .onClosed = [onFinished] {
        Director::getInstance().popScene();
        onFinished();
    } });
}

void DeathPartyProfileScene::getRequiredAssets(AssetNames& files)
{
    DeathPartyGradeNode::getRequiredAssets(files);
    // `close` may create that scene with this scene's token, so its files are fetched here too.
    DeathPartyLimitScene::getRequiredAssets(files);
    ArtifactNode::getRequiredAssets(files);
    getCircleAssets(files);
    addAssets(files, Resources::Layout::DeathPartyProfile2, Resources::Image::DAVOZI38);
}

void DeathPartyProfileScene::getRequiredContentAssets(AssetNames& files, const View& view)
{
    // Uses the same lookup as `init`, so the fetched pictures fit the drawn units as long as deck
    // and duel don't change in between.
    findProfile(view).addAssets(files);
}

DuelProfile DeathPartyProfileScene::findProfile(const View& view)
{
    // Comes before the duel is looked up, since the current deck can be shown without one.
    if (view.isCurrentDeck)
        return DuelProfile::ofCurrentDeck();
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    if (!duel)
        return {};
    return DuelProfile::ofRecord(view.isOwn ? duel->getMyUnits() : duel->getOtherUnits());
}

bool DeathPartyProfileScene::init(const AssetToken& granted, const View& shown)
{
    if (!SceneBase::init(granted))
        return false;
    view = shown;
    duel = UserData::getInstance()->getDeathPartyCurrent();
    layout = addScreenLayout(*this, token, Resources::Layout::DeathPartyProfile2, 1);

    showDeck(findProfile(view));
    showPlayer();
    showRide();
    addListener({
        .onBegan = [this](const Touch& touch) { return beginTouch(touch.location); },
        .onMoved =
            [this](const Touch& touch) {
                // A small tremble still counts as a tap. Beyond the limit the tap is lost for
                // good, even if the finger comes back, because `closesOnTap` is set again at the
                // next touch.
                if (touch.getDistanceFromStart() < SHORTEST_DRAG)
                    return;
                stopActionByTag(HOLD);
                closesOnTap = false;
            },
        .onEnded = [this](const Touch& touch) { endTouch(touch.location); },
        .onCancelled = [this](const Touch&) { stopActionByTag(HOLD); },
    });
    return true;
}

// The deck

void DeathPartyProfileScene::showDeck(const DuelProfile& profile)
{
    // The small pictures enter `heldUnits` before the large figure. `beginTouch` takes the first
    // hit, so where they overlap, the small picture wins.
    for (size_t seat = 0; seat < profile.units.size(); ++seat)
        showUnit(profile.units[seat], UNITS[seat]);
    showFigure(profile.units.front());
    showLeaderSkill(profile.units.front());

    for (size_t place = 0; place < profile.artifacts.size(); ++place) {
        const auto& artifact = profile.artifacts[place];
        Node* slot = layout->child(ARTIFACTS[place]);
        // Set before the check for an artifact, so an empty place stays visible unless the profile
        // hides it.
        slot->setVisible(!profile.hidesArtifactPlace[place]);
        if (!artifact)
            continue;
        const auto thumbnail = ArtifactNode::create(token);
        thumbnail->setFavoriteSpriteEnabled(false);
        thumbnail->setArtifact(artifact);
        UIUtil::fitAddChild(slot, thumbnail);
    }
    layout->write(TOTAL_COST, std::to_string(profile.cost));
    layout->write(TOTAL_HP, std::to_string(profile.hp));
}

void DeathPartyProfileScene::showUnit(const std::shared_ptr<Unit2>& unit, int tag)
{
    // An empty seat keeps the layout's node, while a unit whose picture can't be created hides it.
    // Neither is added to `heldUnits`, so neither reacts to a long press.
    if (!unit)
        return;
    Node* place = layout->child(tag);
    const auto picture = Sprite::create(assetPath(token, unit->getUnitMaster()->getFrameImagePath()));
    if (!picture)
        return place->setVisible(false);
    standIn(*place, picture);
    heldUnits.emplace_back(picture, unit);
}

void DeathPartyProfileScene::showFigure(const std::shared_ptr<Unit2>& leader)
{
    const auto picture = leader ? Sprite::create(assetPath(token, leader->getUnitMaster()->getImagePath())) : nullptr;
    if (!picture)
        return layout->hideChildren({ FIGURE, SHADOW });

    Node* place = layout->child(FIGURE);
    picture->setPosition(place->getBoundingBox().center());
    layout->addChild(picture, place->getLocalZOrder());
    // The layout's node is what can be held, not the picture, so the touch area doesn't vary with
    // the size of the artwork.
    heldUnits.emplace_back(place, leader);

    const auto shadow = createSilhouette(*picture, Color::BLACK);
    shadow->setOpacity(SHADOW_OPACITY);
    shadow->setPosition(layout->child(SHADOW)->getBoundingBox().center());
    layout->addChild(shadow, layout->child(SHADOW)->getLocalZOrder());
    // The last argument is one more than the distance from figure to shadow. With z-orders 5 and 3
    // it is 3, and 5 - 3 = 2 lies just below the shadow.
    standOnCircles(*picture, token, *leader->getUnitMaster(), leader->getLimitBreakRank(),
        picture->getLocalZOrder() - shadow->getLocalZOrder() + 1);
}

void DeathPartyProfileScene::showLeaderSkill(const std::shared_ptr<Unit2>& leader)
{
    const auto skill = leader ? leader->getUnitMaster()->getLeaderSkillMaster() : nullptr;
    showTextUnlessEmpty(layout->child<Label>(SKILL_NAME), skill ? skill->getName() : "");
    // A skill without a name counts as no skill, so its description is dropped as well. The frame
    // below is shown either way.
    showTextUnlessEmpty(
        layout->child<Label>(SKILL_TEXT), skill && !skill->getName().empty() ? skill->getDescription() : "");
    layout->child(LEADER_SKILL_FRAME)->setVisible(true);
}

// The player

void DeathPartyProfileScene::showPlayer()
{
    const auto* player = UserData::getInstance();
    const auto standing = player->getDeathPartyStatus();
    const auto opponent = duel ? duel->getOtherUserInfo() : nullptr;
    // Starts with the opponent's numbers from the duel. One's own come from the player's standing
    // instead and so don't need a duel; a missing record counts as 0.
    int grade = duel ? duel->getOtherGrade() : 0;
    int wins = duel ? duel->getOtherContinuousWinCount() : 0;
    if (view.isOwn) {
        grade = standing ? standing->getGrade() : 0;
        wins = standing ? standing->getContinuousWinCount() : 0;
    }
    showTextUnlessEmpty(layout->child<Label>(NAME),
        view.isOwn     ? player->getName()
            : opponent ? shownName(opponent->getName())
                       : "");
    layout->child(OPPONENT_MARK)->setVisible(!view.isOwn);
    layout->write(STREAK, std::to_string(wins));
    layout->write(STREAK_MARK, "W");
    for (const int tag : { STREAK, STREAK_MARK })
        layout->child(tag)->setScale(STREAK_SCALE);
    standIn(*layout->child(GRADE), DeathPartyGradeNode::create(token, grade));
    showDavoziMark(layout->child(DAVOZI), token, duel && areBothInDavozi(*duel));
}

void DeathPartyProfileScene::showRide()
{
    // The current deck counts as not ridden even while a duel is on record.
    if (view.isCurrentDeck || !duel) {
        layout->hideChildren({ QUEST, DIFFICULTY, SCORE, SCORE_FRAME });
        return layout->write(NOT_RIDDEN, tableText("death_Death_partry_not_played"));
    }
    const auto quest = getNamed<QuestMaster>(duel->getQustMasterId());
    const int difficulty = view.isOwn ? duel->getMyQuestDifficulty() : duel->getOtherQuestDifficulty();
    showTextUnlessEmpty(layout->child<Label>(QUEST), quest ? quest->getName() : "");
    showTextUnlessEmpty(
        layout->child<Label>(DIFFICULTY), difficulty < 1 ? "" : tableText("death_Death_Party_Profile.26", difficulty));
    const std::string score = getScore();
    showTextUnlessEmpty(layout->child<Label>(SCORE), score);
    // Depends on the empty string from `getScore`; the "--" of an opponent who didn't ride is a
    // score here and hides this label.
    layout->child(NOT_RIDDEN)->setVisible(score.empty());
}

// A host learns the opponent's score with the result.
std::string DeathPartyProfileScene::getScore() const
{
    // `showRide` has returned by now if there is no duel, so `duel` is used without a check.
    if (view.isOwn)
        return NumberUtil::getNumberStringWithCommas(duel->getMyScore());
    if (duel->isHost() && duel->getMatchingStatus() != DeathPartyCurrent::RESULT_FETCHED)
        return "";
    const int result = duel->getOtherResult();
    // Both conditions are needed for "--": a score of 0 after any other result is printed as a
    // number, and so is a score above 0 on a closed or declined duel.
    const bool neverRode = result == DeathPartyCurrent::CLOSED || result == DeathPartyCurrent::DECLINED;
    return duel->getOtherScore() == 0 && neverRode ? "--"
                                                   : NumberUtil::getNumberStringWithCommas(duel->getOtherScore());
}

// Touches

bool DeathPartyProfileScene::isOnDavozi(Point location) const
{
    const Node* mark = layout->child(DAVOZI);
    // A hidden mark still has a place on the screen, so visibility is tested as well.
    return mark->isVisible() && UIUtil::containLocation(mark, location);
}

bool DeathPartyProfileScene::beginTouch(Point location)
{
    closesOnTap = true;
    isDavoziPressed = isOnDavozi(location);
    const auto held = std::ranges::find_if(
        heldUnits, [&](const auto& entry) { return UIUtil::containLocation(entry.first, location); });
    // The touch is claimed off the units too, since a tap there has to reach `endTouch` to close
    // the page.
    if (held == heldUnits.end())
        return true;
    const auto showPage = actions::after(LONG_PRESS_SECONDS, [this, unit = held->second] {
        // Without this, lifting the finger after the long press would close this scene as well.
        closesOnTap = false;
        UnitStatusScene::showRecordedUnit(unit, false);
    });
    runAction(showPage, HOLD);
    return true;
}

void DeathPartyProfileScene::endTouch(Point location)
{
    // Comes first, so that a short press can't open the unit's page after the finger is gone.
    stopActionByTag(HOLD);
    if (!closesOnTap)
        return;
    // Press and release must both hit the mark. A finger that slips off it by less than a drag
    // closes the page instead.
    if (isDavoziPressed && isOnDavozi(location))
        return DavoziUtil::openDavoziProfileScheme(
            view.isOwn ? UserData::getInstance()->getID() : duel->getOtherUserInfo()->getId());
    MenuSound::play(MenuSound::CANCEL);
    close();
}

void DeathPartyProfileScene::onAndroidBackKeyPressed()
{
    if (isShowingDialog())
        return SceneBase::onAndroidBackKeyPressed();
    if (!isBackKeyAllowed())
        return;
    playBackKeySound();
    close();
}

void DeathPartyProfileScene::close()
{
    // A second tap or back key during the transition stops here; otherwise it could pop one scene
    // too many or call back twice.
    if (std::exchange(isClosing, true))
        return;
    // Takes precedence over `onClosed`, which isn't called in this case.
    if (view.leadsToLimit)
        Director::getInstance().replaceScene(DeathPartyLimitScene::create(token));
    else if (view.onClosed)
        view.onClosed();
    else
        Director::getInstance().popScene();
}

}

/*
 * Shows the party of a run by letting nodes follow the named parts of a movie. The constructor
 * starts the movie, adds the leader, the small pictures and the circles to the scene, and
 * registers each with `followers` under the name of its part. From then on follow() has to be
 * called as the movie plays, since it is what moves the nodes. Events of the movie take the white
 * off the leader and report that the presentation is done. Both groups of assets must be loaded
 * before an instance is made.
 */
#include "game/screens/results/ranking/LeaderPresentation.h"

#include "engine/actions/Actions.h"
#include "engine/scene/View.h"
#include "game/assets/assetPath.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/decks/DeckInfoUtil.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/platform/sound/playEffect.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/units/circles.h"
#include "game/ui/widgets/silhouette.h"
#include "game/userdata/UserData.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;

namespace {

// The shadow lies under the leader and the white silhouettes over everything else here.
enum Z { ANIMATION = 3, CIRCLE, SHADOW, LEADER = 7, THUMBNAILS, SILHOUETTES = 100 };

constexpr float WHITENESS_FADES = 0.5f;

}

// The current deck, adapted to the quest if there is one. The assets and the presentation both use
// it, so they agree on the party.
Deck LeaderPresentation::getDeckOfRun()
{
    const auto& quest = BikeState::getInstance()->getQuest();
    const Deck deck = UserData::getInstance()->getCurrentDeck();
    return quest ? DeckInfoUtil::getDeckForQuest(*quest->getQuestMaster(), deck) : deck;
}

std::string LeaderPresentation::getLeaderFrameImage()
{
    const auto leader = getDeckOfRun().getUnit(Deck::LEADER);
    return leader ? leader->getUnitMaster()->getFrameImagePath() : "";
}

void LeaderPresentation::getRequiredAssets(AssetNames& names)
{
    ArtifactNode::getRequiredAssets(names);
    getCircleAssets(names);
    addAssets(names, Resources::QAV::ScoreResult, Resources::Sound::Tamashiiicon);
}

// Has to name what the constructor will show: the large picture of the first unit only, the frame
// of every unit, and the artifacts in the slots that the leader can carry.
void LeaderPresentation::getRequiredContentAssets(AssetNames& names)
{
    const Deck deck = getDeckOfRun();
    const auto units = deck.getUnits();
    if (!units.empty())
        names.insert(units.front()->getUnitMaster()->getImagePath());
    for (const auto& unit : units)
        names.insert(unit->getUnitMaster()->getFrameImagePath());
    for (int slot = 0; slot < Deck::ARTIFACT_COUNT; ++slot) {
        if (deck.canLeaderCarry(slot))
            ArtifactNode::getRequiredContentAssets(names, deck.getArtifact(slot));
    }
}

LeaderPresentation::LeaderPresentation(const AssetToken& token, Node& scene, std::function<void()> onPresented)
    : token(token)
    , scene(scene)
    , animation(QAVNode::create(assetPath(token, Resources::QAV::ScoreResult)))
{
    // Without the movie nothing is added to the scene, but the caller must still hear that it can
    // go on.
    if (!animation) {
        onPresented();
        return;
    }
    animation->setPosition({ ScreenResolution::getOffsetXForSuperWideScreen(), visibleSize().height });
    // Handlers are in place before the movie starts below, so no event is missed. This one refers
    // to the instance, which must therefore stay alive and in place while the movie plays.
    animation->getAnimation().AddEventHandler("clearUnitColor", [this] {
        playEffect(this->token, Resources::Sound::Tamashiiicon);
        // Looked up only when the event comes, as the white is made further down, and not at all
        // if the leader has no picture.
        if (whiteness)
            whiteness->runAction(actions::sequence({ actions::fadeOut(WHITENESS_FADES), actions::removeSelf() }));
    });
    animation->getAnimation().AddEventHandler("startCountScore", std::move(onPresented));
    scene.addChild(animation, ANIMATION);
    playLabel(animation, "scene", "start");

    const Deck deck = getDeckOfRun();
    const auto units = deck.getUnits();
    if (!units.empty())
        addLeader(*units.front());
    // The movie numbers its parts from 1. The number moves on even if a picture can't be made, so
    // the third unit is always at UnitThumbnail3.
    for (int place = 1; const auto& unit : units) {
        const std::string path = assetPath(token, unit->getUnitMaster()->getFrameImagePath());
        add(Sprite::create(path), fmt::format("UnitThumbnail{}", place++), THUMBNAILS);
    }
    // Here only carried artifacts count, so that they stand without gaps: those in slots 0 and 2
    // go to ArtifactThumbnail1 and ArtifactThumbnail2.
    for (int slot = 0, place = 1; slot < Deck::ARTIFACT_COUNT; ++slot) {
        const auto carried = deck.canLeaderCarry(slot) ? deck.getArtifact(slot) : nullptr;
        if (!carried)
            continue;
        auto artifact = ArtifactNode::create(token);
        artifact->setFavoriteSpriteEnabled(false);
        artifact->setArtifact(carried);
        artifact->setAnchorPoint(ANCHOR_CENTER);
        add(artifact, fmt::format("ArtifactThumbnail{}", place++), THUMBNAILS);
    }
    // Puts the nodes in place at once, before they are first drawn.
    follow();
}

// Accepts null, so callers can pass on a node whose creation failed.
void LeaderPresentation::add(Ref<Node> node, std::string movie, int z)
{
    if (!node)
        return;
    scene.addChild(node, z);
    followers.add(std::move(node), std::move(movie));
}

void LeaderPresentation::addLeader(const Unit2& leader)
{
    picture = Sprite::create(assetPath(token, leader.getUnitMaster()->getImagePath()));
    if (picture)
        addSilhouettes();
    addCircles(leader);
}

void LeaderPresentation::addSilhouettes()
{
    add(picture, "Unit", LEADER);
    for (const char* movie : { "UnitWhite1", "UnitWhite2", "UnitWhite3" })
        add(createSilhouette(*picture, Color::WHITE), movie, SILHOUETTES);
    add(createSilhouette(*picture, Color::BLACK), "UnitShadow", SHADOW);
    // Gets no part in the movie, unlike the silhouettes above; it goes with the clearUnitColor
    // event or with skip().
    whiteness = addSilhouette(picture, Color::WHITE);
}

void LeaderPresentation::addCircles(const Unit2& leader)
{
    const UnitMaster& unit = *leader.getUnitMaster();
    const int rank = leader.getLimitBreakRank();
    // Two circles are shown: this one stands still at its labels as the ground, and the one below
    // it keeps its animation.
    if (const auto ground = createCircleNode(token, unit.getElement(), unit.getRarity(), false)) {
        stopAtLabel(ground, "scene", "vertical");
        stopAtLabel(ground, "magicCircle", "black");
        add(ground, "MagicCircleBg", CIRCLE);
    }
    add(createCircleNode(token, unit.getElement(), unit.getRarity(), false), "MagicCircle", CIRCLE);
    if (rank < 1)
        return;
    // The ring comes in two halves that follow the same part of the movie. The back one lies below
    // the leader and the front one above, so that it seems to run around the picture.
    add(createCircleLimitBreakNode(token, unit.getElement(), rank, CircleSide::Back, false), "MagicCircle", CIRCLE);
    add(createCircleLimitBreakNode(token, unit.getElement(), rank, CircleSide::Front, false), "MagicCircle",
        THUMBNAILS);
}

void LeaderPresentation::follow() const
{
    if (animation)
        followers.follow(*animation);
}

void LeaderPresentation::skip() const
{
    stopAtLabel(animation, "scene", "skip");
    // Removed directly, so that it does not depend on the clearUnitColor event.
    if (whiteness)
        whiteness->removeFromParent();
}

}

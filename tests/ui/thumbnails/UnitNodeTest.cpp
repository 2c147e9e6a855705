/*
 * Checks the thumbnail of a unit: its picture and marks, the profile and home views, the stepper
 * for a count, and its answers to a finger. Most tests change the one node step by step and
 * compare parts(), the tags of what is visible, with an expected string. Marks that take turns do
 * so by opacity and stay in that string, so watchTurns() follows them over time.
 */
#include "game/ui/thumbnails/UnitNode.h"
#include "game/app/SceneBase.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/widgets/UnitCountNode.h"
#include "tests/support/Masters.h"
#include "tests/ui/thumbnails/Thumbnails.h"

namespace {

using namespace korvan;
using namespace support;
using Level = UnitNode::LevelLabelMode;
using Yellow = UnitNode::CenterYellowLabelMode;

std::shared_ptr<Unit2> unitOf(const char* kind, int level = 5, Unit2::Abilities abilities = {})
{
    return std::make_shared<Unit2>(kind, level, 1, 0, std::move(abilities));
}

class UnitThumbnail : public ThumbnailScreen {
protected:
    std::string parts() const { return describe(*node); }
    std::string face() const { return pictureOf(node->getFrameFaceSprite()); }

    // Which of two marks can be seen in each of four turns.
    std::string watchTurns(const engine::Node* first, const engine::Node* second)
    {
        std::string turns;
        for (int turn = 0; turn < 4; ++turn) {
            // A turn lasts 1.6 seconds and is looked at halfway, away from the change itself. Four
            // turns are two full rounds, so a second watch right after the first begins with the
            // first mark again.
            wait(0.8f);
            turns += std::string(first->getOpacity() > 0 ? "1" : "") + (second->getOpacity() > 0 ? "2" : "");
            wait(0.8f);
        }
        return turns;
    }

    engine::Ref<UnitNode> node = place(UnitNode::create(token()));
};

TEST_F(UnitThumbnail, AUnitChangesThePictureAndTheFrameAndLeavesTheMarks)
{
    EXPECT_EQ(parts(), "38");
    node->setUnit(unitOf("1"));
    node->setFavoriteSpriteVisibility(true);
    node->setLevelLabelMode(Level::Level);
    EXPECT_EQ(std::pair(parts(), face()), (std::pair<std::string, std::string>("12:Lv 5 24 33 38", "face0001")));

    // A null unit and one of an unknown kind are treated alike: frame 33 goes and the face falls
    // back to the default, while the level text and the favourite mark stay.
    for (const auto& nobody : { UnitNode::Unit(), unitOf("9999") }) {
        node->setUnit(nobody);
        EXPECT_EQ(parts(), "12:Lv 5 24 38");
        EXPECT_EQ(face(), "unit_thumbnail_38");
    }
}

TEST_F(UnitThumbnail, EachCallShowsItsMarkInPlaceOfTheLastOneOfItsKind)
{
    node->setUnit(unitOf("1", 30));
    // Rarity 7 puts 90 in the place of the unit's own frame and 8 shows none. Level 30 reads MAX,
    // a custom text waits for the Custom mode, Add and Leader share label 15, and a count sprite
    // of 1 is tag 85, of 10 tag 76, and of 11 nothing.
    const std::pair<std::function<void()>, const char*> steps[] = {
        { [&] { node->setRarity(7); }, "38 90" },
        { [&] { node->setRarity(8); }, "38" },
        { [&] { node->setLevelLabelMode(Level::Level); }, "12:Lv MAX 38" },
        { [&] { node->setCustomLevelLabelString("+3"); }, "12:Lv MAX 38" },
        { [&] { node->setLevelLabelMode(Level::Custom); }, "12:+3 38" },
        { [&] { node->setCustomLevelLabelString("+4"); }, "12:+4 38" },
        { [&] { node->setLevelLabelMode(Level::Hidden); }, "38" },
        { [&] { node->setAddLabelVisibility(true); }, "15:Add 38" },
        { [&] { node->setShowLeaderVisible(true); }, "15:Leader 38" },
        { [&] { node->setRemoveVisible(false); }, "38" },
        { [&] { node->setCenterYellowLabelMode(Yellow::InADeck); }, "18:In use 38" },
        { [&] { node->setCenterYellowLabelMode(Yellow::BeingEnhanced); }, "18:Base 38" },
        { [&] { node->setCenterYellowLabelMode(Yellow::Hidden); }, "38" },
        { [&] { node->setVisibleCountSprite(1); }, "38 85" },
        { [&] { node->setVisibleCountSprite(10); }, "38 76" },
        { [&] { node->setVisibleCountSprite(11); }, "38" },
        { [&] { node->setPossessionCount(12); }, "38 74:x12" },
        { [&] { node->setPossessionCount(0); }, "38" },
    };
    for (const auto& [change, expected] : steps) {
        change();
        EXPECT_EQ(parts(), expected);
    }
}

TEST_F(UnitThumbnail, TheAbilityLevelTakesTurnsWithMaxOnceAllAreRaised)
{
    node->setUnit(unitOf("2", 5, { std::make_shared<UnitAbility>("1", 3) }));
    EXPECT_EQ(parts(), "20:3 22 25 33 38");
    EXPECT_EQ(watchTurns(node->getAbilityLevelLabel(), node->getAbilityLevelMaxSprite()), "1212");

    node->setUnit(unitOf("2", 5, { std::make_shared<UnitAbility>("1", 2) }));
    // This is the middle of the second turn, when MAX would show if the alternation of the unit
    // before were still running.
    wait(2.4f);
    EXPECT_EQ(parts(), "20:2 25 33 38");
    EXPECT_EQ(node->getAbilityLevelLabel()->getOpacity(), 255);

    node->abilityLabelHidden = true;
    node->setAbilityLabel();
    EXPECT_EQ(parts(), "33 38");
}

TEST_F(UnitThumbnail, MarksThatShareAPlaceTakeTurnsHoweverOftenItIsReused)
{
    const float relationY = node->getRelationLabel()->getPositionY();
    for (int use = 0; use < 3; ++use) {
        // Each round is cut off partway by the next, so leftover animations or a label moved a
        // little further each time would show in the checks below.
        wait(0.7f);
        node->setStatusLabelVisibility(true);
        node->setProfileIconVisibility(true, true);
        node->setRelationLabel("Her sister");
    }
    EXPECT_EQ(watchTurns(node->getStatusLabel(), node->getLevelLabel()), "1212");
    EXPECT_EQ(watchTurns(node->getProfileIconSprite(), node->getVoiceIconSprite()), "1212");
    EXPECT_EQ(node->getRelationLabel()->getPositionY(), relationY);
}

TEST_F(UnitThumbnail, TheVeilAndTheElementFrameFollowTheKindOfUnit)
{
    Masters::put("skill", R"([{ "id": "900", "is_sphere": true }])");
    // The table counts elements from 1; the sixth has no frame.
    Masters::put("unit", R"([{ "id": "91", "element": "Water", "sub_elements": [4] },
        { "id": "92", "element": "Dark", "sub_elements": [1], "skill_master_id": "900" },
        { "id": "93", "element": "Fire", "sub_elements": [6] }])");
    const std::pair<const char*, const char*> kinds[] = { { "5", "37 39" }, { "91", "48 65" }, { "92", "60 89" },
        { "93", "65" } };
    for (auto [kind, expected] : kinds) {
        // Kind 93 gets no new frame, so the one of 92 has to be cleared first. Its lone 65 is the
        // veil, which 91 has too, beside its frame 48.
        node->resetElementFrameSprite();
        node->setElementFrameSprite(unitOf(kind));
        node->setPenetrationSpriteVisibilityFromUnit(true, unitOf(kind));
        EXPECT_EQ(parts(), expected) << kind;
    }
    node->setPenetrationSpriteVisibility(false);
    EXPECT_FALSE(node->penetrationSpriteIsVisible());
}

TEST_F(UnitThumbnail, TheProfileViewShowsAsMuchAsTheBookKnows)
{
    device.update("unit_book",
        R"([{ "unit_master_id": "21", "status": "gained" }, { "unit_master_id": "2", "status": "not_gained" }])");
    // Unit 21 is gained, 2 is listed but not gained, and 3 isn't in the book, so its face stays
    // the default one. The home view leaves out 67 and 73.
    const struct {
        const char* kind;
        const char* inTheBook;
        const char* atHome;
        const char* face;
    } cases[] = {
        { "2", "37 38 67 72", "37 38 72", "face0002" },
        { "3", "14 28 37 67 72", "14 28 37 72", "unit_thumbnail_38" },
        { "27", "14 27 37", "14 27 37", "unit_thumbnail_38" }, // it has no profile
        { nullptr, "38", "38", "unit_thumbnail_38" },
        { "21", "38 67 72 73", "38 72", "face0021" },
    };
    for (auto [kind, inTheBook, atHome, picture] : cases) {
        node->setUnit(kind ? unitOf(kind) : nullptr);
        // Takes away the frame that setUnit() chose, which would otherwise add a tag such as 33 to
        // the lists.
        node->setRarity(0);
        node->setHomeUnitView();
        EXPECT_EQ(parts(), atHome);
        node->setProfileView();
        EXPECT_EQ(parts(), inTheBook);
        EXPECT_EQ(face(), picture);
    }
}

TEST_F(UnitThumbnail, HasOneStepperAtMostWhichMayGoWhileItAppears)
{
    // Without a stepper, removing does nothing and the callback of showCoutNode() is dropped. The
    // second callback is dropped too, because its stepper is replaced before it has appeared.
    node->removeCountNode();
    node->showCoutNode([this](engine::Rect) { trail += "none "; });
    node->createCountNode(1, 3);
    node->showCoutNode([this](engine::Rect) { trail += "replaced "; });
    node->createCountNode(1, 3);
    node->showCoutNode([this](engine::Rect box) { trail += box.contains(THUMBNAIL_MIDDLE) ? "shown" : "elsewhere"; });
    wait(0.5f);
    EXPECT_EQ(trail, "shown");
    EXPECT_EQ(node->getChildren().size(), 2u);

    node->removeCountNode();
    EXPECT_FALSE(node->isVisibleCountNode());
}

TEST_F(UnitThumbnail, LiftingTheFingerOverItIsAPressWhateverCameBefore)
{
    node->setUnit(unitOf("4"));
    node->setOnPressed([this](auto unit) { trail += "press" + unit->getUnitMasterId(); });
    node->setOnLongPressed([this](auto) { trail += "long "; });
    EXPECT_EQ(touch(0, 0.3f), "press4");
    // Unlike with the bike part, a long press here is followed by the press when the finger lifts.
    // Moving 20 only cancels the long press, and moving 80 ends outside the thumbnail.
    EXPECT_EQ(touch(19, 0.6f), "long press4");
    EXPECT_EQ(touch(20, 0.6f), "press4");
    EXPECT_EQ(touch(80, 0.6f), "");
    node->setVisible(false);
    EXPECT_EQ(touch(0, 0.6f).find("long"), std::string::npos);
}

TEST_F(UnitThumbnail, SurvivesWhatItsCallbacksDoToTheScreen)
{
    node->setOnLongPressed([](auto) { engine::Director::getInstance().pushScene(SceneBase::create()); });
    node->setOnPressed([this](auto) {
        trail += "press";
        // Clearing the member before the removal makes the node lose both its place and the
        // fixture's reference within its own callback.
        std::exchange(node, nullptr)->removeFromParent();
    });
    EXPECT_EQ(touch(0, 0.6f), "");
    back();
    wait(0.35f);
    // No time passes here, as a long press would push another scene.
    EXPECT_EQ(touch(0, 0), "press");
}

}

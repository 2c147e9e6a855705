/*
 * Checks owned artifacts against the sample master data, first the values they take from their
 * kind, then what a thumbnail shows and reports for them. The thumbnail tests start from a node
 * holding artifact 8 of kind 3. They compare a description of its visible parts, the name of its
 * picture, or trail, to which the callbacks append.
 */
#include "game/userdata/units/Artifact.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/thumbnails/listenForPresses.h"
#include "game/userdata/settings/UnitBoxSortType.h"
#include "tests/support/Masters.h"
#include "tests/ui/thumbnails/Thumbnails.h"

namespace {

using namespace korvan;
using namespace support;

TEST(Artifact, JoinsItsRowWithItsKindAndIsBlankWithoutThem)
{
    Device device;
    Masters::loadSample();
    device.signIn();
    device.update("artifact_box", R"({ "id": "8", "artifact_master_id": "3", "favorite": true })");

    auto owned = Artifact::get("8");
    EXPECT_TRUE(owned->getFavorite());
    EXPECT_EQ(std::tuple(owned->getMaxHp(), owned->getAttack(), owned->getHeal(), owned->getRarity()),
        std::tuple(240, 100, 32, 4));
    EXPECT_EQ(owned->getFrameImagePath(), "artifact/image/frame/face0003.png");
    // An id that isn't owned yields a blank artifact, not null, so callers can read from it
    // without a check.
    EXPECT_EQ(Artifact::get("9")->getID(), "");

    // This constructor takes the id of a kind. The picture path is built from that id even though
    // no such kind exists.
    Artifact unknown("12345");
    EXPECT_FALSE(unknown.getArtifactMaster());
    EXPECT_EQ(unknown.getImagePath(), "artifact/image/big/big12345.png");
}

TEST(Artifact, SuitsUnitsOfItsElementAndItsRaces)
{
    Masters::loadSample();
    // The unit is of Water, so the Fire case below can suit it only through sub_elements.
    Masters::put("unit", R"([{ "id": "91", "element": "Water", "sub_elements": [1], "race_master_id": "2" }])");
    // Element and race must both fit. Race 1 opens the artifact to every race only when it stands
    // alone: beside 3 it counts as an ordinary race, and the unit's race 2 is then missing.
    const struct {
        const char* element;
        const char* races;
        bool suits;
    } cases[] = {
        { "Water", "[]", true },
        { "Fire", "[]", true },
        { "Dark", "[]", false },
        { "Water", R"(["1"])", true }, // alone it means every race
        { "Water", R"(["1", "3"])", false },
        { "Water", R"(["3", "2"])", true },
        { "Water", R"(["3"])", false },
    };
    for (auto [element, races, suits] : cases) {
        Masters::put(
            "artifact", fmt::format(R"([{{ "id": "9", "element": "{}", "race_master_ids": {} }}])", element, races));
        EXPECT_EQ(Artifact("9").isCompatible(std::make_shared<Unit2>("91", 1, 1, 0)), suits) << element << races;
        // An empty first argument doesn't suit in any of these cases, even with races given.
        EXPECT_FALSE(Artifact("9").isCompatible({}, { "1", "2", "3" }));
    }
}

class ArtifactThumbnail : public ThumbnailScreen {
protected:
    ArtifactThumbnail() { node->setArtifact(atlas); }

    // Built straight from JSON, without an entry in the player's box. The parsed value lives only
    // until this initialiser ends.
    std::shared_ptr<Artifact> atlas =
        Artifact::create(parseJson(R"({ "id": "8", "artifact_master_id": "3", "favorite": true })").get());
    engine::Ref<ArtifactNode> node = place(ArtifactNode::create(token()));
};

TEST_F(ArtifactThumbnail, EachCallShowsItsMarkInPlaceOfTheLastOneOfItsKind)
{
    using Sort = UnitBoxSortType;
    // The steps build on each other, so their order matters. A description lists part numbers,
    // with the text after a colon. Check orders 0 to 9 show parts 1 to 10, and 10 shows none.
    // Setting kind 5 changes the picture but keeps the owned artifact: "In use" still goes by id
    // 8, and 100, 32 and 240 are the values of kind 3.
    const std::pair<std::function<void()>, const char*> steps[] = {
        { [] {}, "24 34 70" },
        { [&] { node->setFavoriteSpriteEnabled(false); }, "24 34 70" },
        { [&] { node->setArtifact(ArtifactMaster::get("5"), true); }, "35 70" },
        { [&] { node->setRarity(7); }, "70" },
        { [&] { node->setCheckOrder(0); }, "1 70" },
        { [&] { node->setCheckOrder(9); }, "10 70" },
        { [&] { node->setCheckOrder(10); }, "70" },
        { [&] { node->setUsedLabelVisibilityBySet({ "8" }); }, "18:In use 70" },
        { [&] { node->setUsedLabelVisibilityBySet({ "3" }); }, "70" },
        { [&] { node->setStatusLabelBySortType(Sort::ATTACK); }, "11:100 70" },
        { [&] { node->setStatusLabelBySortType(Sort::HEAL); }, "11:32 70" },
        { [&] { node->setStatusLabelBySortType(Sort::HP); }, "11:240 70" },
        { [&] { node->setStatusLabelBySortType(Sort::RARITY); }, "11:4 70" },
        { [&] { node->setStatusLabelBySortType(Sort::RACE); }, "11:Spirit 70" },
        { [&] { node->setStatusLabelBySortType(Sort::COST); }, "70" },
        { [&] { node->setEnabled(false); }, "70 71" },
    };
    for (const auto& [change, expected] : steps) {
        change();
        EXPECT_EQ(describe(*node), expected);
    }
}

TEST_F(ArtifactThumbnail, KeepsItsPictureWhenGivenNothing)
{
    node->setArtifact(nullptr);
    // With no artifact left to read a value from, sorting must still be harmless, and the old face
    // stays until setBlankFrame.
    node->setStatusLabelBySortType(UnitBoxSortType::ATTACK);
    EXPECT_FALSE(node->getArtifact());
    EXPECT_EQ(pictureOf(node->getFrameFaceSprite()), "face0003");
    node->setBlankFrame();
    EXPECT_EQ(pictureOf(node->getFrameFaceSprite()), "af_blank");
}

TEST_F(ArtifactThumbnail, ALongPressReportsTheArtifactAndThenTheKind)
{
    node->setArtifact(ArtifactMaster::get("5"), false);
    node->setOnLongPressed([this](auto artifact) { trail += artifact->getID(); });
    node->setOnLongPressedMaster([this](auto master) { trail += master->getId(); });
    // The 8 is the owned artifact's id and the 5 that of the kind set last. A touch at 19 still
    // counts but not at 20, and 0.3 seconds is too short.
    EXPECT_EQ(touch(19, 0.6f), "85");
    EXPECT_EQ(touch(20, 0.6f), "");
    EXPECT_EQ(touch(0, 0.3f), "");

    press(THUMBNAIL_MIDDLE);
    // Hidden while the finger is down, the node must drop the press, although it lasts long
    // enough.
    node->setVisible(false);
    wait(0.6f);
    EXPECT_EQ(trail, "");
}

TEST_F(ArtifactThumbnail, AScreenMayListenForLongPressesAsWell)
{
    node->setOnLongPressed([this](auto artifact) { trail += artifact->getID(); });
    // The comma appends the mark first and then returns true. Which of the two listeners is called
    // first is left open, so both orders pass.
    listenForPresses(*node, { .onHeld = [this] { return trail += "!", true; } });
    EXPECT_THAT(touch(0, 0.6f), testing::AnyOf("8!", "!8"));
}

}

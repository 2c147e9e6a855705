/*
 * Draws units, artifacts and bike parts in their various states on one screen and saves it as
 * pictures, once for each of two display sizes. The helpers unit(), artifact() and bike() have
 * put() give a new thumbnail the next place in the grid, then return it for further calls. The
 * shared count decides the place, so the order of the calls is the order in the picture.
 */
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/thumbnails/BikePartsThumbnailNode.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/widgets/UIBackgroundNode.h"
#include "game/userdata/settings/UnitBoxSortType.h"
#include "game/userdata/units/Artifact.h"
#include "tests/support/Screen.h"

namespace {

using namespace korvan;
using namespace support;
using Bike = BikePartsThumbnailNode;
using Yellow = UnitNode::CenterYellowLabelMode;

// Thumbnails in their states, nine to a row. A part or a picture that the content lacks shows in the log.
class ThumbnailPictures : public testing::TestWithParam<bool>, public Screen {
protected:
    // The parameter can be read this early because GoogleTest sets it before it constructs the
    // fixture.
    ThumbnailPictures()
        : Screen(GetParam() ? WIDE_DISPLAY : NORMAL_DISPLAY)
    {
        add(UIBackgroundNode::create(token(), HeaderType::Normal))->setType(Resources::Background::Bg0061);
    }

    template <class T>
    T* put(engine::Ref<T> thumbnail)
    {
        const float left = engine::visibleSize().width / 2 - 548;
        // The integer division picks the row and the remainder the column: with a count of 10 the
        // thumbnail stands in column 1 of row 1, at left + 123 and a height of 350.
        thumbnail->setPosition({ left + 123.f * float(count % 9), 506 - 156.f * float(count / 9) });
        ++count;
        // The caller gets a plain pointer, so the screen must be what keeps the thumbnail alive.
        return add(thumbnail).get();
    }

    UnitNode* unit(const char* kind, int level = 12, Unit2::Abilities abilities = {})
    {
        UnitNode* node = put(UnitNode::create(token()));
        node->setUnit(std::make_shared<Unit2>(kind, level, 1, 0, std::move(abilities)));
        // Level 0 stands for a thumbnail without a level label.
        node->setLevelLabelMode(level > 0 ? UnitNode::LevelLabelMode::Level : UnitNode::LevelLabelMode::Hidden);
        return node;
    }

    ArtifactNode* artifact(const char* kind, bool isFavorite = false)
    {
        ArtifactNode* node = put(ArtifactNode::create(token()));
        auto shown = std::make_shared<Artifact>(kind);
        shown->setFavorite(isFavorite);
        node->setArtifact(shown);
        return node;
    }

    Bike* bike(const Bike::Subject& subject) { return put(Bike::create(token(), subject)); }

    // This group and the two after it fill whole rows, with 18 units, 9 artifacts and 9 bike
    // parts; one more in a group moves all that come later.
    void addUnits()
    {
        put(UnitNode::create(token()))->setAddLabelVisibility(true);
        unit("26", 1)->setNewSpriteVisibility(true);
        unit("1", 30)->setFavoriteSpriteVisibility(true);
        unit("2", 12, { std::make_shared<UnitAbility>("1", 3) });
        unit("8")->setShowLeaderVisible(true);
        unit("14")->setCenterYellowLabelMode(Yellow::InADeck);
        unit("20")->setVisibleCheckMark(true);
        unit("21")->setMultiSkillIconSpriteVisible();
        unit("22")->setRarity(7);

        unit("3")->setPenetrationSpriteVisibility(true);
        unit("4")->setTransparent(true);
        unit("39", 0)->setPossessionCount(128);
        unit("34", 0)->setVisibleCountSprite(10);
        unit("40", 0)->createCountNode(1, 3);
        unit("5", 0)->setProfileView();
        unit("21", 0)->setProfileView();
        unit("33", 0)->setRelationLabel("Her sister");
        // Its status label shares a place with the level label that unit() has switched on, so the
        // two take turns.
        UnitNode* sorted = unit("12");
        sorted->setStatusLabelString("1380");
        sorted->setStatusLabelVisibility(true);
    }

    void addArtifacts()
    {
        put(ArtifactNode::create(token()))->setAddLabelVisibility(true);
        artifact("1")->setNewSpriteVisibility(true);
        artifact("2", true);
        artifact("3")->setStatusLabelBySortType(UnitBoxSortType::RACE);
        artifact("4")->setUsedLabelVisibility(true);
        artifact("5")->setCheckOrder(0);
        artifact("6")->setCheckOrder(9);
        artifact("1")->setEnabled(false);
        artifact("6")->setRarity(6);
    }

    void addBikeParts()
    {
        bike(Bike::EMPTY_MAIN_PARTS);
        bike(Bike::EMPTY_SUB_PARTS);
        bike(BikeSkinMaster::get("2"));
        bike(BikeMainParts::create("1", 1, 1));
        bike(BikeMainParts::create("3", 3, 1));
        bike(BikeSubParts::create("1", 2, 14))->setCountVisiblity(true);
        bike(BikeSubPartsMaster::get("2"))->setChoosing(true);
        bike(BikeSubPartsMaster::get("3"))->setupCountLayoutBySubParts("3");
        bike(BikeMainPartsMaster::get("2"))->canNotSelect(true);
    }

    int count = 0;
};

TEST_P(ThumbnailPictures, AreDrawn)
{
    addUnits();
    addArtifacts();
    addBikeParts();
    // Marks that share a place change every 1.6 seconds, so 0.8 falls in the middle of the first
    // turn and another 1.6 in the middle of the second.
    wait(0.8f);
    savePicture("thumbnails");
    wait(1.6f);
    savePicture("thumbnails-second-turn");
}

INSTANTIATE_TEST_SUITE_P(, ThumbnailPictures, testing::Bool());

}

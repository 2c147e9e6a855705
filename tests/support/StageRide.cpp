/*
 * Builds the layers of one stage on the running scene and moves them without a battle. The
 * constructor requests the stage's files, creates the layers and connects the field to this
 * object's handler. Each step then moves field, foreground and backgrounds by the same distance,
 * and lays new road from the test's course when the field runs short.
 */
#include "tests/support/StageRide.h"

#include "engine/graphics/nodes/Sprite.h"
#include "engine/scene/Director.h"
#include "game/assets/AutoAsset.h"
#include "game/base/callIfSet.h"
#include "game/battle/stages/BikeNode.h"
#include "game/battle/stages/StageCatalogue.h"
#include "game/master/quests/QuestMaster.h"

namespace support {

using namespace korvan;

namespace {
constexpr char QUEST_WITH_A_GENERAL_STAGE[] = "20005";
}

BikeAssetFeature StageRide::allThatLiesOnRoads()
{
    BikeAssetFeature features;
    // Relies on the order of the enum: whatever is declared from TRAP_FIRE to PULSAR_STEPS is
    // switched on, and the others are named one by one.
    for (int feature = BikeAssetFeature::TRAP_FIRE; feature <= BikeAssetFeature::PULSAR_STEPS; ++feature)
        features.enableFeature(BikeAssetFeature::Feature(feature));
    for (auto feature : { BikeAssetFeature::TREASURE_BOX, BikeAssetFeature::DEATH_TIMER, BikeAssetFeature::POISON })
        features.enableFeature(feature);
    return features;
}

void StageRide::showcase(int number, BikeReadMapData& block)
{
    // From the ground up: road, nothing, or a tap step.
    constexpr std::string_view ROWS[] = { "====== ===  =====", "  ====  = ==tT   ", "    =====     =  " };
    // The rows must be equally long, as the first one's length of 17 wraps the number for all
    // three. Blocks 12 and 29 both get road at the bottom, PULSAR_ON above it and nothing on top.
    const size_t at = number % ROWS[0].size();
    for (size_t row = 0; row < std::size(ROWS); ++row) {
        using enum BikeMapStepType;
        const char mark = ROWS[row][at];
        block.step[row] = mark == '=' ? NORMAL : mark == 't' ? PULSAR_ON : mark == 'T' ? PULSAR_ALT_OFF : NONE;
    }

    const auto group = std::make_shared<BikeMapSphereGroupInstance>(3);
    group->setElement(Element(number % 8));
    // Three spheres, in columns 0, 2 and 4, fill the group of three. Their second index is 1, 4 or
    // 7: block 5 has element 5, index 1 + 2 * 3 = 7 and, as a multiple of 5, the value 2.
    for (int column = 0; column < 5; column += 2)
        block.spheres[column][1 + number % 3 * 3] = { group, column == 0, false, number % 5 == 0 ? 2.f : 1.f };
    // Blocks 1, 5, 9 and so on get the types 6 to 13 in turn: block 29 gets 6 + 7 = 13, and block
    // 33 starts again at 6.
    if (number % 4 == 1)
        block.items[1][4] = ItemMaster::BikeMapItemType(6 + number / 4 % 8);
    if (number % 3 == 0)
        block.traps[1].slots[0].type = TrapMaster::Type(number / 3 % 10);
}

StageRide::StageRide(int stageId, const BikeAssetFeature& features)
{
    const auto quest = QuestMaster::get(QUEST_WITH_A_GENERAL_STAGE);
    StageCatalogue::overrideStageId(stageId);
    AssetNames files;
    StageCatalogue::getRequiredStageAssets(*quest, files, features);
    token = autoasset::AutoAsset::getInstance()->requestAssets(files, autoasset::Dispatcher::PRIORITY_SCREEN);
    background = StageCatalogue::createBackgroundLayer(*quest, token);
    subLayer = StageCatalogue::createBackgroundSubLayer(*quest, token);
    field = StageCatalogue::createActionLayer(*quest, token);
    // The override is static and would reach other stages too, so it is lifted before the early
    // return.
    StageCatalogue::overrideStageId({});
    // The sublayer may be missing, but step() uses the other two unchecked, so isBuilt() has to
    // hold before any ride.
    if (!isBuilt())
        return;

    for (engine::Node* layer : std::initializer_list<engine::Node*>{ background, subLayer, field }) {
        if (layer)
            engine::runningScene()->addChild(layer);
    }
    // Reads the member when a sphere is caught, so a handler set after construction still counts.
    field->setOnGotSphere([this](const auto& group, float agility) { callIfSet(onGotSphere, group, agility); });
    field->setUpSphereNode(StageCatalogue::getSphereSetId(*quest));
    field->setForegroundSpritePath(background->getForegroundSprite());
    field->getBikeNode()->setPosition({ road::BIKE_X, road::GROUND });
    field->getBikeNode()->setStepRow(0);
    field->getShadowSprite()->setPosition({ road::BIKE_X, road::GROUND });
}

StageRide::~StageRide()
{
    for (engine::Node* layer : std::initializer_list<engine::Node*>{ background, subLayer, field }) {
        if (layer)
            layer->removeFromParent();
    }
}

void StageRide::step(float speed, float dt)
{
    const float dx = speed * dt;
    field->updateActionLayer(dt, speed, speed, parts, onFieldDamage, isVulnerable);
    field->updateForegroundSprite(dt, dx);
    field->slideBackgroundSprites(dx);
    // Going backwards needs sprites on the left. Only a ride forwards, or standing still, lays new
    // blocks.
    while (dx < 0 && field->requiresMoreLeftSprites())
        field->pushNewLeftSprites();
    if (dx >= 0)
        fill();

    background->slide(dx, field->getPositionY(), dt);
    if (subLayer)
        subLayer->slide(dx, field->getPositionY(), dt);
    field->updateTrapHitEffect(dt);
    field->updateFrameOut(dt);
}

void StageRide::ride(float seconds, float speed, float dt)
{
    // Rounded, so that an inexact division doesn't lose a frame: 2 seconds at 1/60 give 120 steps.
    // Less than half a frame gives none.
    for (long frame = std::lround(seconds / dt); frame > 0; --frame)
        step(speed, dt);
}

void StageRide::fill()
{
    while (field->requiresMoreSprites()) {
        BikeReadMapData block{ .step = { BikeMapStepType::NORMAL } };
        if (course)
            course(blocksLaid, block);
        // Counts without a course too, so one that is set in mid-ride goes on from the blocks
        // already laid.
        ++blocksLaid;
        field->pushNewSprites(block);
    }
}

}

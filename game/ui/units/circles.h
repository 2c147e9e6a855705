#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"
#include "game/master/units/UnitMaster.h"

// The magic circles behind a unit's picture. Each is half clear, and null when its file is missing.
namespace korvan {

enum class CircleSide { Back, Front };

void getCircleAssets(AssetNames& files);

engine::Ref<engine::QAVNode> createCircleNode(
    const AssetToken& token, Element element, int rarity, bool isSteppedByOwner = true);
engine::Ref<engine::QAVNode> createCircleLimitBreakNode(
    const AssetToken& token, Element element, int rank, CircleSide side, bool isSteppedByOwner = true);

struct CircleLevels {
    int back;
    int front;
};
using Circles = std::vector<engine::Ref<engine::QAVNode>>;

// Adds them to a show, with the lights of the unit's limit break, if it has any. Returns those that it has found files
// for, the circle itself first.
Circles addCircles(engine::Node& show, engine::Point centre, const AssetToken& token, const UnitMaster& unit,
    int limitBreakRank, CircleLevels levels);
// Only the lights, for a circle that turns already.
Circles addLimitBreakLights(engine::Node& show, engine::Point centre, const AssetToken& token, const UnitMaster& unit,
    int limitBreakRank, CircleLevels levels);

// Puts them around a picture that is in its place already, and as large. They lie `depth` behind it and, in front,
// right over it.
void standOnCircles(
    engine::Node& picture, const AssetToken& token, const UnitMaster& unit, int limitBreakRank, int depth = 1);

// The two animations of an artifact, in front of its picture and behind it. Either path may be empty.
void addArtifactCircles(engine::Node& show, engine::Point centre, const AssetToken& token,
    const std::pair<std::string, std::string>& paths, CircleLevels levels);

// Colours the movie "magicCircle" of any animation. An element without a colour changes nothing.
void setCircleElement(engine::QAVNode* animation, Element element);

}

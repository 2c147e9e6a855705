#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"
#include "game/master/elements/Element.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <array>
#include <string>
#include <vector>

// What the detail pages of units and artifacts show alike. Each page has a layout of its own and names the nodes in it.
namespace korvan {
class Unit2;
class UnitTransformationMaster;
}

namespace korvan::detailPage {

// 0 for a node that the layout doesn't have.
struct Tags {
    using ByElement = std::array<int, 5>; // fire, water, forest, light, dark

    int name = 0;
    int number = 0;
    int races = 0;
    int element = 0;
    ByElement elementIcons{};
    std::array<int, 7> rarities{}; // from 1

    // For a unit with a sub-element, in place of the two above.
    int elementPair = 0;
    ByElement mainElementIcons{};
    ByElement subElementIcons{};

    bool keepsColors = false; // of the layout's labels, which are white else
};

// What a unit is worth. Where abilities add to a value, it takes turns with the bonus.
struct StatTags {
    int hp;
    int hpBonus;
    int attack;
    int attackBonus;
    int heal;
    int healBonus;
    int cost;
};

// What stands for a name that the player may not know yet.
inline constexpr char UNKNOWN_NAME[] = "?????";

// In white, whatever colour the label had, unless it keeps that.
void write(LayoutLoaderNode& page, int labelTag, const std::string& text, bool keepsColor = false);

// All that the tags name. `isMasked`: the player hasn't met the unit, and learns no name.
void showUnit(
    LayoutLoaderNode& page, const Tags& tags, const Unit2& unit, const std::string& raceSeparator, bool isMasked);
void showStats(LayoutLoaderNode& page, const StatTags& tags, const Unit2& unit);
// False, with the label hidden, for a unit without a voice in the profile book.
bool showVoiceActor(LayoutLoaderNode& page, int labelTag, const Unit2& unit);
// The unit's picture on its magic circles, in its place behind the node `cover`; masked, it is all black.
void showUnitPicture(
    LayoutLoaderNode& page, int pictureTag, int coverTag, const AssetToken& token, const Unit2& unit, bool isMasked);

// As it is to be read: see UnitMaster::getIdForViewFormat.
void showNumber(LayoutLoaderNode& page, const Tags& tags, const std::string& number);
void showRaces(
    LayoutLoaderNode& page, const Tags& tags, const std::vector<std::string>& raceIds, const std::string& separator);
// The first of the sub-elements, if there are any.
void showElements(LayoutLoaderNode& page, const Tags& tags, Element main, const std::vector<Element>& subElements = {});
void showRarity(LayoutLoaderNode& page, const Tags& tags, int rarity);

// Puts a big picture into its place, right behind the node `cover` if that isn't 0. One wider than the place is cut to
// it.
engine::Sprite* showBigPicture(
    LayoutLoaderNode& page, int pictureTag, int coverTag, const AssetToken& token, const std::string& path);

// Both forms share the row of the unit that transforms. Null for a unit without another form.
std::shared_ptr<UnitTransformationMaster> getTransformation(const Unit2& unit);

}

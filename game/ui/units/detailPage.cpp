/*
 * Fills the nodes of a page's layout, found by their tags, with what is known of a unit. showUnit
 * takes the unit apart and hands plain values to showNumber, showRaces, showElements and
 * showRarity, so a page without a Unit2 can call those directly. Labels are written through write,
 * which passes over a tag that has no label. The functions keep no state between calls; what they
 * change is in the page's nodes.
 */
#include "game/ui/units/detailPage.h"

#include "engine/text/Label.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/ColorUtil.h"
#include "game/base/StringResource.h"
#include "game/master/elements/ElementUtil.h"
#include "game/master/owned/Unit2.h"
#include "game/master/profiles/ProfileVoiceMaster.h"
#include "game/master/profiles/UnitProfileMaster.h"
#include "game/master/units/RaceMaster.h"
#include "game/ui/layout/setOptionalVisible.h"
#include "game/ui/shaders/Shaders.h"
#include "game/ui/units/circles.h"
#include "game/ui/units/takingTurns.h"

namespace korvan::detailPage {

using namespace engine;

namespace {

// An element without an icon shows none.
void showOneOf(LayoutLoaderNode& page, const Tags::ByElement& icons, std::optional<Element> element)
{
    // The index is cast to Element, so the tags must stand in the order of the enum's values, from
    // 0. An empty optional equals no element, which turns off all five icons.
    for (size_t index = 0; index < icons.size(); ++index)
        setOptionalVisible(page, { icons[index] }, element == static_cast<Element>(index));
}

std::string nameOf(const char* key, Element element)
{
    // The key is only a prefix, completed by the element's own string. An element outside the
    // range gives an empty text, which clears the label instead of looking up a key.
    const bool hasName = element >= Element::FIRE && element <= Element::DARK;
    return hasName ? tableText(key + ElementUtil::getStringFromElement(element)) : "";
}

void showStat(LayoutLoaderNode& page, int tag, int bonusTag, int value, float bonus)
{
    write(page, tag, tableText("common_number", value));
    // Without a bonus the function ends after hiding its label, before any turns are started. The
    // bonus label must exist once there is a bonus, as it is dereferenced below.
    setOptionalVisible(page, { bonusTag }, bonus > 0);
    if (bonus <= 0)
        return;
    write(page, bonusTag, tableText("unit_extra_add_value", bonus), true);
    // Both loops start in the same call and last 2.6 s, which keeps them apart: the value fades
    // out from 1.2 to 1.4 s and the bonus in from 1.4 to 1.6 s; the bonus is gone at 2.4 s, when
    // the value starts to come back.
    runValueTurn(*page.child(tag));
    runBonusTurn(*page.child(bonusTag));
}

}

void write(LayoutLoaderNode& page, int labelTag, const std::string& text, bool keepsColor)
{
    if (auto* label = page.getChildByTag<Label>(labelTag)) {
        label->setString(text);
        if (!keepsColor)
            label->setColor(Color::WHITE);
    }
}

void showUnit(
    LayoutLoaderNode& page, const Tags& tags, const Unit2& unit, const std::string& raceSeparator, bool isMasked)
{
    const UnitMaster& master = *unit.getUnitMaster();
    // The mask hides only the name here: number, races, elements and rarity are written either
    // way.
    write(page, tags.name, isMasked ? UNKNOWN_NAME : master.getName());
    showNumber(page, tags, master.getIdForViewFormat());
    showRaces(page, tags, unit.getRaceMasterIdList(), raceSeparator);
    showElements(page, tags, master.getElement(), master.getSubElements());
    showRarity(page, tags, master.getRarity());
}

void showStats(LayoutLoaderNode& page, const StatTags& tags, const Unit2& unit)
{
    using enum AbilityFunctionType;
    showStat(page, tags.hp, tags.hpBonus, unit.getMaxHp(), unit.getAbilityValue(BUFF_MAX_HP));
    showStat(page, tags.attack, tags.attackBonus, unit.getAttack(), unit.getAbilityValue(BUFF_ATTACK));
    showStat(page, tags.heal, tags.healBonus, unit.getHeal(), unit.getAbilityValue(BUFF_HEAL));
    // This has to follow showStat, which has just painted the label white. Unlike write, it needs
    // the label to exist.
    if (unit.getHeal() < 1)
        page.child(tags.heal)->setColor(ColorUtil::disabledStringColor());
    write(page, tags.cost, tableText("common_number", unit.getUnitMaster()->getCost()));
}

bool showVoiceActor(LayoutLoaderNode& page, int labelTag, const Unit2& unit)
{
    const auto voices = UnitProfileMaster::getVoicesOf(unit.getUnitMasterId());
    setOptionalVisible(page, { labelTag }, voices != nullptr);
    if (voices)
        write(page, labelTag, tableText("profile_dictionary_unit_profile_cv", voices->getVoiceActor()));
    return voices != nullptr;
}

void showUnitPicture(
    LayoutLoaderNode& page, int pictureTag, int coverTag, const AssetToken& token, const Unit2& unit, bool isMasked)
{
    const UnitMaster& master = *unit.getUnitMaster();
    Sprite* picture = showBigPicture(page, pictureTag, coverTag, token, master.getImagePath());
    // The circles are added before the mask is considered, so a masked unit stands on them too.
    standOnCircles(*picture, token, master, unit.getLimitBreakRank());
    if (!isMasked)
        return;
    picture->setProgram(getShader(Shader::KRVTextureFlatColorShader));
    picture->setColor(Color::BLACK);
}

void showNumber(LayoutLoaderNode& page, const Tags& tags, const std::string& number)
{
    write(page, tags.number, tableText("unit_common_unit_info.78", number), tags.keepsColors);
}

void showRaces(
    LayoutLoaderNode& page, const Tags& tags, const std::vector<std::string>& raceIds, const std::string& separator)
{
    std::string names;
    for (const std::string& id : raceIds) {
        // An id without a race is skipped, and the separator goes in only once a name is there.
        // With ", " as separator, a known race A, an unknown id and a known race B give "A, B".
        if (const auto race = getNamed<RaceMaster>(id))
            names += (names.empty() ? "" : separator) + race->getName();
    }
    write(page, tags.races, tableText("common_number", names), tags.keepsColors);
}

void showElements(LayoutLoaderNode& page, const Tags& tags, Element main, const std::vector<Element>& subElements)
{
    // Each of the three rows of icons is set in every call, so none keeps the icon of an earlier
    // unit. Fire alone lights fire in elementIcons and clears the other two rows; fire with the
    // sub-elements water and dark lights fire in mainElementIcons and water in subElementIcons,
    // and dark is not shown.
    const bool isPair = !subElements.empty();
    setOptionalVisible(page, { tags.element }, !isPair);
    setOptionalVisible(page, { tags.elementPair }, isPair);
    showOneOf(page, tags.elementIcons, isPair ? std::nullopt : std::optional(main));
    showOneOf(page, tags.mainElementIcons, isPair ? std::optional(main) : std::nullopt);
    showOneOf(page, tags.subElementIcons, isPair ? std::optional(subElements.front()) : std::nullopt);

    if (isPair)
        write(page, tags.elementPair,
            tableText("unit_unit_info.115_common", nameOf("unit_unit_info.115_", main),
                nameOf("unit_unit_info.115_", subElements.front())));
    else
        write(page, tags.element, nameOf("unit_common_unit_info.44_", main), tags.keepsColors);
}

void showRarity(LayoutLoaderNode& page, const Tags& tags, int rarity)
{
    // Index 0 stands for rarity 1, so rarity 3 shows the node at index 2 and hides the rest. A
    // rarity outside 1 to 7 hides them all.
    for (size_t index = 0; index < tags.rarities.size(); ++index)
        setOptionalVisible(page, { tags.rarities[index] }, rarity == static_cast<int>(index) + 1);
}

Sprite* showBigPicture(
    LayoutLoaderNode& page, int pictureTag, int coverTag, const AssetToken& token, const std::string& path)
{
    auto* place = page.child<Sprite>(pictureTag);
    // This sprite only lends its texture and rectangle; the node from the layout stays in use and
    // keeps its place.
    const auto picture = AssetFileUtils::getSprite(token, path);
    const float room = place->getContentSize().width;
    place->setTexture(picture->getTexture());
    // A picture narrower than the place brings its own rectangle, or the place's would reach
    // beyond it. In a place 600 wide, a picture of 500 takes its own rectangle, while one of 800
    // is shown through the place's.
    if (picture->getContentSize().width < room)
        place->setTextureRect(picture->getTextureRect());
    if (coverTag)
        place->setLocalZOrder(page.child(coverTag)->getLocalZOrder() - 1);
    place->setVisible(true);
    return place;
}

std::shared_ptr<UnitTransformationMaster> getTransformation(const Unit2& unit)
{
    const auto& base = unit.getBeforeTransformationUnit();
    // A unit that came from another and can't transform itself asks the one it came from, so both
    // forms arrive at the same row.
    return unit.getCanTransform() || !base ? unit.getUnitTransformationMaster() : base->getUnitTransformationMaster();
}

}

#pragma once

#include "engine/base/Geometry.h"
#include "game/master/elements/Element.h"

#include <memory>
#include <string>

namespace korvan {

class BikeUnit;

// The outcome of one hit, as its label shows it. The defaults are those of a plain hit by the local player:
//     effects->addDamageLabel(hud->playDamageLabel({ .position = where, .damage = 120, .isCritical = true }));
struct DamageLabelArgs {
    enum class DamageType { PLAIN, WEAK_POINT, SPOILED };
    static constexpr DamageType weakPointIf(bool isWeak) { return isWeak ? DamageType::WEAK_POINT : DamageType::PLAIN; }

    engine::Point position;
    int damage = 0;
    DamageType type = DamageType::PLAIN;
    Element element = Element::FIRE; // of the critical burst
    float leadTime = 0.42f; // the digits are timed to have faded by then, or else start at once

    bool isMiss = false;
    bool isBlock = false;
    bool isCritical = false;
    std::shared_ptr<BikeUnit> unit; // who blocks
    bool autoFade = true; // else the digits stay until `endDamageLabel`
    int rate = 100; // per cent; below 100 the label says by how much the damage was reduced
    bool isSkill = false;

    // For the name plate of a multiplayer quest, which needs one of the two indexes.
    int playerIndex = -1; // from 1: another player
    std::string skillName;
    int unitIndex = -1;
    int afIndex = -1;

    bool isInstant = false; // one hit of a barrage
    std::string hitEffectFile; // played behind an instant hit
    bool isBarrageTotal = false;
    bool isShield = false;
    bool isDodge = false;
    bool hidesFace = false; // on the name plate
};

}

#pragma once

#include "game/base/Resources.h"
#include "game/master/elements/Element.h"
#include "game/master/skills/vocabulary/EnemySkillType.h"
#include "game/master/skills/vocabulary/SkillComponentType.h"

#include <optional>
#include <span>

namespace korvan {

class BikeBuff;
struct RemotePlayerBuffInfo;

// All that the icon of one buff shows. Each of the three makers gives nothing for a buff that takes no icon.
struct BuffLook {
    enum class ArrowType { UP, DOWN, PLUS, NONE };
    enum class RatioType { NONE, FACTOR, PERCENT };

    static std::optional<BuffLook> ofPartyBuff(const BikeBuff& buff);
    static std::optional<BuffLook> ofEnemyBuff(const BikeBuff& buff);
    static std::optional<BuffLook> ofRemoteBuff(const RemotePlayerBuffInfo& buff);
    // A buff on a party, known only by its kind.
    static std::optional<BuffLook> ofKind(EnemySkillType enemyType, SkillComponentType componentType, bool isMulti);

    static std::vector<Resources::Image> getAllIcons();

    // "*1.5", "75%" or "".
    std::string getRatioText() const;

    bool operator==(const BuffLook&) const = default;

    Resources::Image icon;
    ArrowType arrow = ArrowType::NONE;
    std::optional<Element> element;
    int periodCount = 0; // the uses left; shown from 1
    bool isShadowed = false; // it isn't in force
    RatioType ratioType = RatioType::NONE;
    float ratio = 0;
};

}

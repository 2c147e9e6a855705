/*
 * Keeps a bar and a number in step with the player's stamina, taking a fresh level from ofPlayer
 * at each update.
 */
#include "game/screens/shop/refills/showStamina.h"

#include "game/base/StringResource.h"
#include "game/ui/followUserData.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/StaminaUpdateController.h"
#include "game/userdata/clock/letPointsComeBack.h"

#include <algorithm>

namespace korvan {

namespace {
enum Tag { BAR = 5, VALUE = 8 };
}

StaminaLevel StaminaLevel::ofPlayer()
{
    // Comes before the read, so that the points it gives back are counted. A negative stamina is
    // then taken as 0.
    letStaminaComeBack();
    return { std::max(UserData::getInstance()->getStamina(), 0L), StaminaUpdateController::getMaximum() };
}

void showStamina(LayoutLoaderNode& layout)
{
    followUserData(layout, [&layout] {
        const auto [current, maximum] = StaminaLevel::ofPlayer();
        // 120 of 100 takes the overflow text, 100 of 100 still the plain one.
        const char* text = current > maximum ? "common_stamina_overflow" : "common_number2";
        layout.write(VALUE, tableText(text, current, maximum));
        // In percent: 30 of 120 gives 25. A maximum of 0 gives 0 instead of a division by zero.
        layout.child<ProgressBarNode>(BAR)->setValue(maximum > 0 ? 100.f * current / maximum : 0);
    });
}

}

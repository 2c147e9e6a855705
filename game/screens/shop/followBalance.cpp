/*
 * Writes the player's gems into a label through a callback given to followUserData.
 */
#include "game/screens/shop/followBalance.h"

#include "engine/text/Label.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/ui/followUserData.h"
#include "game/userdata/UserData.h"

namespace korvan {

void followBalance(engine::Label& label)
{
    // The callback holds the label by reference, so it must not outlive it.
    followUserData(label, [&label] {
        const long gems = UserData::getInstance()->getHC();
        label.setString(tableText("common_number", CurrencyUtil::getFormatedHcBalance(gems)));
    });
}

}

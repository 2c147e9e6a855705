/*
 * Gives followUserData a function that writes both numbers afresh from UserData whenever it runs.
 * It holds the label by reference, so it must not outlive it.
 */
#include "game/ui/unitbox/followUnitCount.h"

#include "engine/text/Label.h"
#include "game/base/StringResource.h"
#include "game/ui/followUserData.h"
#include "game/userdata/UserData.h"

namespace korvan {

void followUnitCount(engine::Label& label)
{
    followUserData(label, [&label] {
        const auto* player = UserData::getInstance();
        label.setString(tableText("common_number2", player->getUnitBoxSize(), player->getLimitOfHoldingUnits()));
    });
}

}

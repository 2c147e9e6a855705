/*
 * Reports the role to the SDK as logging out, ends the SDK's session if asked, and then returns to
 * the title.
 */
#include "game/flow/logOutToTitle.h"

#include "game/Openers.h"
#include "game/net/identity/RegisterUser.h"
#include "game/platform/sdk/SdkJniHelper.h"

namespace korvan {

void logOutToTitle(bool endsSession)
{
    RoleParams role;
    RegisterUser::getInstance()->GetRoleParams(&role);
    role.submitState = RoleParams::LOGGING_OUT;
    SdkJniHelper::getInstance()->submitRoleData(role);
    if (endsSession)
        SdkJniHelper::getInstance()->logout();
    openers::returnToTitle();
}

}

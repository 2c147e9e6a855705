/*
 * Checks how RegisterUser settles the channel number, the guest state and the role data from what
 * the device's host, the login and the stored rows supply.
 */
#include "game/net/identity/RegisterUser.h"
#include "game/platform/sdk/SdkRecords.h"
#include "tests/net/Online.h"

using namespace korvan;
using namespace support;

TEST(Identity, TheLoginsStoreOutranksTheInstallationsWhichIsAskedUntilItIsKnown)
{
    Device device;
    // This form yields 0, and the 0 is not kept: the next answer, TD_PF_16_9, is still asked for
    // and gives 16.
    device.host.answer("TDAdTracking.GetTDChannelID", "PF_16");
    RegisterUser* user = RegisterUser::getInstance();
    EXPECT_EQ(user->getChannelIdNumber(), 0);

    device.host.answer("TDAdTracking.GetTDChannelID", "TD_PF_16_9");
    // A store name without a number of its own falls back on the installation's 16, while "iapp"
    // brings its own 2.
    user->setChannelId("unheard of");
    EXPECT_EQ(user->getChannelIdNumber(), 16);
    user->setChannelId("iapp");
    EXPECT_EQ(user->getChannelIdNumber(), 2);

    user->setChannelUsername("guest");
    EXPECT_FALSE(user->IsGuest());
    user->setChannelToken("guest");
    EXPECT_TRUE(user->IsGuest());
    user->clearChannelInfo();
    EXPECT_FALSE(user->IsGuest());
}

TEST(Identity, TheRoleNamesThePlayerAndTheFriends)
{
    Device device;
    device.signIn(R"({"level": 12, "created_at": "1600000000"})");
    RoleParams role;
    RegisterUser::getInstance()->GetRoleParams(&role);
    EXPECT_EQ(role.roleName, Device::PLAYER_ID);
    EXPECT_EQ(role.roleLevel, 12);
    EXPECT_EQ(role.roleCreateTime, 1600000000);
    EXPECT_EQ(role.friendList, "无");

    // The same role is filled again, so the new list must replace the text that stood for no
    // friends.
    device.update("friend_box", R"({"id": "7"})");
    RegisterUser::getInstance()->GetRoleParams(&role);
    EXPECT_EQ(role.friendList, R"([{"roleid":"7","intimacy":0,"nexusid":0,"nexusname":"好友"}])");
}

TEST_F(Online, ACallThatTheHostCannotSignIsSentAndRefused)
{
    device.host.leaveOut("RegisterUser.sign");
    EXPECT_TRUE(call("user_data")->hasError(GameServerError::AUTHENTICATION_FAILED));
}

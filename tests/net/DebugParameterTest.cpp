/*
 * Sets two debug values, runs AppData's init and checks that the proxy port is kept, while the
 * unit count check stays on although "false" is stored for it.
 */
#include "game/net/DebugParameter.h"
#include "tests/support/Device.h"

#include <gtest/gtest.h>

using namespace korvan;

TEST(DebugParameter, KeepsWhatIsStoredButNoStoredSwitchChangesTheGame)
{
    support::Device device;
    DebugParameter* debug = DebugParameter::getInstance();
    EXPECT_EQ(debug->getHttpProxyPort(), 0u);
    debug->setHttpProxyPort(3128);
    debug->setCheckUnitCount(false);

    AppData::getInstance()->init();
    EXPECT_EQ(debug->getHttpProxyPort(), 3128u);
    EXPECT_EQ(AppData::getInstance()->get("check_unit_count"), "false");
    EXPECT_TRUE(debug->isCheckUnitCount());
}

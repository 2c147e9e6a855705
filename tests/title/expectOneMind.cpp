/*
 * Compares the player's rows on the device with those the server sends. The device is read first,
 * then emptied and filled by a new user_data call, and read again. Both readings are plain text by
 * type and id, so any difference shows in the failure.
 */
#include "tests/title/expectOneMind.h"

#include "game/userdata/UserData.h"
#include "game/userdata/player/UserInfoDAO.h"
#include "tests/support/GameCalls.h"

#include <regex>

using namespace korvan;

namespace {

// Some rows tell when they were sent.
const std::regex MOMENT(R"("1[0-9]{9}")");

using Rows = std::map<std::string, std::string>; // by id

// By type.
std::map<std::string, Rows> readDevice()
{
    std::map<std::string, Rows> types;
    for (const std::string& type : UserData::getInstance()->getTypes()) {
        const JsonPtr all = UserData::getInstance()->findByType(type);
        for (const auto& [id, row] : json::members(all.get())) {
            if (id != UserInfoDAO::ID_USER_ID) // the device's own note of the account
                types[type][std::string(id)] = std::regex_replace(json::dump(row), MOMENT, "\"a moment\"");
        }
    }
    return types;
}

}

void expectOneMind()
{
    const auto kept = readDevice();
    UserData::getInstance()->reset();
    support::call("user_data");
    auto sent = readDevice();
    for (const auto& [type, rows] : kept) {
        if (type == UserData::TYPE_LOGIN_BONUS) // news of one morning
            continue;
        // Equal counts, together with each kept row found again under its id, mean that neither
        // side has a row of this type more than the other.
        EXPECT_EQ(rows.size(), sent[type].size()) << type;
        for (const auto& [id, row] : rows)
            EXPECT_EQ(row, sent[type][id]) << type << " " << id;
    }
}

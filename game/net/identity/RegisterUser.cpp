/*
 * Keeps the account of the store login and works out which store number applies. The four channel
 * texts are reached only through read() and write(), which share one mutex, while the flag and the
 * cached number are atomics. The number comes from the login's channel name if the table knows it,
 * else from the analytics id of the installation. Device id, keys and signing go straight to
 * RegisterUserAndroid.
 */
#include "game/net/identity/RegisterUser.h"

#include "engine/base/Log.h"
#include "game/base/leadingNumber.h"
#include "game/platform/sdk/SdkRecords.h"
#include "game/platform/sdk/TDAdTracking.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/Friend.h"

using namespace korvan;

namespace {

// Used both in the table of login names and in IsTencent(), which compares it with the number from
// the analytics id, so the two numberings must agree here.
constexpr int TENCENT = 16;
constexpr int SNOWFISH = 100;

// clang-format off
constexpr std::pair<std::string_view, int> CHANNEL_NUMBERS[] = {
    { "zelmar", 2 },    { "iapp", 2 },      { "qihoo", 3 },     { "bili", 4 },
    { "uc", 5 },        { "baidu", 6 },     { "ibuka", 7 },     { "mi", 8 },
    { "dk", 9 },        { "huawei", 10 },   { "lenovo", 11 },   { "oppo", 12 },
    { "coolmart", 13 }, { "vivo", 14 },     { "am", 15 },       { "tencent", TENCENT },
    { "hola", 17 },     { "youku", 18 },    { "mz", 19 },       { "acfun", 20 },
    { "kuaikan", 21 },  { "youyaoqi", 22 }, { "dmzj", 23 },     { "taptap", 24 },
    { "ema", 25 },      { "wo", 26 },       { "winkpax", 110 }, { "snowfish", SNOWFISH },
};
// clang-format on

constexpr std::string_view ANALYTICS_PREFIX = "TD_PF_";
constexpr size_t PEM_LINE_LENGTH = 64;

// Intimacy and relation id are always sent as 0. Without friends the result is a plain word
// instead of an empty JSON array.
std::string describeFriends()
{
    JsonPtr friends = json::array();
    for (const auto& player : UserData::getInstance()->getFriendBox()) {
        std::string id = player->getID();
        json::append(
            friends, json::object({ { "roleid", id }, { "intimacy", 0 }, { "nexusid", 0 }, { "nexusname", "好友" } }));
    }
    return json_array_size(friends.get()) == 0 ? "无" : json::dump(friends);
}

}

// The object is created on first use and never destroyed, so it stays usable for threads that
// still run at exit.
RegisterUser* RegisterUser::getInstance()
{
    static auto* instance = new RegisterUser;
    return instance;
}

RegisterUser::RegisterUser()
{
    // Called for its side effect of filling tdChannelNumber; the id itself isn't needed here.
    getChannelIDStr();
    engine::logDebug("RegisterUser created");
}

std::string RegisterUser::getPublicKeyPem() const
{
    std::string body = getPublicKey();
    // Puts in one break, after the 64th character: a key of 124 characters becomes lines of 64 and
    // 60. The min() keeps the position within a shorter text, where insert() would otherwise
    // throw.
    body.insert(std::min(body.size(), PEM_LINE_LENGTH), "\n");
    return "-----BEGIN PUBLIC KEY-----\n" + body + "\n-----END PUBLIC KEY-----";
}

void RegisterUser::clearChannelInfo()
{
    for (std::string* field : { &channelId, &channelAccessId, &channelUsername, &channelToken })
        write(*field, "");
    registered = false;
}

std::string RegisterUser::getChannelIDStr()
{
    std::string id = TDAdTracking::getInstance()->GetChannelId();
    // "TD_PF_16_x" loses its six-character prefix and gives 16. An id without the prefix leaves
    // the number as it was.
    if (id.starts_with(ANALYTICS_PREFIX))
        tdChannelNumber = leadingNumber(id.substr(ANALYTICS_PREFIX.size()));
    return id;
}

int RegisterUser::getTDChannelIdNumber()
{
    // 0 stands for "not known yet", so the kit is asked again on each call until a number turns
    // up.
    if (tdChannelNumber == 0)
        getChannelIDStr();
    return tdChannelNumber;
}

// A login through "bili" gives 4 whatever store the game came from; an empty or unlisted name
// falls back to the installation's number.
int RegisterUser::getChannelIdNumber()
{
    std::string channel = getChannelId();
    for (const auto& [name, number] : CHANNEL_NUMBERS) {
        if (name == channel)
            return number;
    }
    return getTDChannelIdNumber();
}

bool RegisterUser::IsGuest()
{
    return IsTencent() && getChannelUsername() == "guest" && getChannelToken() == "guest";
}

bool RegisterUser::IsTencent()
{
    return getTDChannelIdNumber() == TENCENT;
}

bool RegisterUser::IsSnowFish()
{
    return getTDChannelIdNumber() == SNOWFISH;
}

void RegisterUser::GetRoleParams(RoleParams* role) const
{
    const UserData* player = UserData::getInstance();
    role->roleId = player->getID();
    role->roleName = player->getID();
    role->roleLevel = static_cast<int>(player->getLevel());
    role->serverId = 1;
    role->serverName = "国服1";
    role->friendList = describeFriends();
    role->roleCreateTime = player->getUserInfoRegistrationCreatedAt();
}

// The copy is made under the lock, so the caller's text can't change when another thread writes.
// The mutex isn't recursive: neither this nor write() may be called while it is held.
std::string RegisterUser::read(const std::string& field) const
{
    std::lock_guard lock(mutex);
    return field;
}

void RegisterUser::write(std::string& field, std::string_view text)
{
    std::lock_guard lock(mutex);
    field = text;
}

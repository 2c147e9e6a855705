/*
 * Reads and writes the setting that marks an opening as seen. Reading looks only at the rows on
 * the device, while saving goes to the server and is repeated on failure.
 */
#include "game/title/opening/OpeningSettings.h"

#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSetting.h"

namespace korvan::openingSettings {

namespace {

constexpr int MOST_RESENDS = 5;

void send(Setting setting, const std::function<void(bool)>& onDone, int resends)
{
    HttpClient::getInstance()->send(
        createSeenRequest(setting), [onDone](auto&) { onDone(true); },
        [=](auto&) {
            // Each failure sends a fresh request at once with one resend fewer, 5 down to 0, which
            // makes six tries. onDone is called a single time, by the first success or the last
            // failure.
            if (resends > 0)
                send(setting, onDone, resends - 1);
            else
                onDone(false);
        });
}

}

bool isSeen(Setting setting)
{
    const auto row = UserData::getInstance()->getSetting(std::to_string(setting));
    // A player without such a row counts as not having seen it.
    return row && row->getStatus() == SEEN;
}

std::shared_ptr<GameServerRequest> createSeenRequest(Setting setting)
{
    auto request = std::make_shared<GameServerRequest>("user/setting");
    request->addParam("setting_list",
        json::array({ json::object({ { "setting_id", static_cast<int>(setting) }, { "status", SEEN } }) }));
    return request;
}

void saveAsSeen(Setting setting, const std::function<void(bool)>& onDone)
{
    send(setting, onDone, MOST_RESENDS);
}

}

#pragma once

#include "server/game/Players.h"
#include "server/game/Refusal.h"
#include "server/game/Tables.h"

#include <optional>

namespace server {

// One game call as the function of its path sees it: what was asked, by whom, and the answer in the making.
class Call {
public:
    Call(const Request& request, json_t* params, Tables& tables, Players& players, Player* player, std::time_t now)
        : request(request)
        , params(params)
        , tables(tables)
        , players(players)
        , player(player)
        , now(now)
    {
    }

    std::string text(std::string_view key) const;
    int integer(std::string_view key) const;

    // Sets a plain member of the answer.
    void set(std::string_view key, const korvan::json::Value& value);

    // Sends all of the player's rows of a section, or one row, as updates.
    void send(std::string_view section);
    void send(std::string_view section, json_t* row);
    void sendDeletion(std::string_view section, json_t* row);

    // Answers with an error in place of everything else.
    void refuse(int code, const std::string& message);

    Response toResponse() const;

    const Request& request;
    json_t* params;
    Tables& tables;
    Players& players;
    Player* player; // null only on a path that is open to anyone
    std::time_t now;
    std::string signedText; // what the call's signature must be made over
    int outdatedCode = 0; // what the client must update first, as an error code; 0 for nothing

private:
    json_t* entriesOf(std::string_view section);

    korvan::JsonPtr answer = korvan::json::object();
    std::optional<Response> refused;
};

}

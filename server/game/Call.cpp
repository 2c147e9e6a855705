#include "server/game/Call.h"

#include "game/base/LazyJSON.h"

namespace server {

namespace json = korvan::json;

std::string Call::text(std::string_view key) const
{
    return LazyJSON::getStringByPath(params, key);
}

int Call::integer(std::string_view key) const
{
    return LazyJSON::getIntegerByPath(params, key);
}

void Call::set(std::string_view key, const json::Value& value)
{
    json::set(answer, key, value);
}

void Call::send(std::string_view section)
{
    entriesOf(section);
    for (json_t* row : json::items(player->rows(section)))
        send(section, row);
}

void Call::send(std::string_view section, json_t* row)
{
    json::append(entriesOf(section), json::object({ { "operation", "update" }, { "data", row } }));
}

void Call::sendDeletion(std::string_view section, json_t* row)
{
    json::append(entriesOf(section), json::object({ { "operation", "delete" }, { "data", row } }));
}

void Call::refuse(int code, const std::string& message)
{
    refused = refusal({ code }, message);
}

Response Call::toResponse() const
{
    return refused ? *refused : Response{ .body = json::dump(answer) };
}

json_t* Call::entriesOf(std::string_view section)
{
    if (!LazyJSON::getArrayByPath(answer.get(), section))
        set(section, json::array());
    return LazyJSON::getArrayByPath(answer.get(), section);
}

}

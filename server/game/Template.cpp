/*
 * Fills the two placeholders into the raw text first and parses the result afterwards.
 */
#include "server/game/Template.h"

namespace server {

namespace {

void replaceAll(std::string& text, std::string_view word, const std::string& value)
{
    // The search goes on behind the inserted value, so a value that contains the word can't cause
    // an endless loop.
    for (size_t at = text.find(word); at != std::string::npos; at = text.find(word, at + value.size()))
        text.replace(at, word.size(), value);
}

}

korvan::JsonPtr fillTemplate(std::string text, const std::string& userId, std::time_t now)
{
    replaceAll(text, "$user_id", userId);
    replaceAll(text, "$now", std::to_string(now));
    return korvan::json::parse(text);
}

}

#pragma once

#include "game/base/Json.h"

namespace server {

// What the server knows of one player. The rows are kept as they are sent: a list for each section of an answer.
struct Player {
    std::string id;
    std::string publicKey;
    std::string account; // the store and the account in it
    std::string lastSignature; // of the last call that was let in
    std::string earlierSignature; // the one that call named, which a client that lost the answer names again
    korvan::JsonPtr sections = korvan::json::object();
    korvan::JsonPtr notes = korvan::json::object(); // what only the server needs to remember

    // The array of a section's rows, which may be changed in place.
    json_t* rows(std::string_view section);

    // The row of a section that has just one, such as "user_info"; made when missing.
    json_t* row(std::string_view section);

    // The row whose `key` holds the text `value`, or null.
    json_t* find(std::string_view section, std::string_view key, std::string_view value);

    // Adds a row, in place of one that holds the same text under `key`.
    void put(std::string_view section, std::string_view key, const korvan::JsonPtr& newRow);

    void remove(std::string_view section, std::string_view key, std::string_view value);

    korvan::JsonPtr toJson() const;
    static Player fromJson(json_t* stored);
};

}

#pragma once

#include "server/game/Row.h"

namespace server {

// What the server knows of one player: a view of the player's record in the store, good for one call. The rows are
// kept as they are sent, a list for each section of an answer.
class Player {
public:
    Player() = default;
    explicit Player(const Row& record);

    explicit operator bool() const { return !id.empty(); }

    // "" for a sample rider, as whom nobody can sign.
    std::string getPublicKey() const { return record.text("public_key"); }
    // That of the device on which the player was before.
    std::string getFormerPublicKey() const { return record.text("former_public_key"); }
    void setPublicKey(const std::string& pem) const;

    std::vector<Row> rows(std::string_view section) const { return sections.list(section); }

    // The row of a section that has just one, such as "hard_currency"; made when missing.
    Row row(std::string_view section) const;
    Row info() const { return row("user_info"); }

    // The row whose `key` holds the text `value`; `open` makes it when it is missing.
    Row find(std::string_view section, std::string_view key, std::string_view value) const;
    Row open(std::string_view section, std::string_view key, std::string_view value) const;

    // Adds a row, in place of one that holds the same text under `key`.
    void put(std::string_view section, std::string_view key, const Row& newRow) const;

    void remove(std::string_view section, std::string_view key, std::string_view value) const;

    std::string id;
    Row sections;
    Row notes; // what only the server needs to remember

private:
    Row record;
};

}

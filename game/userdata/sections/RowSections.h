#pragma once

#include "game/userdata/rows/RowChanges.h"

#include <span>
#include <variant>

namespace korvan::sections {

enum class Rule {
    Rows, // "update" stores the row and "delete" removes it
    StoresOnly, // both store it
    Mail, // both store it, and a row without an identifier is dropped instead of being a fault
};

// A section whose entries are rows of one type.
struct RowSection {
    // The member of a row that holds its identifier, or a function that finds it. "" makes the section malformed.
    using Identifier = std::variant<const char*, std::string (*)(const json_t* row)>;

    const char* key;
    const char* type;
    Identifier identifier;
    Rule rule = Rule::Rows;

    // Takes the place of the plain store where the rows mean something more.
    bool (*store)(const RowChanges&) = nullptr;

    // All of the section or nothing. What is no array has no entries.
    bool apply(json_t* section, bool replacesRows = false) const;
};

std::span<const RowSection> getRowSections();

}

#pragma once

#include "game/base/Json.h"

#include <filesystem>

// Files that people write: the sources of the content, and the data of the game server. A mistake is thrown as a
// std::runtime_error that begins with the file and the line.
namespace korvan::sourceFile {

// Without the mark that some editors put before a text. It must be saved as UTF-8.
std::string readText(const std::filesystem::path& path);

// The object or the list that the file holds.
JsonPtr readJson(const std::filesystem::path& path);

// What a JSON parser complains about, for somebody who doesn't write parsers.
std::string explain(const json_error_t& error);

}

#pragma once

#include "game/base/Json.h"

#include <set>
#include <string>

namespace korvan {

using ReplacedTypes = std::set<std::string, std::less<>>;

// The types whose rows the answer to this call names in full: a row that it leaves out has gone. The sections of all
// other answers hold changes.
ReplacedTypes typesReplacedBy(std::string_view path, const JsonPtr& params);

}

#pragma once

#include "game/userdata/sections/WholeLists.h"

// The sections whose rows name the type they belong to, and with it a file. Each takes the whole answer.
namespace korvan::sections {

// Whether every entry of "ranking" names a ranking that can have a file.
bool namesOnlyValidRankings(json_t* answer);

// "list" replaces the rows of the rankings that it names; "top_list" adds to theirs, unless they are replaced anyway.
bool applyRankings(json_t* answer, const ReplacedTypes& replaced);

// A malformed entry drops the leagues of this answer without being a fault, unless its id can't name a file.
bool applyLeagues(json_t* answer, const ReplacedTypes& replaced);

}

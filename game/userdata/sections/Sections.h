#pragma once

#include "game/userdata/sections/WholeLists.h"

namespace korvan {

enum class SectionsResult {
    Applied,
    PartlyApplied, // a section was malformed or the disk refused it: none of it was stored, the others stand
    Refused, // there is no answer, or it names a ranking that can't be stored: nothing was looked at
};

// Applies the user-data sections of a server's answer to the user data, side by side on the global queue, and returns
// when all are stored. Rows become the very values of the answer, which must not be changed afterwards. What a section
// means to the screens is posted to the main queue.
//
// The sections of `replacedTypes` are whole lists, not changes: the old rows go in the same transaction.
SectionsResult applySections(const JsonPtr& answer, const ReplacedTypes& replacedTypes = {});

}

#pragma once

#include "game/master/elements/Element.h"

#include <optional>
#include <string>

namespace korvan {

class SectionMaster;

// What a section is sorted and filtered by. Its first quest speaks for all.

// Such as "kourin_10"; "" without a quest.
std::string getCategory(const SectionMaster& section);
// The number in a category; 0 where it has none.
int getDifficultyNumber(const std::string& category);
// Of its first boss. Nothing for a boss of another kind than the five.
std::optional<Element> getBossElement(const SectionMaster& section);

}

#pragma once

#include <memory>
#include <vector>

namespace korvan {

class Unit2;
class UnitBoxControlLayer;

// The units that the lesson about enhancing lends: the one to enhance, then its materials. None outside the lesson.
std::vector<std::shared_ptr<Unit2>> makeLessonUnits();

// Lists them in that order, before the player's own, in a list that scrolls no more.
void addLessonUnits(UnitBoxControlLayer& list);

}

#pragma once

#include "server/game/Call.h"

namespace server {

// The next step of the player's sequence of lessons; false past its end.
Row findLessonStep(const Call& call);

// Whether the quest that it waits for has been cleared.
bool isOpenStep(const Call& call, const Row& step);

// The row of "tutorial_content" that the player is being taught; false between two lessons.
Row findCurrentLesson(const Call& call);

}

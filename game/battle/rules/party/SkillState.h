#pragma once

namespace korvan {

// What the face of a unit or an artifact says of its skill. The numbers travel to the room.
enum class SkillState {
    TRANSFORMATION_READY,
    TRANSFORMATION_BLOCKED, // the gauge is full, but the transformation's skill can't run now
    READY,
    BLOCKED, // charged, but it can't run now
    CHARGING,
    NONE,
};

}

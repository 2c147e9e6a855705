#pragma once

#include "game/base/StringResource.h"

namespace korvan {

// What a screen writes of a skill, or of a leader skill, that a unit may lack: "None", and nothing below it.
template <class Skill>
std::string nameOrNone(const Skill& skill)
{
    return skill ? skill->getName() : tableText("common_none");
}

template <class Skill>
std::string descriptionOrNothing(const Skill& skill)
{
    return skill ? skill->getDescription() : "";
}

}

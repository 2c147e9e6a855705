#pragma once

namespace korvan {

// What a bar of experience shows. A level that takes nothing is empty, unless it is the last.
inline float percentOf(int experience, int needed, bool isLastLevel)
{
    if (isLastLevel)
        return 100;
    return needed < 1 ? 0 : 100 * static_cast<float>(experience) / static_cast<float>(needed);
}

}

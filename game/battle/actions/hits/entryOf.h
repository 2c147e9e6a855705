#pragma once

#include <vector>

namespace korvan {

// That entry of one of a skill's lists, or else "" or 0.
template <class Value>
Value entryOf(const std::vector<Value>& list, size_t index)
{
    return index < list.size() ? list[index] : Value();
}

}

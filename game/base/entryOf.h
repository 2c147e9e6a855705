#pragma once

#include <cstddef>

namespace korvan {

// That entry of a list, or else an empty one: "", 0 or null. A negative index counts as one beyond the end.
template <class List>
typename List::value_type entryOf(const List& list, size_t index)
{
    return index < list.size() ? list[index] : typename List::value_type();
}

}

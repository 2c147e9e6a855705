#pragma once

#include <limits>

// The levels that lie over the content of any scene. Within a level, what came later is in front.
namespace korvan::ZOrder {

inline constexpr int TOP = std::numeric_limits<int>::max(); // touch blockers, the download layer and its dialogs
inline constexpr int LOADING = TOP - 1; // also web views and one-line messages
inline constexpr int DIALOG = TOP - 2;
inline constexpr int MODAL = TOP - 3; // also slide-in menus, and tutorial pointers, which a notice comes before

}

#pragma once

namespace korvan {

// The two lessons' stories, which no row names.
inline constexpr char SOUL_STORY_ID[] = "t_tamashii";
inline constexpr char MULTI_SKILL_STORY_ID[] = "t_multi_06";

}

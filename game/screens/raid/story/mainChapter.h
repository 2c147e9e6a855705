#pragma once

#include <string_view>

namespace korvan {

constexpr char MAIN_CHAPTER[] = "1";

// The main chapter has a button of its own on the tower, and its parts are numbered. All others are side chapters.
constexpr bool isMainChapter(std::string_view chapterMasterId)
{
    return chapterMasterId == MAIN_CHAPTER;
}

}

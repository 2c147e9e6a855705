#pragma once

#include "engine/files/Files.h"

namespace engine {

// Where the path of a sound or a bank leads.
enum class PathType { FILE_SYSTEM = 0, PACKAGE = 1 };

inline std::string locate(const std::string& path, PathType type)
{
    return type == PathType::PACKAGE ? files::fullPath(path) : path;
}

}

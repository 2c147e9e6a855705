/*
 * Finds folders from the running program: for build/debug/bin/game they are build/debug, its
 * content, and the parent of build.
 */
#include "desktop/Folders.h"

namespace desktop {

std::filesystem::path buildFolder()
{
    return std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
}

std::filesystem::path projectFolder()
{
    return buildFolder().parent_path().parent_path();
}

std::filesystem::path builtContentFolder()
{
    return buildFolder() / "content";
}

}

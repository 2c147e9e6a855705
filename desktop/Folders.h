#pragma once

#include <filesystem>

namespace desktop {

// build/<kind>, found from where the running program lies.
std::filesystem::path buildFolder();

// The root of the checkout that the running program was built in.
std::filesystem::path projectFolder();

// What the content builder made.
std::filesystem::path builtContentFolder();

}

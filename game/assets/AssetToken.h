#pragma once

#include <memory>
#include <set>
#include <string>

namespace autoasset {
class TokenInstance;
}

namespace korvan {

// What a screen holds while it lives, and resolves its files through. Null stands for the packaged files.
using AssetToken = std::shared_ptr<autoasset::TokenInstance>;

// The generic names of the files that something needs.
using AssetNames = std::set<std::string>;

}

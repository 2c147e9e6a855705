#pragma once

#include <memory>
#include <string>
#include <vector>

namespace korvan {
class IDAOCreater;
}

// The tables that keep the player's state: one, in a file of its own, for each type of rows.
namespace korvan::userTables {

// The types that every player has. Each ranking and each league adds its own when it first comes up.
std::vector<std::string> getTypes();

// A type names a file, so it is short and holds nothing but letters, digits, "_" and "-".
bool isValidType(std::string_view type);

// Gives access to the file of that type. It is made with the first row.
std::shared_ptr<IDAOCreater> open(const std::string& type);

}

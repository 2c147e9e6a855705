#pragma once

#include <map>
#include <string>
#include <vector>

// When each supporter was last taken along. Once loaded, the map in memory is the truth and the store holds a copy.
// Engine thread only.
namespace korvan::lastSupported {

using Times = std::map<std::string, long>; // epoch seconds by user id

const Times& getAll();
long get(const std::string& userId); // 0 for somebody who wasn't
void set(const std::string& userId, long time);

void remove(const std::vector<std::string>& userIds);
// Those of an hour ago.
void removeRested();

void load();
void save();

}

#pragma once

#include "content/builder/master/MasterSources.h"
#include "content/builder/source/Line.h"

namespace content {

// Sees a scene or an action as the row that its line has become, and throws when it doesn't like it.
using StoryCheck = std::function<void(const korvan::JsonPtr& row)>;

// The rows of the table "novel" that a file of scripts stands for. docs/stories.md tells how they are written.
std::vector<SourceRow> readStories(const std::filesystem::path& file, const StoryCheck& check = {});

}

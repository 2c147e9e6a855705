#pragma once

namespace content {

class Build;

// Throws for the first line of a story that names a file which nothing makes, or that overflows its balloon.
void checkStories(const Build& build);

}

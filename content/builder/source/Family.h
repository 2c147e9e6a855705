#pragma once

#include "content/builder/source/Line.h"

namespace content {

// The lines that stand for many, written out. `{red,blue}`, `{one, two|three}` and `{01..12}` are groups. The groups
// of a line's first word multiply; every later group runs in step with the first. `$1`, `$2` stand for the values
// of the leading groups, also in the lines below, unless such a line has groups of its own. Those never run in step
// with the line above, so one of as many values is refused, unless it multiplies in a first word.
std::vector<Line> expandFamilies(const std::vector<Line>& lines);

// Each `key=value` among the settings stands for "$key" in the line and in those below it.
void fillInSettings(Line& line, const std::vector<Word>& settings);

}

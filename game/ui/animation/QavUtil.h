#pragma once

#include "engine/timeline/Timeline.h"

namespace korvan {

// For looking into an animation while debugging: lists which of the labels that code expects are really there.
class QavUtil {
public:
    // Notes the label, under the caller's number for it, when any movie has it.
    bool searchLabel(const engine::QAV::Timeline& timeline, const std::string& label, int number);

    const std::vector<std::string>& getLines() const { return lines; }

private:
    std::vector<std::string> lines;
};

}

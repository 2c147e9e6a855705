#pragma once

#include <memory>

namespace korvan {

class UnitNovelMaster;

class UnitNovelUtil {
public:
    // The museum lists what can be read and hasn't been.
    static bool isDisplayInMuseumUnitNovelList(const std::shared_ptr<UnitNovelMaster>& story);
};

}

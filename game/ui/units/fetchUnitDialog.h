#pragma once

#include "game/assets/AssetFileUtils.h"

#include <memory>
#include <vector>

namespace korvan {

class Unit2;

// Fetches the files of a dialog about some units, and makes it from them. `show` sets it up, and may capture `host`.
template <class Dialog, class Host, class Show>
void fetchUnitDialog(Host* host, const std::vector<std::shared_ptr<Unit2>>& units, Show show)
{
    AssetNames files;
    Dialog::getRequiredAssets(files);
    Dialog::getRequiredContentAssets(files, units);
    AssetFileUtils::prepareAssets(files, engine::whileAlive(host, [=](const AssetToken& granted) {
        const auto dialog = Dialog::create(granted);
        dialog->setUnits(units);
        show(dialog);
    }));
}

}

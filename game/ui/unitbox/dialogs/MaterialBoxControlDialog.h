#pragma once

#include "game/ui/dialogs/AbsDialog.h"
#include "game/ui/unitbox/MaterialBoxControlable.h"

namespace korvan {

// Filters a list of material stacks. Every change reaches the list and the settings at once.
class MaterialBoxControlDialog : public AbsDialog {
public:
    // The list outlives the dialog.
    static engine::Ref<MaterialBoxControlDialog> create(const AssetToken& token, MaterialBoxControlable* list)
    {
        return engine::create<MaterialBoxControlDialog>(token, list);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& assets, MaterialBoxControlable* controlled);

    // Follows every change.
    void setFilterCallback(std::function<void(bool isFiltered)> callback) { filterCallback = std::move(callback); }

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void filterBy(const MaterialBoxControlable::FilterTypes& types);

    MaterialBoxControlable* list = nullptr;
    std::function<void(bool)> filterCallback;
};

}

#pragma once

#include "game/screens/garage/flow/GarageSort.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Asks how to sort one of the garage's lists, and keeps the answer. The opener sorts once it has closed.
class BikeGarageSortDialog : public AbsDialog {
public:
    static engine::Ref<BikeGarageSortDialog> create(const AssetToken& token, const GarageSort& sort)
    {
        return engine::create<BikeGarageSortDialog>(token, sort);
    }
    static void getRequiredAssets(AssetNames& files);
    // Fetches its files and shows it over the running scene.
    static void open(const GarageSort& sort, std::function<void()> onSorted);

    bool init(const AssetToken& token, const GarageSort& sort);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    const GarageSort* sort = nullptr;
};

}

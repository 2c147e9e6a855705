#pragma once

#include "game/base/Lock.h"
#include "game/screens/garage/parts/PartsInfo.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class BikeBox;

// Shows what a bike would give back, and takes it apart after a second question.
class BikeDismantleConfirmDialog : public AbsDialog {
public:
    using Bike = std::shared_ptr<BikeBox>;

    static engine::Ref<BikeDismantleConfirmDialog> create(const AssetToken& token, const Bike& bike, size_t bikeCount)
    {
        return engine::create<BikeDismantleConfirmDialog>(token, bike, bikeCount);
    }
    static void getRequiredAssets(AssetNames& files);
    // Fetches its files and shows it. The count is that of all the player's bikes.
    static void open(const Bike& bike, size_t bikeCount);

    bool init(const AssetToken& token, const Bike& doomed, size_t bikeCount);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void showParts();
    void showHelp();
    void askAgain();
    void dismantle();

    Bike bike;
    size_t count = 0;
    engine::Ref<LayoutLoaderNode> layout;
    Lock lock; // a page or the last question lies over it
};

}

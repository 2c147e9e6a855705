#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class BikeBox;

// Asks whether a deck is to ride another bike, beside the one that it rides now.
class DeckSetBikeConfirmDialog : public AbsDialog {
public:
    using Bike = std::shared_ptr<BikeBox>;

    static void getRequiredAssets(AssetNames& files);
    // Fetches its files and shows it. The current bike is null for a deck without one.
    static void ask(const Bike& current, const Bike& next, Callback onYes);

    bool init(const AssetToken& token, const Bike& currentBike, const Bike& nextBike);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    engine::Ref<engine::Node> createPanel(const BikeBox& bike) const;

    Bike current;
    Bike next;
};

}

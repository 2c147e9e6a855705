#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class BikeBox;

// Shows a bike with the skills of all its parts.
class BikeBoxDetailDialog : public AbsDialog {
public:
    using Bike = std::shared_ptr<BikeBox>;

    // Fetches its files and shows it.
    static void open(const Bike& bike);

    bool init(const AssetToken& token, const Bike& shown);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    Bike bike;
};

}

#pragma once

#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

// Tells that the unit box is full, and offers to enlarge it, to use units up by enhancing others, or to sell some.
// It is made of packaged files, so the token may be null.
class UnitBoxExceedsMaxDialog {
public:
    static CommonDialog::Made create(const AssetToken& token);
};

}

#pragma once

#include "game/ui/dialogs/refusals.h"

namespace korvan {

// Opens another area for a button, which says so when nothing does.
//
//     openArea<openers::openShopTierDialog>(token);
template <auto& opener>
void openArea(const AssetToken& token)
{
    if (opener)
        opener();
    else
        showAreaClosedDialog(token);
}

}

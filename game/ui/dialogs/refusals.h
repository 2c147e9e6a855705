// How a button says no.
#pragma once

#include "game/assets/ScreenMaker.h"

#include <functional>

namespace korvan {

class AbsDialog;

// A message of the text table that its OK button and the back key close.
void showLockedDialog(const AssetToken& token, const std::string& textKey, std::function<void()> onClosed = {});

// For a button whose area nothing opens.
void showAreaClosedDialog(const AssetToken& token, std::function<void()> onClosed = {});

// The dialog of another area that says why and offers a way on.
void showRefusal(const AssetToken& token, const ScreenMaker<AbsDialog>& maker, std::function<void()> onClosed = {});

}

#pragma once

#include "game/app/pushScreen.h"

namespace korvan {

// Fetches a dialog's files, has it made and shows it, unless the player has left the scene by then.
template <class Make>
void openDialog(const AssetNames& files, Make make)
{
    fetchFiles(files, [=](const AssetToken& token) { make(token)->show(); });
}

}

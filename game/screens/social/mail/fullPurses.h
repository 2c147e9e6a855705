#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class Mail;

// Says for each purse that is full now, and to which one of the letters would add, that it can't hold any more.
std::vector<std::string> findFullPurses(const std::vector<std::shared_ptr<Mail>>& letters);

// Shows these texts over a dialog that comes in.
void tellFullPurses(AbsDialog& dialog, const AssetToken& token, const std::vector<std::string>& texts);

}

#pragma once

#include <functional>
#include <string>

namespace korvan {

// Asks whether a battle's log may be sent. The dialog stays open after the answer, until `dismiss` is called.
void showBattleLogDialog(const std::string& title, const std::string& message,
    const std::function<void(bool isYes, std::function<void()> dismiss)>& onAnswer);

}

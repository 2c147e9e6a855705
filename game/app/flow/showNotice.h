#pragma once

#include <functional>
#include <optional>
#include <string>

namespace korvan {

struct Notice {
    std::optional<std::string> title;
    std::string text;
    std::function<void()> onOk;
};

// A message that only its OK button closes, shown as soon as the dialog's files are there.
void showNotice(const Notice& notice);

}

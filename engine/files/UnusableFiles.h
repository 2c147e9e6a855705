#pragma once

#include <functional>
#include <string>
#include <string_view>

// Where loaders say that a file is missing or damaged, so that whoever keeps the files can fetch it again.
namespace engine::files {

// Writes one warning, such as: The picture "a.png" is damaged. Any thread may call it.
void reportUnusable(std::string_view kind, const std::string& path);

// The listener is called on the engine thread, after the frame. Engine thread only.
void listenForUnusable(std::function<void(const std::string& path)> listener);

}

#pragma once

namespace korvan {

// Whether "Auto" is on: what waits for the reader's tap then ends by itself. Without voices there is no such mode.
// `isForced`: the story has switched it on.
bool isAutoSpeak(bool isForced);

}

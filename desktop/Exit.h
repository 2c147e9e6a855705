#pragma once

namespace desktop {

// Ends the process as a phone does, without destroying singletons under the threads that still use them.
// A sanitized build looks for leaks first, while the graphics driver is still loaded and can be told by name.
[[noreturn]] void exitProcess(int status);

}

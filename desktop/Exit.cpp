#include "desktop/Exit.h"

#include <cstdio>
#include <cstdlib>
#include <iostream>

#if __has_feature(address_sanitizer)
#include <sanitizer/lsan_interface.h>

// What the graphics driver leaks by itself.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:_dri.so\nleak:libEGL_mesa\nleak:libgallium\nleak:libLLVM\n";
}

extern "C" const char* __lsan_default_options()
{
    return "print_suppressions=0";
}

extern "C" const char* __ubsan_default_options()
{
    return "print_stacktrace=1";
}

// Memory that is touched for the first time is what costs a test most, so little of it is held back from being used
// again, and none is given back.
extern "C" const char* __asan_default_options()
{
    return "handle_abort=1:malloc_context_size=16:quarantine_size_mb=16:thread_local_quarantine_size_kb=64"
           ":max_uar_stack_size_log=16:allocator_release_to_os_interval_ms=-1";
}
#endif

namespace desktop {

void exitProcess(int status)
{
    std::cout.flush();
    std::fflush(nullptr);
#if __has_feature(address_sanitizer)
    __lsan_do_leak_check();
#endif
    std::_Exit(status);
}

}

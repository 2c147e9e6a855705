#pragma once

#include "desktop/host/NativeCall.h"

namespace desktop {

// Delivers an answer of the payment service to the game. The result 0 says that nothing was refused.
int tell(auto entry, const auto&... values)
{
    callNative(entry, values...);
    return 0;
}

}

// A row for Host::defineOperations. `work` tells the game of its success, or returns the code of a refusal, which goes
// to the same listener.
#define OPERATION(PART, method, parameters, listener, work)                                                            \
    { method, parameters, #listener, serving(work, STORVEX_##PART##_ENTRY(listener, nativeOnFailure)) }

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

// An answer of the payment service's that ends at one of its listeners: `work` tells the game of its success, or
// returns the code of a refusal.
#define SERVING(PART, listener, work) serving(work, STORVEX_##PART##_ENTRY(listener, nativeOnFailure))

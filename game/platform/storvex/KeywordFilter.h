#pragma once

#include "game/platform/Singleton.h"

namespace storvex {

// The parent company's moderation service.
class KeywordFilter : public korvan::Singleton<KeywordFilter> {
public:
    // Forgets whose texts it checks, as it must after the account has moved.
    void resetAuthorization() const;
};

}

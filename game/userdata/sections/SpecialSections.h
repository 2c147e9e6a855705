#pragma once

#include "game/base/Json.h"

// The sections with rules of their own. Each takes the whole answer, ignores a section that is missing or of the wrong
// kind, checks all entries before it stores one, and answers false for a fault.
namespace korvan::sections {

bool applyUserInfo(json_t* answer);
bool applyLoginBonuses(json_t* answer);
bool applyScratch(json_t* answer);
bool applySignIn(json_t* answer);
bool applyMonthCard(json_t* answer);
bool applyBikeShopItems(json_t* answer);

}

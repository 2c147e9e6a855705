#pragma once

#include "game/userdata/sections/WholeLists.h"

// The sections with rules of their own. Each takes the whole answer, ignores a section that is missing or of the wrong
// kind, checks all entries before it stores one, and answers false for a fault.
namespace korvan::sections {

bool applyUserInfo(json_t* answer, const ReplacedTypes& replaced);
bool applyLoginBonuses(json_t* answer, const ReplacedTypes& replaced);
bool applyScratch(json_t* answer, const ReplacedTypes& replaced);
bool applySignIn(json_t* answer, const ReplacedTypes& replaced);
bool applyMonthCard(json_t* answer, const ReplacedTypes& replaced);
bool applyBikeShopItems(json_t* answer, const ReplacedTypes& replaced);

}
